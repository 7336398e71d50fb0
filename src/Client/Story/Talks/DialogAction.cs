namespace Client.Story;

/// <summary>What the window of a talk reports to its driver.</summary>
public enum DialogAction
{
    Next = 0,
    Skip = 1,
    Retry = 2,
    Pause = 3,
}
