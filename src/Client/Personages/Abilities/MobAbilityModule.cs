/*
 * Plays a mob's battle ability and executes its result frames at their times. With an animation
 * clip, UseAbility prepares the melee state and camera through the base class and lets the
 * animator drive the events; without one it only executes the frames. Clip events come back
 * through two handlers, which start the run-in or the way back, or forward an effect. StartAbility
 * must run before AbilityWithAnimation, because currentAbilityIsMelee decides whether the way-back
 * handler is wired.
 */
using System.Numerics;
using Client.Battle;
using Client.Scenes;
using CoreGameplay;
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Personages;

/// <summary>Plays a mob's abilities. Unlike a unit, a mob runs in with its whole root.</summary>
public class MobAbilityModule(IAblilityBattleData[] abilities, CoroutineTaskManager taskManager, ModuleContainer container)
    : AbilityModule(abilities, taskManager, container)
{
    /// <summary>
    /// Camera direction along one axis; for a ranged heal StartMove flips it, so the focus goes to
    /// 1 instead of -1.
    /// </summary>
    private const int TowardsUnits = -1;

    private IMobAnimator Animator => modules.Require<IMobAnimator>();

    public override IEnumerator<Wait?> UseAbility(
        IAblilityBattleData ability, AbstractPersonage? target, List<FrameAbility>? externalEvents, Action? forceTurnOver, params object[] additionalParams)
    {
        var mainTarget = GetMainTarget(target);
        if (ability.AnimationId is not { Length: > 0 } id || !Animator.AbilityAnimationExist(id))
        {
            yield return Wait.For(AbilityWithoutAnimation(mainTarget, ability, externalEvents));
            yield break;
        }

        StartAbility(out _, target, Animator.GetAbilityDuration(id), -TowardsUnits, additionalParams);
        yield return Wait.For(AbilityWithAnimation(mainTarget, ability, externalEvents, forceTurnOver));
    }

    /// <summary>
    /// Converts the world point into the enemy container's space, not the view's as the base does,
    /// because the mob's whole root moves. The parameters must be a Vector3 and two ints in this
    /// order, or the casts throw.
    /// </summary>
    protected override MeleeParameters CreateMeleeParameters(object[] additionalParams)
    {
        var view = modules.Require<IViewModule>();
        return new MeleeParameters
        {
            SourcePosition = view.ContainerPosition,
            SourceSortingLayer = view.SortingLayer,
            SourceSortingOrder = view.SortingOrder,
            TargetPosition = IIC.Get<IEnemyControl>().Container!.ToLocal((Vector3)additionalParams[0]),
            TargetSortingLayer = (int)additionalParams[1],
            TargetSortingOrder = (int)additionalParams[2],
        };
    }

    protected virtual IEnumerator<Wait?> AbilityWithoutAnimation(int mainTarget, IAblilityBattleData ability, List<FrameAbility>? externalEvents)
    {
        LogUtility.Trace($"UseAbility without Animation [{mainTarget}/{ability.AnimationId}]", LogSystemType.Mob_AbilityModule);
        return PlayFrames(externalEvents, 0, null);
    }

    protected virtual IEnumerator<Wait?> AbilityWithAnimation(
        int mainTarget, IAblilityBattleData ability, List<FrameAbility>? externalEvents, Action? forceTurnOver)
    {
        var id = ability.AnimationId!;
        LogUtility.Trace($"UseAbility with Animation [{mainTarget}/{id}]", LogSystemType.Mob_AbilityModule);
        // The callback sees only frames later than the clip. With a clip of 1.2 s, frames at 0.5
        // and 1.2 go to the animator, which receives forceTurnOver itself; one at 1.5 runs 0.3 s
        // after the animation ends.
        return PlayAnimated(Animator.GetAbilityDuration(id), externalEvents, Animate, frame =>
        {
            if (frame.Turnover)
            {
                forceTurnOver?.Invoke();
            }
        });

        IEnumerator<Wait?> Animate(List<FrameAbility> frames) => Animator.Ability(
            mainTarget,
            id,
            eventName => AbilityEventHandler(id, eventName),
            currentAbilityIsMelee ? MoveFromUnitEventHandler : null,
            (orvanId, shellDuration, targets) => RangeAttackEvent(id, orvanId, shellDuration, targets),
            forceTurnOver,
            frames);
    }

    protected virtual void AbilityEventHandler(string id, string eventName)
    {
        if (AbstractPersonage.IsStartMove(eventName))
        {
            StartMove(id, Animator.GetMoveToUnitTime(id), TowardsUnits);
        }
        else
        {
            PlayEffect(eventName);
        }
    }

    /// <summary>
    /// Wired only for melee abilities. StartWayBack keeps IsPlaying true until the mob has arrived
    /// home.
    /// </summary>
    protected virtual void MoveFromUnitEventHandler(string eventName)
    {
        if (AbstractPersonage.IsStartMove(eventName))
        {
            StartWayBack(Animator.GetMoveFromUnitTime());
        }
        else
        {
            PlayEffect(eventName);
        }
    }
}
