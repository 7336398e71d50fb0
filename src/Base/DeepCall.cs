using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Base;

/// <summary>Calls of a method by itself, as deep as the data goes: where the stack ends, another one begins.</summary>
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
            RunOnNewStack(() => call(argument));
        }
    }

    private static void RunOnNewStack(Action call)
    {
        ExceptionDispatchInfo? failure = null;
        var thread = new Thread(
            () =>
            {
                try
                {
                    call();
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
