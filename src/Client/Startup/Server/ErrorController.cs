using Client.Framework.Resources;
using Engine.Loop;
using Server.Protocol;
using Systems.Contracts;

namespace Client.Startup;

/// <summary>Tells the player that something went wrong.</summary>
public interface IErrorWindow
{
    void SetError(string text);
}

/// <summary>Reports errors to the server, a few at a time. Exceptions go at once, and the player learns of them.</summary>
public sealed class ErrorController : IErrorController
{
    /// <summary>Of the link to the server itself: reporting it would fail again.</summary>
    private const long NetworkFailure = 440000;

    private const int BatchSize = 5;
    private const int BatchSeconds = 5;

    private readonly GameLoop _loop = GameLoop.Current;
    private readonly Account _account = new(GameLoop.Current.Preferences);
    private readonly Queue<IError> _errors = new();
    private readonly IDisposable _disposable;
    private IServerSender? _sender;
    private IErrorWindow? _gui;

    public ErrorController(ICoroutineProvider provider)
    {
        EngineLog.Written += Watch;
        _disposable = provider.StartCoruntine(SendErrors());
    }

    public void SetSender(IServerSender sender) => _sender = sender;

    public void SetGui(IErrorWindow gui) => _gui = gui;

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
    }

    private void Queue(IError error)
    {
        if (error.Code != NetworkFailure)
        {
            _errors.Enqueue(error);
        }
    }

    // The log may tell of it on any thread, and in the middle of anything.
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
            _gui?.SetError(entry.Text);
        }
        // As an exception it would come back here for ever.
        catch (Exception fault)
        {
            EngineLog.Error($"An exception could not be told: {fault}");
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
