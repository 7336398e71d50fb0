using Engine.Loop;

namespace Systems.Common
{
    /// <summary>What an object has subscribed to or owns, released all at once. It can be filled again.</summary>
    public sealed class DisposableList : List<IDisposable>, IDisposable
    {
        public void Dispose()
        {
            ForEach(one => one.Dispose());
            Clear();
        }
    }
}

namespace Systems.Utility
{
    /// <summary>Disposes things after a while, unless somebody needs them again.</summary>
    public static class DelayedDispose
    {
        private static readonly Dictionary<IDisposable, IDisposable> DisposeCalls = [];

        /// <summary>An earlier appointment for the same target is cancelled.</summary>
        public static void DisposeDelayed(IDisposable target, int seconds, Action? onDispose = null)
        {
            CancelDelayedDispose(target);
            DisposeCalls[target] = GameLoop.Current.Start(DisposeLater());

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

        /// <summary>Disposes everything that still waits.</summary>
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
}
