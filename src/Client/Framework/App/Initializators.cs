using Engine.Loop;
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
