using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Base;

/// <summary>Runs recursion of unlimited depth by continuing on a new stack when the current one runs out.</summary>
public static class DeepCall
{
    private const int StackBytes = 64 << 20;

    public static void Run<T>(T argument, Action<T> call)
    {
        if (RuntimeHelpers.TryEnsureSufficientExecutionStack())
        {
            call(argument);
        }
        else
        {
            RunOnNewStack(argument, call);
        }
    }

    public static TResult Run<T, TResult>(T argument, Func<T, TResult> call) =>
        RuntimeHelpers.TryEnsureSufficientExecutionStack() ? call(argument) : RunOnNewStack(argument, call);

    private static TResult RunOnNewStack<T, TResult>(T argument, Func<T, TResult> call)
    {
        TResult? result = default;
        RunOnNewStack(argument, argument => { result = call(argument); });
        return result!;
    }

    // Separate from Run, which would otherwise allocate a closure on every call.
    private static void RunOnNewStack<T>(T argument, Action<T> call)
    {
        ExceptionDispatchInfo? failure = null;
        var thread = new Thread(
            () =>
            {
                try
                {
                    call(argument);
                }
                catch (Exception error)
                {
                    failure = ExceptionDispatchInfo.Capture(error);
                }
            },
            StackBytes);
        thread.Start();
        thread.Join();
        failure?.Throw();
    }
}
