/*
 * Runs a unit's hit reaction, death and idle action as tasks of their own, with _actionActive as
 * the shared busy flag. Constructing the module takes the animator out of battle mode and arms the
 * idle timer. GettingHit and Death both go through BeginAction, which sets the flag, switches off
 * the team's control and stops an earlier hit reaction. The flag falls when the reaction completes
 * or the dead figure has faded out, and WaitForAllActionCompleted polls it together with the
 * effect module.
 */
using Client.Hud;
using Client.Scenes;
using CoreGameplay;
using Engine.Loop;
using ITask = Client.Scenes.CoroutineTaskManager.ITask;
using Task = Client.Scenes.CoroutineTaskManager.Task;

namespace Client.Personages;

/// <summary>A unit's idle actions, hit reactions and death outside battles. Its tasks are independent of the unit's queue.</summary>
public class ExplorerModule : IExplorerModule, IDisposable
{
    private const float LongestFadeSeconds = 0.5f;

    protected readonly ModuleContainer modules;

    private readonly DowntimeTimer _downtime;
    private bool _actionActive;
    private bool _isDying;
    private ITask? _waitGettingHitTask;

    public ExplorerModule(ModuleContainer modules)
    {
        this.modules = modules;
        _downtime = new DowntimeTimer(() => modules.Get<IUnitAnimator>()?.ExplorerAction());
        Animator.Battle(false);
        modules.Get<IPersonageUIModel>()?.ChangeMode(false);
        _downtime.Arm();
    }

    private IUnitAnimator Animator => modules.Require<IUnitAnimator>();

    public IEnumerator<Wait?> WaitForAllActionCompleted()
    {
        var effects = modules.Get<IEffectModule>();
        // The loop yields before its first check, so a caller waits at least one step even when
        // the unit is already idle.
        do
        {
            yield return null;
        }
        while (_actionActive || effects is { Active: true });
    }

    public void DowntimeAction(bool cancel) => _downtime.Set(cancel);

    public void GettingHit()
    {
        BeginAction();
        _waitGettingHitTask = Task.Create(GettingHitAction()).Subscribe(() => _actionActive = false).Start();
    }

    public void Death()
    {
        if (_isDying)
        {
            return;
        }

        // Stays set for the life of the module. A second Die task would remove the same unit from
        // the team again.
        _isDying = true;
        var id = modules.Require<IParametersModule>().Id;
        var view = modules.Require<IViewModule>();
        LogUtility.Trace($"death [{id}, {view.Instance.Name}]", LogSystemType.Unit_ExploreModule);
        BeginAction();
        _downtime.Cancel();
        modules.Get<IPersonageUIModel>()?.DeathMode();
        modules.Register<ISelectionModule>(null);
        modules.Require<IEffectModule>().StopLoopEffect();
        modules.Get<IFamiliarModule>()?.Enable(false);
        Task.Create(Die(id, view)).Start();
    }

    /// <summary>A death in progress goes on.</summary>
    public void Dispose()
    {
        // The Die task is kept in no field, so it runs on. The flag then stays true until the fade
        // is over, while after a mere hit it drops here.
        _waitGettingHitTask?.Stop();
        _downtime.Cancel();
        // The team may be waiting for the hit reaction that was just stopped.
        _actionActive &= _isDying;
    }

    protected virtual IEnumerator<Wait?> GettingHitAction() => Animator.GettingHit(modules.Require<IEffectModule>().Play);

    // The team regains control once every unit is idle.
    private void BeginAction()
    {
        _actionActive = true;
        IIC.Get<IUnitsControl>().EnableControl(false, true);
        _waitGettingHitTask?.Stop();
    }

    private IEnumerator<Wait?> Die(int id, IViewModule view)
    {
        // A clip of 2 s gives a wait of 1.5 s and a fade of 0.5 s; a clip of 0.3 s gives no wait
        // and a fade of 0.3 s. The wait can't become negative.
        var clipSeconds = Animator.GetDeathDuration();
        var fadeSeconds = Math.Min(clipSeconds, LongestFadeSeconds);
        yield return Wait.For(Animator.Death(modules.Require<IEffectModule>().Play));
        // The figure fades at the end of the clip, so that its fall can be seen.
        yield return Wait.Seconds(clipSeconds - fadeSeconds);
        yield return Wait.For(TweenUtils.Float(1, 0, fadeSeconds, alpha => view.SetAlpha(alpha, withShadow: true)));
        _actionActive = false;
        modules.Get<IPersonageUIModel>()?.ChangeVisible(false);
        modules.Register<IHealthModule>(null);
        IIC.Get<IUnitsControl>().Remove(id, false, false);
    }
}
