/*
 * Links a task to the coroutine waiting for it: the task calls Success or Fail, which ends the
 * wait.
 */
using Engine.Loop;
using Systems.Contracts;

namespace Systems.Initialize;

/// <summary>Waits until a task reports success or failure.</summary>
public sealed class TaskYieldData(Action<bool> onCompleted) : IWaitToken
{
    public bool KeepWaiting { get; private set; } = true;

    public IError? Error { get; private set; }

    public void Success()
    {
        // The callback runs first, so the final progress is reported before the wait ends.
        onCompleted(true);
        KeepWaiting = false;
    }

    public void Fail(IError error)
    {
        Error = error;
        onCompleted(false);
        KeepWaiting = false;
    }
}
