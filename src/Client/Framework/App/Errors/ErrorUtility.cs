/*
 * Error writes to the engine log if the channel is enabled, while both SendError overloads wrap
 * the message in a ClientError for ErrorHandler, whose current controller decides what follows.
 */
using Engine.Loop;
using Systems.Common;
using Systems.Contracts;

namespace Client.Framework.App;

/// <summary>Writes error lines, and reports problems to the server.</summary>
public static class ErrorUtility
{
    /// <summary>Only writes to the log.</summary>
    public static void Error(string message, LogSystemType channel)
    {
        if (LogHandler.IsEnabled(channel))
        {
            EngineLog.Error(LogHandler.IsDevelopment ? $"[{channel}]: {message}" : message);
        }
    }

    /// <summary>
    /// Passes on only the message; the exception's type and stack trace are lost.
    /// </summary>
    public static void SendError(Exception exception) => SendError(exception.Message);

    public static void SendError(string message) => ErrorHandler.HandleError(new ClientError(message));

    public sealed record ClientError(string Message) : IError
    {
        public long Code => 0;

        public string Name => "";

        public string StackTrace => "";

        public object? Data => null;
    }
}
