/*
 * Keeps track of whether a character is busy in battle and runs its idle timer, hit reaction and
 * death. Derived classes supply the clips through Action and GettingHitAction, and pass their
 * death animation to Die. The busy flag, the running hit task and the active effects together
 * decide IsIdle, which WaitForAllActionCompleted polls. Once Die has run, the dying flag stays
 * set, so the idle timer can't be armed again.
 */
using Client.Battle;
using Client.Framework.App;
using Client.Hud;
using Client.Scenes;
using Engine.Loop;
using Engine.Objects;
using static Client.Scenes.CoroutineTaskManager;

namespace Client.Personages;

/// <summary>The base of the unit and mob battle modules: the busy flag, idling, the hit reaction and the first steps of dying.</summary>
public abstract class BattleModule : IBattleModule, IDisposable
{
    private const float ActionTimeoutSeconds = 3;
    private const float MaxFadeSeconds = 0.5f;

    protected readonly ModuleContainer modules;
    protected readonly CoroutineTaskManager TASK_MANAGER;

    private readonly DowntimeTimer _downtime;
    private readonly IViewModule _view;
    /// <summary>
    /// Not null only while a hit reaction runs, so IsIdle can use it as a flag.
    /// </summary>
    private ITask? _gettingHitTask;
    private bool _actionActive;
    private bool _isDying;

    protected BattleModule(CoroutineTaskManager taskManager, ModuleContainer container)
    {
        modules = container;
        TASK_MANAGER = taskManager;
        _view = container.Require<IViewModule>();
        Id = container.Require<IParametersModule>().Id;

        var points = ((PersonageData)container.Require<Data>()).BattlePoint;
        AttackPoint = points.AttackPoint;
        GettingHitPoint = points.GettingHitPoint;
        if (AttackPoint == null)
        {
            LogUtility.Warning($"[Personage/BattleModule]: no attack object set for [{Instance.Name}]", LogSystemType.Personage_BattleModule);
        }

        if (GettingHitPoint == null)
        {
            ErrorUtility.Error($"[Personage/BattleModule]: no getting hit object set for [{Instance.Name}]", LogSystemType.Default);
        }

        Overlay?.ChangeMode(true);
        // An idle action that plays arms the timer for the next one; when Action returns false,
        // the timer is cancelled instead.
        _downtime = new DowntimeTimer(() => DowntimeAction(cancel: !Action()));
        // This virtual call runs an override before the derived constructor's body, so an override
        // can't rely on fields set there.
        DowntimeAction(cancel: false);
    }

    public Transform? AttackPoint { get; }

    public Transform? GettingHitPoint { get; }

    protected static IBattleController BattleController => IIC.Get<IBattleController>();

    protected int Id { get; }

    protected SceneObject Instance => _view.Instance;

    protected IPersonageUIModel? Overlay => modules.Get<IPersonageUIModel>();

    protected virtual bool IsIdle => !_actionActive && _gettingHitTask == null && modules.Get<IEffectModule>()?.Active != true;

    public IEnumerator<Wait?> WaitForAllActionCompleted()
    {
        var time = Instance.Loop.Time;
        var start = time.Seconds;
        do
        {
            // Yields at least once before the first check, so even an idle character takes one
            // step.
            yield return null;
        }
        while (!IsIdle && time.Seconds - start <= ActionTimeoutSeconds);

        if (IsIdle)
        {
            yield break;
        }

        var effects = modules.Get<IEffectModule>();
        LogUtility.Trace(
            $"<WaitForAllActionCompleted>: [{Instance.Name}] complete by timeout [{_actionActive}, {effects?.Active}]", LogSystemType.Personage_BattleModule);
        // After the timeout the flag and the effects are cleared by force, so that an action that
        // never reported its end doesn't hold up later waits.
        _actionActive = false;
        effects?.ResetActive();
    }

    public virtual void UpdateBattleTurn()
    {
        Overlay?.UpdateForBattleTurn();
        // The idle timer is cancelled while a turn is in progress and armed otherwise.
        DowntimeAction(cancel: BattleController.CurrentTurn.inProgress);
    }

    public void ActiveAction(bool state) => _actionActive = state;

    public virtual void DowntimeAction(bool cancel) => _downtime.Set(cancel || _isDying);

    public virtual void GettingHit()
    {
        // A new hit replaces the running reaction, so two never overlap.
        StopGettingHit();
        _gettingHitTask = CoroutineTaskManager.Task.Create(GettingHitAction()).Subscribe(() =>
        {
            _gettingHitTask = null;
            OnHitReactionEnded();
        });
        // Started only after the field is set: a reaction that ended at once would otherwise clear
        // the field first and then be stored, leaving the character busy.
        _gettingHitTask.Start();
    }

    public abstract void Refuse();

    public abstract void Death();

    public virtual void Exit(bool force)
    {
    }

    public virtual void Dispose()
    {
        StopGettingHit();
        _downtime.Cancel();
    }

    protected abstract IEnumerator<Wait?> GettingHitAction();

    /// <summary>Plays one idle animation; returns false without an animator.</summary>
    protected abstract bool Action();

    /// <summary>Not called for a reaction that another hit or the death cuts short.</summary>
    protected virtual void OnHitReactionEnded()
    {
    }

    protected void PlayEffect(string eventName) => modules.Get<IEffectModule>()?.Play(eventName);

    /// <summary>Takes the character out of the turn order, plays its death and fades it out. Does nothing the second time.</summary>
    protected void Die(IEnumerator<Wait?> animation, float animationSeconds, Action onGone)
    {
        if (_isDying)
        {
            return;
        }

        _isDying = true;
        // Keeps the character busy until the fade has ended, so waiters hold on for the death, up
        // to their timeout.
        ActiveAction(true);
        StopGettingHit();
        _downtime.Cancel();
        Overlay?.DeathMode();
        // Has to come before the next line, which takes the selection module out of the container.
        modules.Get<ISelectionModule>()?.CanBeSelected(false);
        modules.Register<ISelectionModule>(null);
        modules.Get<IEffectModule>()?.StopLoopEffect();
        BattleController.Initiative.Remove(Id);

        // The cancel also stops the timers that would have ended the running effects.
        TASK_MANAGER.Cancel();
        modules.Get<IEffectModule>()?.ResetActive();

        // The figure fades at the end of the clip, so that its fall can be seen.
        var fadeSeconds = Math.Min(animationSeconds, MaxFadeSeconds);
        // Queued after the Cancel above, which would otherwise drop the death's own tasks too.
        TASK_MANAGER.AddTask(animation);
        // Waits out the part of the clip before the fade. A 2 s clip waits 1.5 s and fades for 0.5
        // s; a 0.3 s clip waits 0 s and fades for all of its 0.3 s.
        TASK_MANAGER.AddTask(Wait.Seconds(animationSeconds - fadeSeconds));
        TASK_MANAGER.AddTask(TweenUtils.Float(1, 0, fadeSeconds, alpha => _view.SetAlpha(alpha, withShadow: true)), () =>
        {
            ActiveAction(false);
            Overlay?.ChangeVisible(false);
            onGone();
        });
    }

    private void StopGettingHit()
    {
        _gettingHitTask?.Stop();
        _gettingHitTask = null;
    }
}
