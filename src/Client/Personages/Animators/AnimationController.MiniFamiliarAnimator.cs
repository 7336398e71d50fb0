/*
 * Drives a familiar's small form: a motion flag that is switched on and off, and a randomly picked
 * action. Both rest on the base animator, and a missing animator is reported once, at
 * construction.
 */
using Engine.Loop;

namespace Client.Personages;

public sealed partial class AnimationController
{
    /// <inheritdoc cref="IMiniFamiliarAnimator"/>
    public class MiniFamiliarAnimator : BaseAnimator, IMiniFamiliarAnimator
    {
        private readonly MiniFamiliarData _data;

        public MiniFamiliarAnimator(MiniFamiliarData data)
            : base(data.OrvanAnimator)
        {
            _data = data;
            // UnionWith skips names already in the set, so two actions may share a trigger.
            Interruptible.UnionWith(data.Actions.Select(action => action.Action.Name));
            if (animator == null)
            {
                ReportError("[Familiar Animator]: no animator set for unknown familiar");
            }
        }

        public virtual void Motion(bool state, Action<string>? eventCallback)
        {
            if (animator != null && _data.Motion.Name == "")
            {
                ReportError($"[Familiar Animator]: no trigger set for movement [{CharacterName}]");
                return;
            }

            SetMotion(_data.Motion.Name, state, _data.MotionEvents, eventCallback);
        }

        public virtual IEnumerator<Wait?> Action(Action<string>? eventCallback)
        {
            // The empty list has to be ruled out here, because Next(0) gives 0 and that index
            // would then be out of range.
            if (animator == null || _data.Actions.Count == 0)
            {
                yield break;
            }

            var action = _data.Actions[Random.Shared.Next(_data.Actions.Count)];
            CancelTimeline();
            yield return Wait.For(DoTriggerAnimationWithoutWaitEnd(action.Action.Name, GetClientEventsData((action.ActionEvents, eventCallback)), null));
        }
    }
}
