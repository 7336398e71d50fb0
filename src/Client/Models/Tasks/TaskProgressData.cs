namespace Gui;

public enum TaskState
{
    /// <summary>The goal is reached and the reward waits to be collected.</summary>
    NeedHave = 1,
    Progress = 2,
    Complete = 3,
}

/// <summary>The progress of one task.</summary>
public sealed record TaskProgressData(int MaxValue, int Value, TaskState State);
