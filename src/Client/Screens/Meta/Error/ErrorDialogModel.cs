using Client.Framework.App;
using Client.Framework.Windows;
using Client.Services;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using Systems.Common;

namespace Client.Screens.Meta;

/// <summary>Tells the player of an unexpected failure and restarts the game. It must work before the logic exists.</summary>
public sealed class ErrorDialogModel : BaseWindowModel<ErrorDialogModel>
{
    private const string ErrorsKey = "errors";

    private GameLoop _loop = null!;
    private GamePlatform _platform = null!;
    private SlackMessenger _slack = null!;
    private string _supportMail = "";
    private Action? _warningAction;

    public string Message { get; private set; } = "";

    /// <summary>An error dialog has been shown on this device before.</summary>
    public bool IsSupport { get; private set; }

    public bool HasSupportMail => _supportMail.Length > 0;

    [Inject]
    public void Init(GameLoop loop, GamePlatform platform, SlackMessenger slack, CommonSettings settings)
    {
        _loop = loop;
        _platform = platform;
        _slack = slack;
        _supportMail = settings.SupportMail;
    }

    /// <summary>Also uploads the log and notes the failure in the player's action log.</summary>
    public void SetError(string message)
    {
        IsSupport = _loop.Preferences.GetNumber(ErrorsKey) != 0;
        _loop.Preferences.SetNumber(ErrorsKey, 1);
        _warningAction = null;
        Message = message;
        if (!LogHandler.IsDevelopment)
        {
            // A failing upload must not keep the dialog from opening.
            EngineLog.Guard(() => _slack.SendLogs(null));
        }

        _loop.Start(NoteFailure());
    }

    /// <summary>The main button runs the action instead of restarting.</summary>
    public void SetWarning(string message, Action action)
    {
        Message = message;
        _warningAction = action;
    }

    public void Reload() => (_warningAction ?? ReloaderManager.Reload)();

    public void Support()
    {
        _loop.Input.Desktop.OpenLink("mailto:" + _supportMail);
        ReloaderManager.Reload();
    }

    private IEnumerator<Wait?> NoteFailure()
    {
        yield return Wait.EndOfFrame;
        // After a failed command nothing is saved any more; the next start-up notes that failure instead.
        if (!_platform.HasCommandFailed)
        {
            Container.GetDiObject<InjectionContainer>()!.Resolve<IClientLogicContext>()?.Commands.SetSession(LogSessionType.ErrorProgress);
        }
    }
}
