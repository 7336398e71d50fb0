/*
 * Animates a team unit in and out of battle. Motion and Battle set lasting flags, the action
 * methods fire short idle clips, and Ability, GettingHit and Death return coroutines that the
 * caller must run. Abilities are looked up by id in an attack table, and the duration getters read
 * the same event definitions, so a caller can plan its timing before it starts the clip.
 */
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Personages;

public sealed partial class AnimationController
{
    /// <inheritdoc cref="IUnitAnimator"/>
    public class UnitAnimator : BaseAnimator, IUnitAnimator
    {
        private readonly UnitData _data;
        private readonly AttackTable _attacks;

        public UnitAnimator(UnitData data)
            : base(data.OrvanAnimator)
        {
            _data = data;
            _attacks = new AttackTable(data.Abilitys, CharacterName);
            // Explorer and battle idles share one set with the hit reaction, so a name used in
            // both lists is held once.
            Interruptible.UnionWith(data.ExlorerActions.Concat(data.BattleActions).Append(data.GettingHit).Select(trigger => trigger.Name));
        }

        public virtual void Motion(bool state, Action<string>? eventCallback) => SetMotion(_data.Motion.Name, state, _data.MotionEvents, eventCallback);

        public virtual void Battle(bool state)
        {
            // The timeline is cancelled on each call, even when the state is unchanged or there is
            // no animator.
            CancelTimeline();
            animator?.SetBool(_data.Battle.Name, state);
        }

        public virtual void ExplorerAction() => SetRandomTrigger(_data.ExlorerActions);

        public virtual void BattleAction() => SetRandomTrigger(_data.BattleActions);

        /// <summary>
        /// Here the id is the name of the animator's trigger itself; it isn't looked up in the
        /// attack table, and nothing happens without an animator.
        /// </summary>
        public virtual void Action(string id) => animator?.SetTrigger(id);

        public virtual bool AbilityAnimationExist(string? id) => _attacks.HasTrigger(id);

        public virtual IEnumerator<Wait?> Ability(
            int mainTarget, string id, Action<string>? eventCallback, Action<string>? meleeEventCallback, Action<string>? familiarEventCallback,
            RangeEventCallback? rangeEventCallback, Action? forceTurnOver, List<FrameAbility>? externalEvents)
        {
            // The clip and the trigger are checked apart, since an entry can have one without the
            // other: a named trigger whose Clip is still -1 gives only the first report.
            if (!_attacks.HasClip(id))
            {
                ReportError($"[Personage Animator]: [{CharacterName}] has no animation clip for ability [{id}] ");
            }

            if (!_attacks.HasTrigger(id))
            {
                ReportError($"[Personage Animator]: no trigger set for [{CharacterName}] for ability [{id}]");
            }

            var clipEvents = GetClientEventsData((_attacks.GetEvents(id), eventCallback), (_data.MoveFromMobEvents, meleeEventCallback));
            // The familiar's callback gets the ability id, not an event name as the other
            // callbacks do, so the familiar can start its own clip for the same ability. It hangs
            // on the result frames in externalEvents, not on the unit's clip events.
            var frameEvents = GetFrameEvents(externalEvents, mainTarget, rangeEventCallback, frame =>
            {
                if (frame.FamiliarAnimStart)
                {
                    familiarEventCallback?.Invoke(id);
                }
            });
            return DoTriggerAnimation(_attacks.GetTrigger(id), clipEvents, frameEvents, forceTurnOver);
        }

        public virtual IEnumerator<Wait?> GettingHit(Action<string>? eventCallback)
        {
            if (_data.GettingHit.Name == "")
            {
                ReportError($"[Personage Animator]:damage trigger not set [{CharacterName}]");
            }

            return DoTriggerAnimation(_data.GettingHit.Name, GetClientEventsData((_data.GettingHitEvents, eventCallback)), null, null);
        }

        public virtual IEnumerator<Wait?> Death(Action<string>? eventCallback)
        {
            if (_data.Death.Name == "")
            {
                ReportError($"[Unit Animator]: death trigger not set [{CharacterName}]");
            }

            return Die(_data.Death.Name, GetClientEventsData((_data.DeathEvents, eventCallback)));
        }

        /// <summary>
        /// Depends on the ability, whereas the way back, in GetMoveFromMobTime, has one event list
        /// for all abilities and so needs no id.
        /// </summary>
        public virtual float GetAbilityMoveTime(string id) => GetMoveTime(_attacks.GetEvents(id));

        public virtual float GetAbilityDuration(string id) => GetStateDuration(_attacks.GetEvents(id));

        public virtual float GetDeathDuration() => GetStateDuration(_data.DeathEvents);

        public virtual float GetMoveFromMobTime() => GetMoveTime(_data.MoveFromMobEvents);
    }
}
