/*
 * Opens the connection to the game server, builds the game's rules with their sandbox, and leads
 * the start-up through the session to the lobby window. AuthTask makes the sender that
 * InitLogicTask gives to the state synchroniser, and InitLogicTask makes the context that
 * StartSessionTask and FinishInitTask send their commands to. The tasks share data only through
 * properties, which SetContext copies into the next task, so a task has to fill them before it
 * finishes.
 */
using Client.Framework.Resources;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using Server.Protocol;
using Systems.Contracts;
using Systems.Initialize;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace InitializeTask;

/// <summary>Opens the way to the game server, and an account if the player has none.</summary>
public sealed class AuthTask : RoutineTask, IDependedCondtionContext<LoadSettingsTask>, IDependedCondtionContext<InitCommonComponentsTask>
{
    private ICoroutineProvider _update = null!;
    private InitSettings _settings = null!;
    private ErrorController _error = null!;

    public IServerSender Server { get; private set; } = null!;

    public void SetContext(LoadSettingsTask task) => _settings = task.Settings;

    public void SetContext(InitCommonComponentsTask task) => (_update, _error) = (task.UpdateProvider, task.Controller);

    protected override IEnumerator<Wait?> Steps()
    {
        Server = ElementsManager.Resolve<GamePlatform>().Network.CreateSender(new RiziVuderSerializator(), _update, _settings);
        ElementsManager.AddInjectObject(Server);
        // The sender is registered and handed to the error controller before any registration is
        // tried, so it is available even if no account can be opened.
        _error.SetSender(Server);
        var account = new Account(GameLoop.Current.Preferences);
        // A registered player needs no request, so the task ends here without contacting the
        // server.
        if (account.IsRegistered)
        {
            yield break;
        }

        var answer = Server.Send(new RegisterMessageRequest());
        yield return Patiently(() => !answer.KeepWaiting);
        // The id and the secret must both be non-empty and the answer free of errors, or nothing
        // is stored. A refusal is only logged and the task still succeeds, so the start-up goes on
        // without an account.
        if (answer.Responce is { Id.Length: > 0, Secret.Length: > 0 } opened && !answer.HasError)
        {
            account.Store(opened.Id, opened.Secret);
        }
        else
        {
            LogUtility.Warning($"No account was opened, the next start will try again. Status = {answer.Responce?.Status}", LogSystemType.SystemInit);
        }
    }
}

/// <summary>Brings the rules to life: the real game and its sandbox.</summary>
public sealed class InitLogicTask : InitSyncTaskBase,
    IDependedCondtionContext<AuthTask>, IDependedCondtionContext<LoadStaticTask>, IDependedCondtionContext<InitGuiServiceTask>, IDependedCondtionContext<LoadSettingsTask>
{
    private IServerSender _server = null!;
    /// <summary>
    /// Set when newer design data could not be taken; TellTheGame then reports ContentDefault.
    /// </summary>
    private bool _isErrorLoad;
    private ILoadingModel _model = null!;
    private LogicDataStorage _storage = null!;
    private InitSettings _settings = null!;

    public IClientLogicContext Context { get; private set; } = null!;

    public IEmulateLogicContext EmulateContext { get; private set; } = null!;

    public void SetContext(AuthTask task) => _server = task.Server;

    public void SetContext(LoadStaticTask task) => _isErrorLoad = task.IsErrorLoad;

    public void SetContext(InitGuiServiceTask task) => _model = task.Loading;

    public void SetContext(LoadSettingsTask task) => (_storage, _settings) = (task.LogicStorage, task.Settings);

    protected override void Handle()
    {
        var platform = ElementsManager.Resolve<GamePlatform>();
        var storage = new CommandStorage(_storage, _settings);
        // The flag lives on the platform rather than in this task, because TellTheGame reads it
        // during the next start of the logic.
        storage.Failed += () => platform.HasCommandFailed = true;
        var facade = ClientLogicCreator.Create(LogicInitData.Builder.CreateClient(storage)
            .SetController(new MetaLogController(storage, LogLogicType.Change))
            .SetEnvironment(platform.Environment)
            .Build());
        Context = facade.Context;
        // The storage is needed to build the logic, so it can get the finished facade only now.
        // This has to happen before TellTheGame issues the first commands.
        storage.SetContext(facade);
        ElementsManager.AddDisposebleObject(new SyncStateController(_settings, _storage, storage, Context, _server), 2);
        _model.SetStaticData(Context.Static, isFinal: true);
        _model.SetState(ILoadingModel.State.Common, null);
        TellTheGame(Context.Commands, platform);

        var sandbox = ClientLogicCreator.CreateEmulate(LogicInitData.Builder.CreateEmulate(_storage)
            .SetController(new EmulateLogController(LogLogicType.Error))
            .SetEnvironment(platform.Environment)
            .Build());
        // The sandbox gets the real game's state after TellTheGame has issued its commands. It is
        // built on the design data storage, not on the CommandStorage that the real game uses.
        sandbox.RefreshState(Context.State);
        EmulateContext = sandbox.Context;

        ElementsManager
            .AddGameObject(AppPaused.Create(Context.Commands, Context.Static.SettingsStatic.GameSettings!.FinishBattleTimeout), 0)
            .AddInjectObject(Context)
            .AddInjectObject(EmulateContext)
            .AddInjectObject(facade.ChangesApplier)
            .AddInjectObject(Context.Commands);
        Context.Commands.ClearOldSession();
    }

    /// <summary>
    /// Sends the server and locale first, then the session marks. After a failed save and a failed
    /// download these are ErrorProgress, CloseGame and ContentDefault, in that order; after a
    /// normal start only CloseGame is sent. The platform's flag is cleared when read, so one
    /// failure is reported once.
    /// </summary>
    private void TellTheGame(ICommands commands, GamePlatform platform)
    {
        commands.SetServer(_settings.ServerCondition);
        commands.SetLocale(_settings.LocaleIndex);
        if (platform.HasCommandFailed)
        {
            // The former run could not save it any more.
            platform.HasCommandFailed = false;
            commands.SetSession(LogSessionType.ErrorProgress);
        }

        commands.SetSession(LogSessionType.CloseGame);
        if (_isErrorLoad)
        {
            commands.SetSession(LogSessionType.ContentDefault);
        }
    }
}

