using System.Security.Cryptography;
using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>The server's two steps for each command of a batch; the command is replayed between them.</summary>
public interface IBatchCommandProcessor
{
    void PreProcess(CommandData command);

    void Validate(CommandData command);

    void PostProcess(CommandData command);
}

public interface IServerCommandExecutor
{
    void Execute(string nameCommand, object[] args, Action callback);
}

/// <summary>A context that replays the commands of a client and checks that it reaches the same state.</summary>
public abstract class BaseServerContext<TState, TStatic, TSStatic, TCommand> : IBatchCommandProcessor
    where TState : class
    where TStatic : IInitStaticData<TSStatic>, new()
    where TSStatic : IStaticInternalStorage
    where TCommand : class, IServerCommandExecutor
{
    private static readonly Action _nothing = () => { };

    protected readonly ILogicStorage _dataStorage;
    protected readonly TStatic _static = new();
    protected readonly InternalElementsContainer _container;

    /// <summary>Loaded by the derived context, like <see cref="_commands"/>.</summary>
    protected TState? _state;
    protected TCommand? _commands;

    protected BaseServerContext(LogicInitData data)
    {
        _dataStorage = data.Storage!;
        var changes = new ChangeStorage(new LogicData(isServer: true, isEmulate: false, data.Environment), storage: null);
        _container = new(new LogicData(isServer: false, isEmulate: false, data.Environment), changes, data);
        Logger.SetHandler(data.LogController);
    }

    public string? DefaultProfile { get; protected set; }

    public void InitStatic() => _dataStorage.Fill(_static, isVariants: false);

    public void ExecuteCommand(CommandData command) => _commands!.Execute(command.NameCommand, command.Args, _nothing);

    public virtual void PreProcess(CommandData command)
    {
    }

    /// <summary>Compares the replay's changes with those of the client's command.</summary>
    public virtual void Validate(CommandData command)
    {
        var changes = _container.Changes;
        var hash = changes.GetHashChanges();
        // A command that changed nothing has no hash.
        if (command.StateHash == null ? !changes.HasChanges : CryptographicOperations.FixedTimeEquals(hash, command.StateHash))
        {
            return;
        }

        var descriptions = changes.GetChangesDescription();
        changes.Clear();
        throw new StateHashMismatchException(
            $"For Command {command.NameCommand} hash client = {Describe(command.StateHash)} hash server = {Describe(hash)}",
            descriptions);
    }

    public virtual void PostProcess(CommandData command) => _container.Changes.Clear();

    /// <summary>Prepares the state for saving.</summary>
    public abstract void PreSave();

    private static string Describe(byte[]? hash) => $"[{string.Join(' ', hash ?? [])}]";
}
