/*
 * Loads the saved game into the real logic context, records the new session in it and then creates
 * a sandbox context that starts from the same state. Handle first builds the command storage,
 * because the logic is created on top of it, and links the two afterwards. Other tasks use
 * Context, EmulateContext and HasLostRun. The order in Handle matters, since several steps read
 * the state before a later command changes it.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using Systems.Initialize;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace InitializeTask;

/// <summary>Creates the game logic: the real instance and its sandbox.</summary>
public sealed class InitLogicTask : InitSyncTaskBase,
    IDependedCondtionContext<AuthTask>, IDependedCondtionContext<LoadStaticTask>, IDependedCondtionContext<InitGuiServiceTask>, IDependedCondtionContext<LoadSettingsTask>
{
    private IServerSender _server = null!;
    private bool _isErrorLoad;
    private LoadingModel _model = null!;
    private GuiService _gui = null!;
    private ErrorController _errors = null!;
    private LogicDataStorage _storage = null!;
    private InitSettings _settings = null!;

    public IClientLogicContext Context { get; private set; } = null!;

    public IEmulateLogicContext EmulateContext { get; private set; } = null!;

    /// <summary>Whether the last session ended in the middle of a run.</summary>
    public bool HasLostRun { get; private set; }

    public void SetContext(AuthTask task) => _server = task.Server;

    public void SetContext(LoadStaticTask task) => _isErrorLoad = task.IsErrorLoad;

    public void SetContext(InitGuiServiceTask task)
    {
        _model = task.Loading;
        _gui = task.GuiService;
        _errors = task.Errors;
    }

    public void SetContext(LoadSettingsTask task)
    {
        _storage = task.LogicStorage;
        _settings = task.Settings;
    }

    protected override void Handle()
    {
        var platform = ElementsManager.Resolve<GamePlatform>();
        var storage = new CommandStorage(_storage, _settings);
        // The handler is attached before the logic is loaded, so a failure during loading is
        // reported too. RecordSession reads the flag at the next start.
        storage.Failed += reason =>
        {
            platform.HasCommandFailed = true;
            // The caller may catch the exception, and the player would go on without anything being saved.
            ErrorUtility.SendError(reason);
            _errors.ShowError(ElementsManager.Resolve<GameContent>().Texts.Find("error_command")!);
        };
        // The storage gets the creation as a delegate and runs it itself. IsWhole then judges the
        // result: a state with level 3, units and stages but no counters is not whole.
        var facade = _storage.LoadOrStartAnew(
            () => ClientLogicCreator.Create(LogicInitData.Builder.CreateClient(storage)
                .SetController(new MetaLogController(storage, LogLogicType.Change))
                .SetEnvironment(platform.Environment)
                .Build()),
            loaded => IsWhole(loaded.Context.State));
        Context = facade.Context;
        if (_storage.Loss is { } loss)
        {
            platform.Notices.Add(loss);
        }

        RetiredThings.Report(Context, ElementsManager.Resolve<GameLoop>().Preferences, platform.Notices);
        // The storage had to exist before the logic, so it learns of the facade only here. This
        // must come before RecordSession sends its commands.
        storage.SetContext(facade);
        _gui.SetContext(Context);
        var sync = new SyncStateController(ElementsManager.Resolve<GameLoop>(), _settings, _storage, storage, Context, _server);
        ElementsManager.AddDisposebleObject(sync, 2);
        ElementsManager.Resolve<GameContent>().Texts.Use(Context.Static, _settings.LocaleIndex);
        _model.SetStaticData(Context.Static, isInit: true);
        _model.SetState(LoadingModel.State.Common, null);
        RecordSession(Context.Commands, platform);

        // The sandbox is built on the data storage and gets no CommandStorage, so its commands
        // don't reach the Failed handler above.
        var sandbox = ClientLogicCreator.CreateEmulate(LogicInitData.Builder.CreateEmulate(_storage)
            .SetController(new EmulateLogController(LogLogicType.Error))
            .SetEnvironment(platform.Environment)
            .Build());
        // The state is copied after RecordSession, so the sandbox includes what those commands
        // changed.
        sandbox.RefreshState(Context.State);
        EmulateContext = sandbox.Context;

        ElementsManager
            .AddGameObject(AppPaused.Create(Context.Commands, Context.Static.SettingsStatic.GameSettings!.FinishBattleTimeout), 0)
            .AddDisposebleObject(storage, 0)
            .AddInjectObject(Context)
            .AddInjectObject(EmulateContext)
            .AddInjectObject(facade.ChangesApplier)
            .AddInjectObject(Context.Commands);
        // This must be read before ClearOldSession, which closes a run left open. Read afterwards,
        // it would miss the lost run, and FinishInitTask would not show its notice.
        HasLostRun = Context.State.ExplorerState.IsRun.Value;
        Context.Commands.ClearOldSession();
    }

    /// <summary>Every player who has begun has units, stages and counters. Damage can make one of them disappear.</summary>
    private static bool IsWhole(IStateData state) =>
        state.PlayerState.Level.Value > 0 && state.UnitsState.Units.Any() && state.ExplorerState.Stages.Any() && state.ScorersState.Values.Any();

    /// <summary>
    /// CloseGame is recorded at each start, and the other two only when they apply. After a failed
    /// command and a failed content load the order is ErrorProgress, CloseGame, ContentDefault.
    /// </summary>
    private void RecordSession(ICommands commands, GamePlatform platform)
    {
        commands.SetServer(_settings.ServerCondition);
        commands.SetLocale(_settings.LocaleIndex);
        if (platform.HasCommandFailed)
        {
            // The previous run could not save it.
            platform.HasCommandFailed = false;
            // The flag is cleared before this command, so if saving fails again, the Failed
            // handler sets it anew and the next start still sees it.
            commands.SetSession(LogSessionType.ErrorProgress);
        }

        commands.SetSession(LogSessionType.CloseGame);
        if (_isErrorLoad)
        {
            commands.SetSession(LogSessionType.ContentDefault);
        }
    }
}
