using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Engine.Loop;
using Server.Protocol;
using Systems.Contracts;

namespace Client.Startup;

/// <summary>Reports errors to the server in batches. Exceptions are sent immediately and shown to the player.</summary>
public sealed class ErrorController : IErrorController
{
    /// <summary>The code of a failed connection to the server; reporting it would fail again.</summary>
    private const long NetworkFailure = 440000;

    private const int BatchSize = 5;
    private const int BatchSeconds = 5;

    private readonly GameLoop _loop;
    private readonly Account _account;
    private readonly Queue<IError> _errors = new();
    private readonly IDisposable _disposable;
    private IServerSender? _sender;
    private IGuiService? _gui;
    private bool _hasShownDialog;

    public ErrorController(GameLoop loop, ICoroutineProvider provider)
    {
        _loop = loop;
        _account = new Account(loop.Preferences);
        EngineLog.Written += Watch;
        _disposable = provider.StartCoruntine(SendErrors());
    }

    public void SetSender(IServerSender sender) => _sender = sender;

    public void SetGui(IGuiService gui) => _gui = gui;

    /// <summary>Opens the error dialog in the next frame, for a failure that may never reach the log.</summary>
    public void ShowError(string text) => _loop.Post(() => OpenDialog(text));

    public void ProcessError(IError error)
    {
        EngineLog.Error($"process error :{error.Message}, stackTrace: \n\n{error.StackTrace}\n\n");
        Queue(error);
    }

    public ErrorHandleResult ProcessErrorResult(IError error)
    {
        EngineLog.Error(error.Message);
        Queue(error);
        return ErrorHandleResult.Stop;
    }

    public void Dispose()
    {
        EngineLog.Written -= Watch;
        _disposable.Dispose();
        _gui = null;
    }

    private void Queue(IError error)
    {
        if (error.Code != NetworkFailure)
        {
            _errors.Enqueue(error);
        }
    }

    // The log may raise this on any thread and at any point.
    private void Watch(LogEntry entry)
    {
        if (entry.Level == LogLevel.Exception)
        {
            _loop.Post(() => Report(entry));
        }
    }

    private void Report(LogEntry entry)
    {
        try
        {
            Send(entry.Text, entry.StackTrace);
            OpenDialog(entry.Text);
        }
        // Logging this as an exception would re-enter this handler forever.
        catch (Exception fault)
        {
            EngineLog.Error($"An exception could not be reported: {fault}");
        }
    }

    // The dialog ends only with a reload, and opening it may itself throw, so it is opened at most once.
    private void OpenDialog(string text)
    {
        if (_gui != null && !_hasShownDialog)
        {
            _hasShownDialog = true;
            _gui.GetData<ErrorDialogModel>().Show(model => model.SetError(text));
        }
    }

    private IEnumerator<Wait?> SendErrors()
    {
        while (true)
        {
            if (_sender == null || _errors.Count == 0)
            {
                yield return Wait.EndOfFrame;
                continue;
            }

            for (var count = 0; count < BatchSize && _errors.TryDequeue(out var error); count++)
            {
                Send(error.Message, error.StackTrace);
            }

            yield return Wait.Seconds(BatchSeconds);
        }
    }

    private void Send(string message, string stackTrace) =>
        _sender?.Send(new ErrorMessageRequest { Id = _account.Id, ErrorMessage = message, StackTrace = stackTrace });
}
