using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>The common wrapper around every command of the real context.</summary>
public class BaseClientCommands
{
    private readonly ICommandStorage _commandStorage;
    private readonly ChangeStorage _changeStorage;
    private readonly ILogController _logger;

    public BaseClientCommands(ChangeStorage changeStorage, LogicInitData data)
    {
        _changeStorage = changeStorage;
        _commandStorage = data.CommandStorage!;
        _logger = data.LogController;
        Logger.SetHandler(_logger);
    }

    /// <summary>
    /// Runs a command. If it throws, its writes are kept and are hashed, saved and shown with the next command; the log controller
    /// decides whether the caller sees an exception.
    /// </summary>
    protected void Run(string nameCommand, Action command, params object[] args)
    {
        using var frame = Logger.OpenFrame();
        PreCommand();
        try
        {
            command();
        }
        catch (Exception failure)
        {
            Logger.Exception(failure, nameCommand, args);
            return;
        }

        PostCommand(nameCommand, args);
    }

    protected virtual void PreCommand()
    {
        Logger.SetHandler(_logger);
        _commandStorage.PreCommand();
    }

    protected virtual void PostCommand(string nameCommand, object[] args)
    {
        var hasChanges = _changeStorage.HasChanges;
        var data = new CommandData
        {
            NameCommand = nameCommand,
            Args = args,
            StateHash = hasChanges ? _changeStorage.GetHashChanges() : null,
            Time = _commandStorage.Now,
        };

        // The state is stored before any view changes: a view may start the next command.
        _commandStorage.SaveCommand(data, hasChanges ? _changeStorage.GetChangesDescription() : null, hasChanges);
        _changeStorage.ApplyChanges();
        if (Logger.HasError)
        {
            Logger.WriteLog();
        }

        Logger.Clear();
    }
}
