using Engine.Loop;
using Systems.Common;
using Systems.Contracts;

namespace Systems.Transitions;

public interface IDisposeInitializator
{
    IEnumerator<Wait?> DisposeLevel(ICoroutineProvider provider);
}

public interface IStartInitializator : IDisposeInitializator
{
    /// <summary>Builds the level; the former one is handed over so that it can be taken down in time.</summary>
    IEnumerator<Wait?> Initialize(ICoroutineProvider provider, IDisposeInitializator? old, InitializatorYieldData data);
}

/// <summary>Brings the game into a level, such as the hall or a stage, and out of it again.</summary>
public interface IInitializator : IStartInitializator;

public interface IInitializatorExecutor
{
    void Initialize(IStartInitializator initializator, Action<bool>? callback);

    InitializatorYieldData InitializeAsync(IStartInitializator initializator);
}

/// <summary>Waits until a level stands or has failed.</summary>
public sealed class InitializatorYieldData(Action<InitializatorYieldData> onReported) : IWaitToken
{
    private Action? _callback;

    public bool IsSuccess { get; private set; }

    /// <summary>The level that was reached.</summary>
    public string? NameLevel { get; private set; }

    public bool KeepWaiting { get; private set; } = true;

    public void SetFinish(string nameLevel)
    {
        NameLevel = nameLevel;
        Report(isSuccess: true);
    }

    public void Fail() => Report(isSuccess: false);

    /// <summary>Called after the executor has taken note.</summary>
    public void SetCallback(Action callback) => _callback = callback;

    private void Report(bool isSuccess)
    {
        IsSuccess = isSuccess;
        KeepWaiting = false;
        onReported(this);
        _callback?.Invoke();
    }
}

public abstract class BaseInitializator : IInitializator
{
    /// <summary>The level's own routine goes on by itself and reports through <paramref name="data"/>.</summary>
    public IEnumerator<Wait?> Initialize(ICoroutineProvider provider, IDisposeInitializator? old, InitializatorYieldData data)
    {
        provider.StartCoruntine(InitializeLevel(data, provider, old));
        yield return null;
    }

    /// <summary>Takes the former level down when it suits, and finally reports success or failure.</summary>
    protected abstract IEnumerator<Wait?> InitializeLevel(InitializatorYieldData result, ICoroutineProvider provider, IDisposeInitializator? disposeInitializator);

    public abstract IEnumerator<Wait?> DisposeLevel(ICoroutineProvider provider);
}

/// <summary>Brings the game from one level into the next, and back into the last good one when that fails.</summary>
public sealed class InitializatorManager(IUpdateProvider update) : IInitializatorExecutor, IDisposable
{
    private IStartInitializator? _lastInitializator;
    private IStartInitializator? _currentInitializator;
    private IDisposable? _cor;

    public event Action<IStartInitializator>? OnInitializeStarted;

    public event Action<bool>? OnInitializeFinished;

    public void Initialize(IStartInitializator initializator, Action<bool>? callback) => Initialize(initializator, isFallback: false, callback);

    public InitializatorYieldData InitializeAsync(IStartInitializator initializator)
    {
        Begin(initializator);
        // Set before the start: a level may stand within the call.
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
        if (data.KeepWaiting)
        {
            _cor = routine;
        }

        return data;
    }

    private void Finish(IStartInitializator initializator, bool isSuccess, bool isFallback)
    {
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
