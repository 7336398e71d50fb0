namespace Client.DevTools;

/// <summary>A debug list item that belongs to one scorer.</summary>
public sealed class OldScorerWidget : DebugItemView
{
    public string ScorerId { get; set; } = "";
}
