/*
 * Plays a team unit's battle ability and keeps its familiar in step with it. UseAbility readies
 * the familiar, sets up the melee state through the base class, hands the resulting parameters to
 * the familiar and then plays the ability with or without a clip. With a clip, the animator
 * reports events to the handlers here, which move the unit or forward effects; without one, only
 * the timed result frames run. The familiar is looked up anew at each use, so late callbacks do
 * nothing once it is gone.
 */
using Client.Battle;
using Client.Scenes;
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Personages;

/// <summary>Plays a team unit's abilities, together with its familiar.</summary>
public class UnitAbilityModule(IAblilityBattleData[] abilities, CoroutineTaskManager taskManager, ModuleContainer container)
    : AbilityModule(abilities, taskManager, container)
{
    private const int TowardsMobs = 1;

    private IUnitAnimator Animator => modules.Require<IUnitAnimator>();

    // Null once the unit has died, which it may do in the middle of its own ability.
    private IFamiliarModule? Familiar => modules.Get<IFamiliarModule>();

    public override IEnumerator<Wait?> UseAbility(
        IAblilityBattleData ability, AbstractPersonage? target, List<FrameAbility>? externalEvents, Action? forceTurnOver, params object[] additionalParams)
    {
        var mainTarget = GetMainTarget(target);
        var id = ability.AnimationId ?? "";
        Familiar?.PrepareBeforeUnitUseAbility();
        Familiar?.Show(ability.Ability.HasFamiliar);
        if (Animator.AbilityAnimationExist(id))
        {
            // Comes before PrepareForUseAbility, which needs the melee parameters made here; they
            // are null for a ranged ability.
            StartAbility(out var melee, target, Animator.GetAbilityDuration(id), -TowardsMobs, additionalParams);
            Familiar?.PrepareForUseAbility(mainTarget, id, melee);
            yield return Wait.For(AbilityWithAnimation(mainTarget, ability, externalEvents, forceTurnOver));
        }
        else
        {
            // This path wires no clip events, so a melee ability gets its parameters but the unit
            // makes no run-in, and the camera does not zoom.
            StartAbility(out var melee, additionalParams);
            Familiar?.PrepareForUseAbility(mainTarget, id, melee);
            yield return Wait.For(AbilityWithoutAnimation(mainTarget, ability, externalEvents));
        }
    }

    protected virtual IEnumerator<Wait?> AbilityWithAnimation(
        int mainTarget, IAblilityBattleData ability, List<FrameAbility>? externalEvents, Action? forceTurnOver)
    {
        var id = ability.AnimationId!;
        LogUtility.Trace($"UseAbility with Animation [{mainTarget}/{id}]", LogSystemType.Unit_AbilityModule);
        // Runs only for frames after the clip's end, once each has executed. Frames within the
        // clip reach the familiar and the turn-over through the callbacks given to the animator.
        return PlayAnimated(Animator.GetAbilityDuration(id), externalEvents, Animate, frame =>
        {
            StartFamiliar(frame, id);
            if (frame.Turnover)
            {
                forceTurnOver?.Invoke();
            }
        });

        IEnumerator<Wait?> Animate(List<FrameAbility> frames) => Animator.Ability(
            mainTarget,
            id,
            eventName => AbilityEventHandler(id, eventName),
            currentAbilityIsMelee ? MoveFromMobEventHandler : null,
            animationId => Familiar?.UseAbility(animationId),
            (orvanId, shellDuration, targets) => RangeAttackEvent(id, orvanId, shellDuration, targets),
            forceTurnOver,
            frames);
    }

    protected virtual IEnumerator<Wait?> AbilityWithoutAnimation(int mainTarget, IAblilityBattleData ability, List<FrameAbility>? externalEvents)
    {
        LogUtility.Trace($"UseAbility without Animation [{mainTarget}/{ability.AnimationId}]", LogSystemType.Unit_AbilityModule);
        // Each wait is the gap to the previous frame: frames at 0.5 and 0.8 wait 0.5 s, then 0.3
        // s. A frame at 0, or one sharing its predecessor's time, waits for the end of a game
        // frame instead.
        yield return Wait.For(PlayFrames(externalEvents, 0, frame => StartFamiliar(frame, ability.AnimationId ?? "")));
        yield return Wait.EndOfFrame;
    }

    protected virtual void AbilityEventHandler(string id, string eventName)
    {
        if (AbstractPersonage.IsStartMove(eventName))
        {
            StartMove(id, Animator.GetAbilityMoveTime(id), TowardsMobs);
        }
        else
        {
            PlayEffect(eventName);
        }
    }

    /// <summary>
    /// Without a "StartMove" here, the base class starts the way back itself after a timeout.
    /// </summary>
    protected void MoveFromMobEventHandler(string eventName)
    {
        if (AbstractPersonage.IsStartMove(eventName))
        {
            StartWayBack(Animator.GetMoveFromMobTime());
        }
        else
        {
            PlayEffect(eventName);
        }
    }

    /// <summary>
    /// The frame has already executed and may have killed the unit, hence the null check on the
    /// familiar.
    /// </summary>
    private void StartFamiliar(FrameAbility frame, string id)
    {
        if (frame.FamiliarAnimStart)
        {
            Familiar?.UseAbility(id);
        }
    }
}
