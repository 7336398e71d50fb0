/*
 * Creates the models over the logic state and hands them to the elements manager for injection and
 * disposal. SetContext supplies the counters and both logic contexts, from which Handle builds one
 * ModelHelper that most of the models share. Drop and Units are also kept as properties for tasks
 * that depend on this one.
 */
using Client.Framework.Widgets;
using Client.Models;
using Client.Services;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Initialize;
using TurnBasedLogic.Core;

namespace InitializeTask;

/// <summary>Creates the observable models that the screens read the player's state through.</summary>
public sealed class CreateModelsTask : InitSyncTaskBase, IDependedCondtionContext<InitCounterTask>, IDependedCondtionContext<InitLogicTask>
{
    private CounterService _counters = null!;
    private IClientLogicContext _context = null!;
    private IEmulateLogicContext _emulate = null!;

    public DropCalculator Drop { get; private set; } = null!;

    public UnitsModel Units { get; private set; } = null!;

    public void SetContext(InitCounterTask task) => _counters = task.Service;

    public void SetContext(InitLogicTask task)
    {
        _context = task.Context;
        _emulate = task.EmulateContext;
    }

    protected override void Handle()
    {
        var loop = ElementsManager.Resolve<GameLoop>();
        var environment = ElementsManager.Resolve<HostEnvironment>();
        Drop = new DropCalculator(_context.State);
        var helper = new ModelHelper(_context, _emulate, _counters);
        Register<IStagesModel>(new StagesModel(helper, loop, environment), priority: 2);
        // This model is only handed over for disposal and is not bound, so it can't be injected.
        ElementsManager.AddDisposebleObject(new PlayerLevelModel(_context), 2);
        Register(Drop, priority: 2);
        Units = new UnitsModel(helper, loop);
        Register<IUnitsModel>(Units, priority: 3);
        Register<ITasksModel>(new TasksModel(helper), priority: 3);
        Register<IGoodsModel>(new GoodsModel(helper), priority: 3);
        Register<IGachaModel>(new GachaModel(helper, loop, environment), priority: 3);
        Register<IChestsModel>(new ChestsModel(helper), priority: 3);
    }

    /// <summary>
    /// T decides the type that the model is bound under: Register(Drop) binds DropCalculator, while
    /// the explicit arguments bind interfaces. The cast throws during start-up if a model is not
    /// IDisposable.
    /// </summary>
    private void Register<T>(T model, int priority)
        where T : class => ElementsManager.AddInjectObject(model).AddDisposebleObject((IDisposable)model, priority);
}
