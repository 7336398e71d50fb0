/*
 * Records the messages of the DebugLogic channel from its construction on and sends them as one
 * file on request. Sending doesn't empty the list, so a second call repeats the same messages;
 * only ClearCommandMessages removes them. Beside this it sends the log, switches the statistics
 * overlay and produces test entries and errors.
 */
using Client.Framework.App;
using Client.Models;
using Client.Services;
using Systems.Common;

namespace Client.DevTools;

/// <summary>Cheats for the log, error reports and the statistics overlay.</summary>
public sealed class SendLogLogic
{
    private const string TestError = "Teстовая ошибка";

    private static readonly string Separator = $"{new string('+', 32)}\n\n\n{new string('+', 30)}\n";

    private readonly SlackMessenger _slack;
    private readonly List<string> _lastMessages = [];

    public SendLogLogic(SlackMessenger slackMessenger)
    {
        _slack = slackMessenger;
        LogHandler.AddListener(Channel.DebugLogic, _lastMessages.Add);
    }

    public void ClearCommandMessages() => _lastMessages.Clear();

    public void SendCommandMessages() => SendLastCommandMessages(_lastMessages.Count);

    /// <summary>
    /// Takes the newest messages and keeps their order, the oldest of them first: with 5 held, a
    /// count of 2 sends the fourth and the fifth. A count above the number held sends them all;
    /// zero, a negative count or an empty list sends nothing.
    /// </summary>
    public void SendLastCommandMessages(int countCommands)
    {
        if (_lastMessages.TakeLast(countCommands).ToList() is { Count: > 0 } messages)
        {
            _slack.SendFileMessage(string.Join(Separator, messages));
        }
    }

    public void SendLogs() => _slack.SendLogs(null);

    /// <summary>Shows the player's id and the frame rate.</summary>
    public void ShowDebug() => StatsInfoView.Instance?.Object.SetActive(true);

    public void HideDebug() => StatsInfoView.Instance?.Object.SetActive(false);

    /// <summary>
    /// The exception is left to the caller, so this shows how an uncaught error is handled.
    /// </summary>
    public void TestSendError() => throw new ClientException(TestError);

    public void Tests()
    {
        Twice("SimpleTrace", text => LogUtility.Trace(text, LogSystemType.Default));
        Twice("SimpleInfo", text => LogUtility.Info(text, LogSystemType.Default));
        Twice("SimpleWarn", text => LogUtility.Warning(text, LogSystemType.Default));
        Twice("SimpleError", text => ErrorUtility.Error(text, LogSystemType.Default));
        Twice("SimpleSendError", text => ErrorUtility.SendError(new ClientException(text)));
        // Must stay last, because it throws and nothing after it would run.
        TestSendError();
    }

    /// <summary>
    /// Writes two entries with different texts, such as SimpleInfo1 and SimpleInfo2.
    /// </summary>
    private static void Twice(string text, Action<string> log)
    {
        log(text + "1");
        log(text + "2");
    }
}
