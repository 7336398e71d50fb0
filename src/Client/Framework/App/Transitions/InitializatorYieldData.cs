using Engine.Loop;

namespace Systems.Transitions;

/// <summary>Waits until a level has loaded or has failed.</summary>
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

    /// <summary>Called after the executor has processed the result.</summary>
    public void SetCallback(Action callback) => _callback = callback;

    private void Report(bool isSuccess)
    {
        IsSuccess = isSuccess;
        KeepWaiting = false;
        onReported(this);
        _callback?.Invoke();
    }
}
