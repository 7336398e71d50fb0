namespace Gui;

public enum TaskState
{
    /// <summary>The goal is reached and the reward waits to be collected.</summary>
    NeedHave = 1,
    Progress = 2,
    Complete = 3,
}

/// <summary>The progress of one task.</summary>
public sealed record TaskProgressData(int MaxValue, int Value, TaskState State)
{
    /// <summary>The part that is done, from 0 to 1. A task without a target counts as done.</summary>
    public float Fraction => MaxValue <= 0 ? 1 : Math.Clamp((float)Value / MaxValue, 0, 1);
}
