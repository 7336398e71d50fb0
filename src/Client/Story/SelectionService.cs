namespace Client.Story;

/// <summary>Highlights the control that a tutorial step points at.</summary>
public sealed class SelectionService
{
    public void SetRoomControls(IEnumerable<IControlId> controls)
    {
    }
}
