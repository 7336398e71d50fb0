using Engine.Loop;
using Systems.Contracts;

namespace Systems.Common;

/// <summary>The entry point for error reports. One controller decides how they are handled.</summary>
public static class ErrorHandler
{
    private static IErrorController? _instance;

    /// <summary>While set, is prepended to every error message to show what the caller was doing.</summary>
    public static object? ErrorPrefix { get; set; }

    /// <summary>Replaces the controller; the one before is disposed.</summary>
    public static void Init(IErrorController controller)
    {
        _instance?.Dispose();
        _instance = controller;
    }

    public static void HandleError(IError error) => Controller().ProcessError(AddPrefix(error));

    public static ErrorHandleResult HandleErrorResult(IError error) => Controller().ProcessErrorResult(AddPrefix(error));

    public static IError Create(string message) => new SimpleError { Message = message, StackTrace = Environment.StackTrace };

    private static IErrorController Controller() => _instance ??= new SimpleErrorController();

    private static IError AddPrefix(IError error) => ErrorPrefix == null ? error : new PrefixedError(error, $"{ErrorPrefix}: {error.Message}");

    private static string Describe(IError error) =>
        $"Error code = {error.Code}, name = {error.Name}, message = {error.Message}, stackTrace = \n{error.StackTrace}";

    public sealed class SimpleError : IError
    {
        public long Code => 999999;

        public string Name => "SimpleError";

        public string Message { get; set; } = "";

        public string StackTrace { get; set; } = "";

        public object? Data => null;

        public override string ToString() => Describe(this);
    }

    /// <summary>Writes errors to the log until the game has installed its own controller.</summary>
    public sealed class SimpleErrorController : IErrorController
    {
        public ErrorHandleResult ProcessErrorResult(IError error)
        {
            ProcessError(error);
            return ErrorHandleResult.Stop;
        }

        public void ProcessError(IError error) => EngineLog.Error(Describe(error));

        public void Dispose()
        {
        }
    }

    private sealed record PrefixedError(IError Error, string Message) : IError
    {
        public long Code => Error.Code;

        public string Name => Error.Name;

        public string StackTrace => Error.StackTrace;

        public object? Data => Error.Data;
    }
}
