using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>The frame around every query and registration of a context.</summary>
public class BaseAdditionalContainer(LogicInitData data)
{
    private readonly ILogController _logger = data.LogController;

    /// <summary>Runs a call that answers nothing.</summary>
    protected void Run(string name, Action call) => Run(name, () =>
    {
        call();
        return true;
    });

    /// <summary>Runs a call. If it throws and the log controller doesn't, the answer is the type's default value.</summary>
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
