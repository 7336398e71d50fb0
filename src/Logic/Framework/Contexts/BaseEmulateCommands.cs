using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>The common wrapper around every sandbox command. Writes are kept until they are rolled back.</summary>
public class BaseEmulateCommands(LogicInitData data)
{
    private readonly ILogController _logger = data.LogController;

    /// <summary>Runs a command; an exception is only logged.</summary>
    protected void Run(Action command)
    {
        using var frame = Logger.OpenFrame();
        PreCommand();
        try
        {
            command();
        }
        catch (Exception failure)
        {
            Logger.ErrorEmulate(failure);
            return;
        }

        PostCommand();
    }

    protected virtual void PreCommand() => Logger.SetHandler(_logger);

    protected virtual void PostCommand()
    {
        Logger.WriteLog();
        Logger.Clear();
    }
}
