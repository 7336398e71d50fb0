/*
 * Creates one counter service, keyed by the player's server value, and binds it under two
 * interfaces.
 */
using Client.Framework.Widgets;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Creates the badge counters, which are stored apart for each server type.</summary>
public sealed class InitCounterTask : InitSyncTaskBase, IDependedCondtionContext<InitLogicTask>
{
    private IClientLogicContext _context = null!;

    public CounterService Service { get; private set; } = null!;

    public void SetContext(InitLogicTask task) => _context = task.Context;

    protected override void Handle()
    {
        // The server value is read once, as text, when the service is created. A later change of
        // server in the state doesn't switch this instance to other counters.
        Service = CounterService.Create(ElementsManager.Resolve<GameLoop>().Preferences, _context.State.SettingsState.Server.Value.ToString());
        ElementsManager
            .AddInjectObject<ICounterService>(Service)
            .AddInjectObject<ICounterHandler>(Service)
            .AddDisposebleObject(Service, 1);
    }
}
