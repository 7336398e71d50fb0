/*
 * Builds the errors of the start-up: both factory methods fill the same record and so share one
 * code, one from a task's exception, the other from a bare message and a given stack trace.
 */
using Systems.Contracts;

namespace Systems.Initialize;

public static class ErrorCreator
{
    public const long RunErrorType = 110200;

    /// <summary>
    /// An exception that was never thrown has no stack trace, hence the empty string.
    /// </summary>
    public static IError CreateExeptionTask(Type task, Exception exception) =>
        new InitError($"Exeption in task = {task}, message = {exception.Message}", exception.StackTrace ?? "");

    public static IError CreateCoreTask(string error, string stackTrace) => new InitError("error = " + error, stackTrace);
}

public sealed record InitError(string Message, string StackTrace) : IError
{
    public long Code => ErrorCreator.RunErrorType;

    public string Name => "Init Error";

    public object? Data => null;
}
