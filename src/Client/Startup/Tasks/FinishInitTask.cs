using Client.Flow;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Contracts;
using Systems.Initialize;
using TurnBasedLogic.Core;

namespace InitializeTask;

/// <summary>Starts the meta timers, enters the hall and hides the loading window.</summary>
[FinishTask]
public sealed class FinishInitTask : RoutineTask, IDependedCondtionContext<StartSessionTask>, IDependedCondtionContext<InitCommonComponentsTask>,
    IDependedCondtionContext<InitLogicTask>, IDependedCondtionContext<InitGuiServiceTask>, IDependedCondtionContext<InitTransactionServiceTask>
{
    private const int NoStage = -1;

    private long _oldLastLoginTime;
    private IUpdateProvider _update = null!;
    private IClientLogicContext _context = null!;
    private GuiServiceData<LoadingModel> _loading = null!;
    private ITransactionService _transactions = null!;
    private bool _hasLostRun;

    public void SetContext(StartSessionTask task) => _oldLastLoginTime = task.OldLastLoginTime;

    public void SetContext(InitCommonComponentsTask task) => _update = task.UpdateProvider;

    public void SetContext(InitLogicTask task)
    {
        _context = task.Context;
        _hasLostRun = task.HasLostRun;
    }

    public void SetContext(InitGuiServiceTask task) => _loading = task.LoadingData;

    public void SetContext(InitTransactionServiceTask task) => _transactions = task.Service;

    protected override IEnumerator<Wait?> Steps()
    {
        LogUtility.Info($"Previous login time = {_oldLastLoginTime}", LogSystemType.SystemInit);
        _context.Commands.PlayerLevelUp();

        // The first script resets what the last session left unfinished, so that the hall's script restarts an interrupted lesson.
        _context.Commands.ActivationWindow("window_loading");
        _context.Commands.ActivationWindow("window_lobby");
        yield return Wait.EndOfFrame;

        var timers = new ImpactTickerLogic(_update, _context, ElementsManager.Resolve<HostEnvironment>());
        ElementsManager.AddInjectObject<ITimeModel>(timers).AddDisposebleObject(timers, 2);

        // Old runs were closed with the logic's start, so an open run means that the scripts above are entering a stage.
        if (_context.State.ExplorerState.StageId.Value == NoStage)
        {
            _transactions.InitializeAsync(new LobbyInitalizer(needActivateImpact: false));
        }

        yield return Wait.Until(() => !_transactions.IsInitialized);
        yield return Wait.For(_loading.HideAcync());
        var entry = Loop.Scenes.Find(ReloaderManager.FirstScene);
        entry?.Roots.FirstOrDefault(root => root.Name == "Camera")?.Destroy();

        if (_hasLostRun)
        {
            // An opening stage begins again by itself.
            var beginsAgain = _context.State.ExplorerState.IsRun.Value;
            ElementsManager.Resolve<GamePlatform>().Notices.Add(beginsAgain ? "notice_run_again" : "notice_run_lost");
        }

        // The state has proved to be sound.
        Loop.Track(Loop.Preferences.KeepCopy());
    }
}
