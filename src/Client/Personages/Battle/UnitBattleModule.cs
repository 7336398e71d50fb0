/*
 * Enters a team unit into the turn order on construction, turns it to the right and puts it in its
 * battle stance, then answers turns, hits, death and leaving the battle. Turn updates drive the
 * outline, while death passes its cleanup to the base class's Die as a callback. The animator,
 * view, motion and familiar are all reached through the shared module container.
 */
using Client.Scenes;
using CoreGameplay;
using Engine.Loop;
using static Client.Scenes.InputController;

namespace Client.Personages;

/// <summary>The battle module of a team unit, which is outlined on its turn and goes to the reserve when it dies.</summary>
public class UnitBattleModule : BattleModule
{
    private readonly DirectionType _storeOrientation;

    public UnitBattleModule(Func<int> getInitiative, CoroutineTaskManager taskManager, ModuleContainer container)
        : base(taskManager, container)
    {
        BattleController.Initiative.Add(Id, isUnit: true, getInitiative);
        // Kept so that an unforced exit can turn the unit back from the right-facing battle pose
        // set just below.
        _storeOrientation = IIC.Get<IUnitsControl>().Orientation;
        modules.Require<IMotionModule>().TurnAround(DirectionType.Right);
        Animator.Battle(true);
    }

    private IUnitAnimator Animator => modules.Require<IUnitAnimator>();

    public override void UpdateBattleTurn()
    {
        base.UpdateBattleTurn();
        var (inProgress, isUnit) = BattleController.CurrentTurn;
        // With (inProgress, isUnit) at (false, false) the outline is left as it was. (true,
        // either) clears it, and (false, true) lights it only when this unit's id is the current
        // one.
        if (inProgress || isUnit)
        {
            modules.Require<IViewModule>().Outline(!inProgress && BattleController.Initiative.Current.id == Id);
        }
    }

    public override void Refuse() => Animator.Refuse();

    public override void Death()
    {
        LogUtility.Trace($"death [{Id}, {Instance.Name}]", LogSystemType.Unit_BattleModule);
        modules.Get<IFamiliarModule>()?.Enable(false);
        Die(Animator.Death(PlayEffect), Animator.GetDeathDuration(), () =>
        {
            modules.Register<IHealthModule>(null);
            IIC.Get<IUnitsControl>().Remove(Id, force: false, isAssist: false);
        });
    }

    public override void Exit(bool force)
    {
        modules.Get<ISelectionModule>()?.CanBeSelected(false);
        modules.Get<IViewModule>()?.Outline(false);
        // Only a forced exit gives up the initiative entry and the battle stance; otherwise the
        // familiar is hidden and the unit turned back.
        if (force)
        {
            modules.Get<IFamiliarModule>()?.Enable(false);
            Overlay?.ChangeMode(false);
            BattleController.Initiative.Remove(Id);

            // Its sounds go with it, so the clip that it may be playing must not ask for them.
            modules.Get<IUnitAnimator>()?.Battle(false);
        }
        else
        {
            modules.Get<IFamiliarModule>()?.Show(false);
            modules.Get<IMotionModule>()?.TurnAround(_storeOrientation);
        }
    }

    protected override IEnumerator<Wait?> GettingHitAction() => Animator.GettingHit(PlayEffect);

    protected override bool Action()
    {
        // A missing animator yields false, which tells the caller that no action was started.
        var animator = modules.Get<IUnitAnimator>();
        animator?.BattleAction();
        return animator != null;
    }
}
