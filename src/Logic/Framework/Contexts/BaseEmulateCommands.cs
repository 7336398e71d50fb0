using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>The frame around every command of the sandbox. Its writes stay until somebody rolls them back.</summary>
public class BaseEmulateCommands(LogicInitData data)
{
    private readonly ILogController _logger = data.LogController;

    /// <summary>Runs a command; if it throws, only the log learns of it.</summary>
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
