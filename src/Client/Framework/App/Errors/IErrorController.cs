namespace Systems.Contracts;

public enum ErrorHandleResult
{
    /// <summary>The caller goes on.</summary>
    None,

    /// <summary>The caller gives up what it was doing.</summary>
    Stop,
}

public interface IErrorController : IDisposable
{
    ErrorHandleResult ProcessErrorResult(IError error);

    void ProcessError(IError error);
}
