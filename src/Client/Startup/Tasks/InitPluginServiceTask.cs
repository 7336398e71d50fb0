/*
 * Creates the advert, notification and statistics services on top of the logic context, with
 * providers from the plugin factory. Steps waits for the adverts to initialise before it goes on,
 * so the other two services come into being only after that wait.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Services;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Logic;
using Statistic;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Connects the logic to adverts, notifications and analytics.</summary>
public sealed class InitPluginServiceTask : RoutineTask,
    IDependedCondtionContext<InitCommonComponentsTask>, IDependedCondtionContext<CreatePluginsTask>,
    IDependedCondtionContext<LoadSettingsTask>, IDependedCondtionContext<AuthTask>, IDependedCondtionContext<InitLogicTask>
{
    private IStatisticSystem _statistics = null!;
    private IProviderFactory _factory = null!;
    private IClientLogicContext _context = null!;

    /// <summary>
    /// This stays null until the adverts have initialised. CreateExplorerTask takes it from here to
    /// register the push impacts.
    /// </summary>
    public NotificationsService Notification { get; private set; } = null!;

    public InitSettings Settings { get; private set; } = null!;

    public IServerSender Server { get; private set; } = null!;

    public void SetContext(InitCommonComponentsTask task) => _statistics = task.Statistic;

    public void SetContext(CreatePluginsTask task) => _factory = task.PluginFactory;

    public void SetContext(LoadSettingsTask task) => Settings = task.Settings;

    public void SetContext(AuthTask task) => Server = task.Server;

    public void SetContext(InitLogicTask task) => _context = task.Context;

    protected override IEnumerator<Wait?> Steps()
    {
        var adverts = new AdService(_context, _factory.CreateSingle<IAdvertisingProvider>().Provider!);
        yield return Wait.For(adverts.Init());
        // The service is bound after its initialisation, so whoever resolves IAdService gets one
        // that has finished Init.
        ElementsManager.AddInjectObject<IAdService>(adverts).AddDisposebleObject(adverts, 2);

        Notification = new NotificationsService(_context, _factory.CreateSingle<INotificationProvider>().Provider!);
        // Neither object is bound for injection. Notifications are passed on through the property,
        // and the statistics service is only kept for disposal.
        ElementsManager.AddDisposebleObject(Notification, 0).AddDisposebleObject(new StatisticService(_context, _statistics), 1);
    }
}
