namespace TurnBasedLogic.Core;

/// <summary>An error that wants to know which command of a batch it belongs to.</summary>
public interface INeedCommandIndex
{
    void SetIndex(int index);
}

/// <summary>A client's command changed something else than its replay.</summary>
public sealed class StateHashMismatchException(string s, string[] changes) : Exception(s), INeedCommandIndex
{
    /// <summary>"changes" holds the change strings of the replay, "index" the command's place in its batch.</summary>
    public readonly Dictionary<string, object> ErrorData = new() { ["changes"] = changes };

    public void SetIndex(int index) => ErrorData["index"] = index;
}
