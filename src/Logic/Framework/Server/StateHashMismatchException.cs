namespace TurnBasedLogic.Core;

/// <summary>An exception that needs the index of its command in the batch.</summary>
public interface INeedCommandIndex
{
    void SetIndex(int index);
}

/// <summary>Thrown when a client's command and its replay made different changes.</summary>
public sealed class StateHashMismatchException(string s, string[] changes) : Exception(s), INeedCommandIndex
{
    /// <summary>"changes" holds the change strings of the replay, "index" the command's index in its batch.</summary>
    public readonly Dictionary<string, object> ErrorData = new() { ["changes"] = changes };

    public void SetIndex(int index) => ErrorData["index"] = index;
}
