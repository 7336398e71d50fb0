/*
 * Enters a level by running its Initialize coroutine, handing it the last level that succeeded and
 * a report object. When the level reports through that object, Finish runs: a success becomes the
 * level to return to, a failure starts the earlier level again as a fallback, and a failed
 * fallback only goes to the error handler, which keeps retries from chaining. InitializeAsync
 * returns the report object for waiting, while Initialize waits on it and passes the outcome to
 * the callback.
 */
using Engine.Loop;
using Systems.Common;
using Systems.Contracts;

namespace Systems.Transitions;

public interface IInitializatorExecutor
{
    void Initialize(IStartInitializator initializator, Action<bool>? callback);

    InitializatorYieldData InitializeAsync(IStartInitializator initializator);
}

/// <summary>Switches between levels, and falls back to the last working level when a switch fails.</summary>
public sealed class InitializatorManager(IUpdateProvider update) : IInitializatorExecutor, IDisposable
{
    /// <summary>
    /// Changes only on success: if A loads and B then fails, it is still A, and A is entered again.
    /// </summary>
    private IStartInitializator? _lastInitializator;
    private IStartInitializator? _currentInitializator;
    private IDisposable? _cor;

    public event Action<IStartInitializator>? OnInitializeStarted;

    public event Action<bool>? OnInitializeFinished;

    public void Initialize(IStartInitializator initializator, Action<bool>? callback) => Initialize(initializator, isFallback: false, callback);

    public InitializatorYieldData InitializeAsync(IStartInitializator initializator)
    {
        Begin(initializator);
        // Set before the start: a level may finish loading within the call.
        _currentInitializator = initializator ?? throw new InvalidOperationException("initializator is null");
        return Start(initializator, isFallback: false);
    }

    public void Dispose()
    {
        _currentInitializator = null;
        _cor?.Dispose();
    }

    private void Initialize(IStartInitializator? initializator, bool isFallback, Action<bool>? callback)
    {
        Begin(initializator);
        update.StartCoruntine(Run());

        IEnumerator<Wait?> Run()
        {
            var data = Start(initializator ?? throw new InvalidOperationException("initializator is null"), isFallback);
            yield return Wait.For(data);
            // Tells the outcome of this attempt alone, so it is false even if the fallback then
            // succeeds.
            callback?.Invoke(data.IsSuccess);
        }
    }

    private void Begin(IStartInitializator? initializator)
    {
        if (_currentInitializator != null)
        {
            throw new InvalidOperationException($"Trying to LoadSceneAsync with {initializator?.GetType()} when other initializator is processing");
        }

        _cor?.Dispose();
        _cor = null;
    }

    private InitializatorYieldData Start(IStartInitializator initializator, bool isFallback)
    {
        OnInitializeStarted?.Invoke(initializator);
        var data = new InitializatorYieldData(result => Finish(initializator, result.IsSuccess, isFallback));
        var routine = update.StartCoruntine(initializator.Initialize(update, _lastInitializator, data));
        // A level that failed within StartCoruntine may already have stored the fallback's routine
        // in _cor, and assigning the finished one here would overwrite it.
        if (data.KeepWaiting)
        {
            _cor = routine;
        }

        return data;
    }

    private void Finish(IStartInitializator initializator, bool isSuccess, bool isFallback)
    {
        // Cleared before the fallback starts, since Begin throws while it is set.
        _currentInitializator = null;
        if (isSuccess)
        {
            _lastInitializator = initializator;
        }
        else if (isFallback)
        {
            ErrorHandler.HandleError(ErrorHandler.Create($"{initializator.GetType().Name} cannot be entered any more"));
        }
        else
        {
            Initialize(_lastInitializator, isFallback: true, null);
        }

        OnInitializeFinished?.Invoke(isSuccess);
    }
}
