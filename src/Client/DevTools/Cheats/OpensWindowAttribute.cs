namespace Client.DevTools;

/// <summary>Marks a cheat that opens a window or changes the level: the cheat window closes first.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class OpensWindowAttribute : Attribute
{
    /// <summary>A running talk or lesson ends first. It would otherwise lie over the next level.</summary>
    public bool ChangesLevel { get; init; }
}
