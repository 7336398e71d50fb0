using Engine.Loop;

namespace Systems.Utility;

/// <summary>Disposes objects after a delay, unless they are needed again first.</summary>
public static class DelayedDispose
{
    private static readonly Dictionary<IDisposable, IDisposable> DisposeCalls = [];

    /// <summary>Cancels any disposal already scheduled for the same target.</summary>
    public static void DisposeDelayed(GameLoop loop, IDisposable target, int seconds, Action? onDispose = null)
    {
        CancelDelayedDispose(target);
        DisposeCalls[target] = loop.Start(DisposeLater());

        IEnumerator<Wait?> DisposeLater()
        {
            yield return Wait.RealSeconds(seconds);
            DisposeCalls.Remove(target);
            target.Dispose();
            onDispose?.Invoke();
        }
    }

    public static void CancelDelayedDispose(IDisposable target)
    {
        if (DisposeCalls.Remove(target, out var call))
        {
            call.Dispose();
        }
    }

    /// <summary>Disposes everything that is still pending.</summary>
    public static void Clear()
    {
        var calls = DisposeCalls.ToList();
        DisposeCalls.Clear();
        foreach (var (target, call) in calls)
        {
            call.Dispose();
            target.Dispose();
        }
    }
}
