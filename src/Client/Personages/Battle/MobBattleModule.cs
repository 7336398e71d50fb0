using Client.Scenes;
using CoreGameplay;
using Engine.Loop;

namespace Client.Personages;

/// <summary>The battle module of a mob, which is destroyed after its death and can flee.</summary>
public class MobBattleModule : BattleModule
{
    // Long enough for the sounds and effects of its death to end.
    private const float RemainsSeconds = 5;

    private bool _isFleeing;

    public MobBattleModule(Func<int> getInitiative, CoroutineTaskManager taskManager, ModuleContainer container)
        : base(taskManager, container) =>
        BattleController.Initiative.Add(Id, isUnit: false, getInitiative);

    protected override bool IsIdle => !_isFleeing && base.IsIdle;

    private IMobAnimator Animator => modules.Require<IMobAnimator>();

    public override void Refuse() => Animator.Refuse();

    public override void Death()
    {
        LogUtility.Trace($"death [{Id}, {Instance.Name}]", LogSystemType.Mob_BattleModule);
        Die(Animator.Death(PlayEffect), Animator.GetDeathDuration(), () =>
        {
            Instance.Destroy(RemainsSeconds);
            LeaveField();
        });
    }

    public override void Exit(bool force)
    {
        LogUtility.Trace($"remove/exit [{Id}, {Instance.Name}]", LogSystemType.Mob_BattleModule);
        modules.Get<ISelectionModule>()?.CanBeSelected(false);
        BattleController.Initiative.Remove(Id);
        if (modules.Require<IParametersModule>().IsLeave)
        {
            // It may flee in its own attack, from which it first comes back.
            _isFleeing = true;
            TASK_MANAGER.AddTask(
                Wait.Until(() => modules.Get<IAbilityModule>()?.IsPlaying != true), () => modules.Get<IMotionModule>()?.MoveFromPosition(ClearUp));
        }
        else
        {
            ClearUp();
        }

        void ClearUp()
        {
            Instance.SetActive(false);
            LeaveField();
        }
    }

    public override void Dispose()
    {
        base.Dispose();

        // Its queue runs on the scene driver and would outlive the figure.
        TASK_MANAGER.Cancel();
    }

    protected override IEnumerator<Wait?> GettingHitAction() => Animator.GettingHit(PlayEffect);

    protected override bool Action()
    {
        var animator = modules.Get<IMobAnimator>();
        animator?.Action();
        return animator != null;
    }

    private void LeaveField()
    {
        IIC.Get<IAudioEngine>().ClearAudioBase(Instance);
        IIC.Get<IEnemyControl>().Remove(Id);
        modules.Dispose();
    }
}
