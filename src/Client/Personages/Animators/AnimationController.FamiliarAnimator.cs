/*
 * Plays a familiar's ability clips and gives its move times. Ability looks the id up in a table
 * built from the familiar's data and hands the trigger and events found there to the base
 * animator, whose coroutine the caller must run. The time getters read the same event definitions.
 */
using Engine.Loop;

namespace Client.Personages;

public sealed partial class AnimationController
{
    /// <inheritdoc cref="IFamiliarAnimator"/>
    public class FamiliarAnimator(FamiliarData data) : BaseAnimator(data.OrvanAnimator), IFamiliarAnimator
    {
        private readonly AttackTable _attacks = new(data.Abilitys, data.Object.Name);

        /// <summary>
        /// Not an iterator method, so the lookups and reports run at the call itself, before the
        /// returned coroutine is advanced.
        /// </summary>
        public virtual IEnumerator<Wait?> Ability(string id, Action<string>? eventCallback, Action<string>? meleeEventCallback)
        {
            if (!_attacks.HasClip(id))
            {
                ReportError($"[Familiar Animator]: у [{AnimatorName}] animation clip for ability [{id}] is not set");
            }

            if (!_attacks.HasTrigger(id))
            {
                ReportError($"[Familiar Animator]: no trigger set for [{AnimatorName}] for ability [{id}]");
            }

            var clipEvents = GetClientEventsData((_attacks.GetEvents(id), eventCallback), (data.MoveFromMobEvents, meleeEventCallback));
            return DoTriggerAnimationWithoutWaitEnd(_attacks.GetTrigger(id), clipEvents, null);
        }

        public virtual float GetAbilityMoveTime(string id) => GetMoveTime(_attacks.GetEvents(id));

        public virtual float GetMoveFromMobTime() => GetMoveTime(data.MoveFromMobEvents);
    }
}
