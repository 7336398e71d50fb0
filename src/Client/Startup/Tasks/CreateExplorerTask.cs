/*
 * Builds the explorer facade, the transport slots, the navigation model and the cut scene service
 * from the results of earlier start-up tasks, and binds them for injection. The SetContext
 * overloads copy those results into fields, and Handle relies on all of them having run. Handle
 * creates the objects in the order in which they need one another. RegisterExecutors then splits
 * the impact executors between the game logic and the explorer's provider registry. The view data
 * handler is made last and is also exposed as a property.
 */
using Client.DevTools;
using Client.Explorer;
using Client.Flow;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Client.Services;
using Client.Startup;
using Client.Story;
using Engine.Loop;
using Impacts;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using Systems.Common;
using Systems.Initialize;
using TurnBasedLogic.Core;

namespace InitializeTask;

/// <summary>Creates the explorer facade and the services that views share, and registers the client's impact executors.</summary>
public sealed class CreateExplorerTask : InitSyncTaskBase,
    IDependedCondtionContext<LoadSettingsTask>, IDependedCondtionContext<InitPluginServiceTask>, IDependedCondtionContext<InitCommonComponentsTask>,
    IDependedCondtionContext<InitOtherServicesTask>, IDependedCondtionContext<InitResourceServiceTask>, IDependedCondtionContext<CreateModelsTask>,
    IDependedCondtionContext<InitLogicTask>, IDependedCondtionContext<InitGuiServiceTask>, IDependedCondtionContext<InitTransactionServiceTask>
{
    private InitSettings _settings = null!;
    private NotificationsService _notifications = null!;
    private SlackMessenger _slack = null!;
    private IVideoService _video = null!;
    private SelectionService _selection = null!;
    private IAudioService _audio = null!;
    private ResourceService _resources = null!;
    private IUnitsModel _units = null!;
    private IClientLogicContext _context = null!;
    private IEmulateLogicContext _emulate = null!;
    private IGuiService _gui = null!;
    private ITransactionService _transactions = null!;

    public ViewDataHandler Handler { get; private set; } = null!;

    public void SetContext(LoadSettingsTask task) => _settings = task.Settings;

    public void SetContext(InitPluginServiceTask task) => _notifications = task.Notification;

    public void SetContext(InitCommonComponentsTask task) => _slack = task.Slack;

    public void SetContext(InitOtherServicesTask task)
    {
        _video = task.Video;
        _selection = task.Select;
        // NewAudio is the instance bound as IAudioService, so cut scenes and the view data handler
        // play through the same service that injected classes receive.
        _audio = task.NewAudio;
    }

    public void SetContext(InitResourceServiceTask task) => _resources = task.ResourceService;

    public void SetContext(CreateModelsTask task) => _units = task.Units;

    public void SetContext(InitLogicTask task)
    {
        _context = task.Context;
        _emulate = task.EmulateContext;
    }

    public void SetContext(InitGuiServiceTask task) => _gui = task.GuiService;

    public void SetContext(InitTransactionServiceTask task) => _transactions = task.Service;

    protected override void Handle()
    {
        var loop = ElementsManager.Resolve<GameLoop>();
        // One instance goes to both the facade and the slot model, so the two work on the same
        // data.
        var uxData = new UXData(_context.State, _resources);
        var explorer = new ExplorerFacade(_context, _transactions, _resources, _gui, _selection, _emulate, uxData, loop);
        var slots = new TransportSlotModel(_context, _resources, _selection, uxData);
        var navigation = new WidgetModel(_gui, _transactions, _context, loop, ElementsManager.Resolve<HostEnvironment>());
        // Cut scenes need the facade, and the executors below need both, so these three steps
        // can't change places.
        var cutScenes = new CutSceneService(_gui, _context, _selection, _video, _audio, explorer, loop);
        var executors = new ExecutorContainer
        {
            MoveTeam = new MoveTeamImpactExecutor(_context, explorer, _transactions, loop),
            CutScene = new CutSceneImpactExecutor(_settings, cutScenes, loop),
            ShowOffer = new ShowOfferImpactExecutor(navigation),
            ShowGacha = new ShowGachaImpactExecutor(_gui),
            PushRequest = new ShowPushRequestImpactExecutor(_gui, _context),
        };
        RegisterExecutors(executors, explorer.RegisterProvider);
        ElementsManager.AddInjectObject(executors).AddInjectObject(slots).AddInjectObject(explorer).AddInjectObject(cutScenes);

        // Replaces the one that knows only the design data.
        Handler = new ViewDataHandler(_audio, _resources, _context.State, _context.Logic, _emulate) { UnitsModel = _units };
        // UnitsModel is set in the initializer, before the handler is bound, so whoever resolves
        // the handler finds the units in it.
        ElementsManager.AddInjectObject(Handler).AddInjectObject(navigation);
        if (LogHandler.IsDevelopment)
        {
            CheatModel.Create(_context, _slack, explorer, _transactions, _gui);
        }
    }

    /// <summary>
    /// An executor must go to the registry that its impact is raised through. MoveTeam and
    /// PushRequest are registered with the logic, and the others with the explorer's view
    /// providers.
    /// </summary>
    private void RegisterExecutors(ExecutorContainer executors, IViewProviders providers)
    {
        _context.Logic.RegisterImpact(executors.MoveTeam);
        _context.Logic.RegisterImpact(executors.PushRequest);
        providers.RegisterImpact(executors.CutScene);
        providers.RegisterImpact(executors.ShowOffer);
        providers.RegisterImpact(executors.ShowGacha);
        // This executor is not part of the ExecutorContainer, so it can't be reached through the
        // injected container.
        providers.RegisterImpact(new ShowRatingImpactExecutor(_gui));
        // One service object handles both push impacts. The explicit type arguments say which
        // impact each call registers, because the argument is the same in both.
        providers.RegisterImpact<IImpactPushOn>(_notifications);
        providers.RegisterImpact<IImpactPushOff>(_notifications);
    }
}
