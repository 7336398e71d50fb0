namespace Systems.Contracts;

public enum ErrorHandleResult
{
    /// <summary>The caller continues.</summary>
    None,

    /// <summary>The caller aborts its operation.</summary>
    Stop,
}

public interface IErrorController : IDisposable
{
    ErrorHandleResult ProcessErrorResult(IError error);

    void ProcessError(IError error);
}