/// <summary>Begins the player's visit, and brings the state up to this version of the game.</summary>
public sealed class StartSessionTask : RoutineTask,
    IDependedCondtionContext<InitLogicTask>, IDependedCondtionContext<InitGuiServiceTask>, IDependedCondtion<InitOtherServicesTask>, IDependedCondtion<CreateExplorerTask>
{
    private IClientLogicContext _context = null!;
    private ILoadingModel _loading = null!;

    /// <summary>UTC, in Unix seconds; 0 on the first visit.</summary>
    public long OldLastLoginTime { get; private set; }

    public void SetContext(InitLogicTask task) => _context = task.Context;

    public void SetContext(InitGuiServiceTask task) => _loading = task.Loading;

    protected override IEnumerator<Wait?> Steps()
    {
        // Read before StartSession, so that it still describes the former visit. Text that is not
        // a whole number, such as an empty one, gives 0.
        OldLastLoginTime = long.TryParse(_context.State.PlayerState.LastLoginTime.Value, out var time) ? time : 0;
        _context.Commands.StartSession();

        var settings = _context.State.SettingsState;
        var version = _context.Static.SettingsStatic.GameSettings!.AndroidClientVersionCurrent;
        var current = settings.GetIntVersion(version);
        if (settings.GetIntVersion(ElementsManager.Resolve<GamePlatform>().Environment.AppVersion) < current)
        {
            // Takes the first build whose version text equals the current one. If none matches,
            // the player is not asked and the start-up continues.
            var build = _context.Static.SettingsStatic.Builds.Values.FirstOrDefault(one => one.Version == version);
            // A build that is in the store or strict is critical and is always offered. Any other
            // build is offered only when Confirm is false, so one with InStore false, Strict false
            // and Confirm true opens no window.
            if (build != null && (build.InStore || build.Strict || !build.Confirm))
            {
                var isCritical = build.InStore || build.Strict;
                _context.Commands.SetSession(isCritical ? LogSessionType.UpdateCritical : LogSessionType.UpdateRecomended);
                var hasAnswered = false;
                _loading.SetUpdateData(isCritical ? ILoadingModel.State.UpdateCritical : ILoadingModel.State.Update, build.Id, () => hasAnswered = true);
                yield return Patiently(() => hasAnswered);
            }
        }

        // This compares the version kept in the player's state, not the installed app's, so the
        // command can be due even when no update was offered.
        if (settings.GetIntVersion(settings.CurrentVersion.Value) < current)
        {
            _context.Commands.UpdateBuilds();
        }
    }
}

/// <summary>Lets the player in.</summary>
[FinishTask]
public sealed class FinishInitTask : RoutineTask, IDependedCondtionContext<StartSessionTask>, IDependedCondtion<InitCommonComponentsTask>,
    IDependedCondtionContext<InitLogicTask>, IDependedCondtion<InitGuiServiceTask>, IDependedCondtion<InitTransactionServiceTask>
{
    private IClientLogicContext _context = null!;
    /// <summary>
    /// Used only for the closing log line.
    /// </summary>
    private long _oldLastLoginTime;

    public void SetContext(StartSessionTask task) => _oldLastLoginTime = task.OldLastLoginTime;

    public void SetContext(InitLogicTask task) => _context = task.Context;

    protected override IEnumerator<Wait?> Steps()
    {
        _context.Commands.PlayerLevelUp();
        _context.Commands.ActivationWindow("window_lobby");
        // Lets the frame in which the lobby window was activated end before the task reports
        // success.
        yield return Wait.EndOfFrame;
        LogUtility.Info($"{Id}: the hall will come later. Last visit = {_oldLastLoginTime}", LogSystemType.SystemInit);
    }
}
