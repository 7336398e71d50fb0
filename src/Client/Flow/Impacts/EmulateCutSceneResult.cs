namespace Client.Flow;

/// <summary>The art that a dry run of scripts and cut-scenes has found it will need.</summary>
public sealed class EmulateCutSceneResult
{
    public HashSet<string> Mobs { get; } = [];

    /// <summary>Backdrops and portraits of dialogues.</summary>
    public HashSet<string> CutScenes { get; } = [];

    /// <summary>One action for each impact frame, in the order they were met.</summary>
    public List<Action> CurrentActions { get; } = [];

    /// <summary>Runs the queued actions, including those that they queue themselves, and clears the list.</summary>
    public void Invoke()
    {
        for (var index = 0; index < CurrentActions.Count; index++)
        {
            CurrentActions[index]();
        }

        CurrentActions.Clear();
    }

    public override string ToString() =>
        $"Needed load Mobs = {string.Join(", ", Mobs)}\n Needed load CutScenes = {string.Join(", ", CutScenes)}\n";
}
