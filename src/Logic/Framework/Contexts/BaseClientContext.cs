using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>The dependencies that a context passes to each logic element it creates.</summary>
public readonly record struct InternalElementsContainer(LogicData Data, ChangeStorage Changes, LogicInitData InitData);

/// <summary>The base of the real context and the sandbox: a journal, the design data and a state.</summary>
public abstract class BaseClientContext<TState, TStatic, TSStatic>
    where TState : class
    where TStatic : IInitStaticData<TSStatic>, new()
    where TSStatic : IStaticInternalStorage
{
    protected readonly ILogicStorage? _dataStorage;
    protected readonly TStatic _static = new();
    protected readonly InternalElementsContainer _container;

    /// <summary>Null until the derived context loads it.</summary>
    protected TState? _state;

    protected BaseClientContext(LogicInitData data, bool isEmulate)
    {
        var flags = new LogicData(isServer: false, isEmulate, data.Environment);
        _dataStorage = data.Storage;
        _container = new(flags, new ChangeStorage(flags, data.CommandStorage), data);
    }

    public virtual void InitStatic() => _dataStorage!.Fill(_static, _container.InitData.IsVariants, _container.InitData.ActiveTests);

    /// <summary>Undoes every write to the sandbox since the last call.</summary>
    public virtual void BackState() => _container.Changes.BackState();
}
