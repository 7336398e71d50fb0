using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>Wraps every query and registration of a context in logging and error handling.</summary>
public class BaseAdditionalContainer(LogicInitData data)
{
    private readonly ILogController _logger = data.LogController;

    /// <summary>Runs a call that has no return value.</summary>
    protected void Run(string name, Action call) => Run(name, () =>
    {
        call();
        return true;
    });

    /// <summary>Runs a call. If it throws and the log controller does not rethrow, returns the type's default value.</summary>
    protected T? Run<T>(string name, Func<T> call)
    {
        using var frame = Logger.OpenFrame();
        PreCall();
        try
        {
            return call();
        }
        catch (Exception failure)
        {
            Logger.Exception(failure, name, []);
            return default;
        }
        finally
        {
            PostCall();
        }
    }

    protected virtual void PreCall() => Logger.SetHandler(_logger);

    protected virtual void PostCall()
    {
        Logger.WriteLog();
        Logger.Clear();
    }
}
