/*
 * Creates the shared services of a start and hands them on from task to task.
 * InitCommonComponentsTask comes first and makes the update provider, error controller,
 * downloader, serializator and statistics; the transaction and GUI tasks then take what they need
 * from it. A dependency with a context delivers the finished task through SetContext, while a
 * plain one has no such method here and only states the order. The properties are null until the
 * task's Handle has run, so they are to be read only by tasks that depend on it.
 */
using System.Net.NetworkInformation;
using Client.Framework.Resources;
using Client.Startup;
using Engine.Loop;
using Engine.Objects;
using Statistic;
using Systems.Common;
using Systems.Contracts;
using Systems.Initialize;
using Systems.Transitions;

namespace InitializeTask;

/// <summary>What every other task needs.</summary>
public sealed class InitCommonComponentsTask : InitSyncTaskBase
{
    public OrvanEventProvider UpdateProvider { get; private set; } = null!;

    public ErrorController Controller { get; private set; } = null!;

    public IStatisticSystem Statistic { get; private set; } = null!;

    public INetworkDownloader Downloader { get; private set; } = null!;

    public RiziVuderSerializator Serializator { get; private set; } = null!;

    protected override void Handle()
    {
        EngineLog.Log(NetworkInterface.GetIsNetworkAvailable() ? "There is a network" : "There is no network");
        var common = new SceneObject("CommonComponents");
        common.Loop.Scenes.Keep(common);
        // Whatever one start has set going ends with it.
        common.Loop.Host = common;
        UpdateProvider = common.Add<OrvanEventProvider>();
        // The controller starts with the update provider alone. InitGuiServiceTask gives it a GUI
        // and AuthTask a sender, each as soon as it has made one.
        Controller = new ErrorController(UpdateProvider);
        ErrorHandler.Init(Controller);
        ElementsManager
            .AddInjectObject<IUpdateProvider>(UpdateProvider)
            .AddDisposebleObject(Controller, 0)
            .AddGameObject(common, 0);

        Downloader = ElementsManager.Resolve<GamePlatform>().Network.CreateDownloader();
        Serializator = new RiziVuderSerializator();
        Statistic = StatisticFactory.CreateSystem();
        foreach (var type in new[] { StatisticProviderType.Facebook, StatisticProviderType.AppMetrica, StatisticProviderType.Firebase, StatisticProviderType.AppsFlyer })
        {
            Statistic.AddStatisticSystem(StatisticFactory.Create(type));
        }

        // Comes after the loop, so the handler receives a system with its providers already added.
        // LoadSettingsTask sends an event through the handler and therefore depends on this task.
        StatisticHandler.Init(Statistic);
    }
}

/// <summary>What runs scenarios and levels.</summary>
public sealed class InitTransactionServiceTask : InitSyncTaskBase, IDependedCondtionContext<InitCommonComponentsTask>
{
    private IUpdateProvider _update = null!;

    public TransactionFacade Facade { get; private set; } = null!;

    public void SetContext(InitCommonComponentsTask task) => _update = task.UpdateProvider;

    protected override void Handle() => Facade = new TransactionFacade(_update);
}

/// <summary>Shows how far the start-up is.</summary>
public sealed class InitGuiServiceTask : InitSyncTaskBase, IInitTaskProgress,
    IDependedCondtionContext<InitCommonComponentsTask>, IDependedCondtion<InitTransactionServiceTask>
{
    private ErrorController _error = null!;
    private ITaskProgressProvider _progressProvider = null!;

    public ILoadingModel Loading { get; private set; } = null!;

    /// <summary>
    /// The progress provider comes through IInitTaskProgress and not from a dependency; Handle
    /// passes it to the picture, so it must be set before.
    /// </summary>
    public void SetProgressProvider(ITaskProgressProvider provider) => _progressProvider = provider;

    public void SetContext(InitCommonComponentsTask task) => _error = task.Controller;

    protected override void Handle()
    {
        // The active scene has to contain the LoadingScreen at this point.
        var picture = new OpeningPicture(GameLoop.Current.Scenes.Active.Get<LoadingScreen>());
        // One picture serves two roles: LoadSettingsTask drives it as the loading model, and the
        // error controller uses it as its GUI.
        Loading = picture;
        Loading.Init(_progressProvider);
        _error.SetGui(picture);
    }
}

/// <summary>Tutorials begin with the scenes that have them, not with the start-up.</summary>
public sealed class InitTutorialServiceTask : InitSyncTaskBase,
    IDependedCondtion<InitTransactionServiceTask>, IDependedCondtion<InitCommonComponentsTask>
{
    protected override void Handle()
    {
    }
}

/// <summary>Views are built when they are first shown.</summary>
public sealed class PreloadViewsTask : InitAsyncTaskBase, IDependedCondtion<InitGuiServiceTask>
{
    /// <summary>
    /// Success is reported within Handle itself, as there is nothing to wait for.
    /// </summary>
    protected override void Handle(TaskYieldData data) => data.Success();
}
