/*
 * Animates a mob from the triggers and clip events in its data. Abilities are found by id in an
 * attack table, while the hit reaction, death and repositioning each have one fixed trigger. The
 * methods that return a coroutine check the data and build the event list at the call, then leave
 * the playing to the base animator. ChangeState and Action are linked through a flag that holds
 * back idle clips while the mob is in a special state.
 */
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Personages;

public sealed partial class AnimationController
{
    /// <inheritdoc cref="IMobAnimator"/>
    public class MobAnimator : BaseAnimator, IMobAnimator
    {
        private readonly MobData _data;
        private readonly AttackTable _attacks;
        /// <summary>
        /// True until ChangeState gets a value other than 0, so a new mob may play its idle actions
        /// at once.
        /// </summary>
        private bool _isAtEase = true;

        public MobAnimator(MobData data)
            : base(data.OrvanAnimator)
        {
            _data = data;
            _attacks = new AttackTable(data.Abilitys, CharacterName);
            // The hit reaction counts as interruptible along with the idle actions; the death,
            // move and ability triggers are not added here.
            Interruptible.UnionWith(data.Actions.Append(data.GettingHit).Select(trigger => trigger.Name));
        }

        public virtual IEnumerator<Wait?> Ability(
            int mainTarget, string id, Action<string>? eventCallback, Action<string>? meleeEventCallback, RangeEventCallback? rangeEventCallback,
            Action? forceTurnOver, List<FrameAbility>? externalEvents)
        {
            // An id missing from the table fails this check and the next one, giving two reports.
            // No return follows them, so the lookups below then yield an empty trigger name and
            // null events.
            if (!_attacks.HasClip(id))
            {
                ReportError($"[Mob Animator]: [{AnimatorName}] has no animation clip for trigger [{id}]");
            }

            if (!_attacks.HasTrigger(id))
            {
                ReportError($"[Mob Animator]: no trigger set for [{AnimatorName}] for ability [{id}]");
            }

            // Each event list is paired with its own callback: the ability's events go to
            // eventCallback, those of the way back from the unit to meleeEventCallback.
            var clipEvents = GetClientEventsData((_attacks.GetEvents(id), eventCallback), (_data.MoveFromUnitEvents, meleeEventCallback));
            return DoTriggerAnimation(_attacks.GetTrigger(id), clipEvents, GetFrameEvents(externalEvents, mainTarget, rangeEventCallback), forceTurnOver);
        }

        public virtual IEnumerator<Wait?> GettingHit(Action<string>? eventCallback)
        {
            if (_data.GettingHit.Name == "")
            {
                ReportError($"[Mob Animator]: damage trigger not set [{AnimatorName}]");
            }

            return DoTriggerAnimation(_data.GettingHit.Name, GetClientEventsData((_data.GettingHitEvents, eventCallback)), null, null);
        }

        public virtual IEnumerator<Wait?> Death(Action<string>? eventCallback)
        {
            if (_data.Death.Name == "")
            {
                ReportError($"[Mob Animator]: death trigger not set [{AnimatorName}]");
            }

            return Die(_data.Death.Name, GetClientEventsData((_data.DeathEvents, eventCallback)));
        }

        public virtual IEnumerator<Wait?> MoveToPosition(Action<string>? eventCallback)
        {
            if (_data.MoveToPosition.Name == "")
            {
                ReportError($"[Mob Animator]: not set trigger to move to position [{AnimatorName}]");
            }

            return DoTriggerAnimation(_data.MoveToPosition.Name, GetClientEventsData((_data.MoveToPositionEvents, eventCallback)), null, null);
        }

        /// <summary>
        /// Tells only whether a trigger is named: null or an unknown id gives false, and a missing
        /// clip doesn't matter.
        /// </summary>
        public virtual bool AbilityAnimationExist(string? id) => _attacks.HasTrigger(id);

        public virtual void Action()
        {
            // These clips start from the default pose: a crab that is shut would open for a moment.
            if (_isAtEase)
            {
                SetRandomTrigger(_data.Actions);
            }
        }

        public virtual void ChangeState(float id)
        {
            // Set before the name check, so idle actions are held back or released even for a mob
            // without a state parameter. Only exactly 0 is at ease: 1 or 0.5 stops them, a later 0
            // allows them again.
            _isAtEase = id == 0;
            if (_data.StateChange.Name == "")
            {
                ReportError($"[Mob Animator]: the parameter for changing the state of [{AnimatorName}] is not set");
                return;
            }

            animator?.SetFloat(_data.StateChange.Name, id);
        }

        public virtual float GetMoveToUnitTime(string id) => GetMoveTime(_attacks.GetEvents(id));

        public virtual float GetMoveFromUnitTime() => GetMoveTime(_data.MoveFromUnitEvents);

        public virtual float GetMoveToPositionTime() => GetMoveTime(_data.MoveToPositionEvents);

        public virtual float GetAbilityDuration(string id) => GetStateDuration(_attacks.GetEvents(id));

        public virtual float GetDeathDuration() => GetStateDuration(_data.DeathEvents);
    }
}
