using Client.Framework.App;
using Client.Scenes;
using Engine.Animation;
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Personages;

public sealed partial class AnimationController
{
    /// <summary>
    /// Sets a trigger, waits for the state with the same tag, and replays the clip's events together with an ability's result frames.
    /// One timeline plays at a time: registering another drops the pending clip events, but never a result frame.
    /// </summary>
    public abstract class BaseAnimator : IDisposable
    {
        // Longer than any clip that a trigger may have to wait for.
        private const float StateTimeoutSeconds = 4;

        private const string RefuseTrigger = "refuse";

        protected readonly Animator? animator;
        protected readonly CoroutineTaskManager EVENTS_MANAGER = new();

        private readonly IReadOnlyList<Clip> _clips;
        private readonly PuppetRenderer? _puppet;

        // Counts registrations, so that a playback notices when its timeline has been replaced.
        private int _timelineNumber;
        private string? _deathTrigger;
        private bool _isDisposed;

        protected BaseAnimator(Animator? animator)
        {
            this.animator = animator;
            _clips = animator?.Clips ?? [];
            _puppet = animator?.Object.GetInChildren<PuppetRenderer>(includeInactive: true);
        }

        /// <summary>Triggers of states that any other trigger interrupts immediately: idle actions and hit reactions.</summary>
        protected HashSet<string> Interruptible { get; } = [RefuseTrigger];

        protected string CharacterName => animator?.Object.Parent?.Name ?? "";

        protected string AnimatorName => animator?.Object.Name ?? "";

        public virtual void Dispose()
        {
            _isDisposed = true;
            CancelTimeline();
        }

        public virtual void Refuse()
        {
            if (animator != null)
            {
                InterruptIdling();
                animator.SetTrigger(RefuseTrigger);
            }
        }

        /// <summary>Replaces the timeline. Returns a checker if an external event forces the turn over.</summary>
        public virtual ExitChecker? RegisterEvents(List<TimedEvent>? clientEvents, List<TimedEvent>? externalEvents)
        {
            var checker = externalEvents?.Exists(timed => timed.ForceTurnOver) == true ? new ExitChecker() : null;
            StartTimeline([.. clientEvents ?? [], .. externalEvents ?? []], checker, isLooping: false);
            return checker;
        }

        public virtual void RegisterLoopEvents(List<TimedEvent> clientEvents) => StartTimeline(clientEvents, null, isLooping: true);

        /// <summary>Returns the seconds between the clip's "StartMove" and "StopMove" events.</summary>
        public virtual float GetMoveTime(AnimationEventDefinition? events)
        {
            return events == null ? 0 : Math.Max(0, TimeOf(AnimationEventType.StopMove) - TimeOf(AnimationEventType.StartMove));

            float TimeOf(AnimationEventType type) =>
                GetClipTime(events.Clip, events.Events.FindLast(moment => moment.Name == PersonageData.EventTypes[(int)type])?.Frame ?? 0);
        }

        public virtual float GetClipTime(int clipId, int frame) => FindClip(clipId) == null ? 0 : (float)frame / Clip.FrameRate;

        public virtual float GetStateDuration(AnimationEventDefinition? eventDefinition) => FindClip(eventDefinition?.Clip)?.Seconds ?? 0;

        /// <summary>
        /// Ends when the trigger's state is left. By then every external event has fired: if the state is never entered or the
        /// timeline is replaced, the remaining ones fire at once.
        /// </summary>
        public virtual IEnumerator<Wait?> DoTriggerAnimation(
            string triggerName, List<TimedEvent>? clientEvents, List<TimedEvent>? externalEvents, Action? forceTurnOver)
        {
            var pending = new Queue<TimedEvent>((externalEvents ?? []).OrderBy(timed => timed.Time));
            var turnsOver = pending.Any(timed => timed.ForceTurnOver);
            yield return Wait.For(EnterState(triggerName));

            if (IsIn(triggerName))
            {
                var checker = RegisterEvents(clientEvents, [.. pending.Select(timed => timed with { Action = FireNext })]);
                var timeline = _timelineNumber;
                while (IsIn(triggerName) && (timeline == _timelineNumber || pending.Count == 0))
                {
                    if (turnsOver && checker!.MustBeExit)
                    {
                        turnsOver = false;
                        forceTurnOver?.Invoke();
                    }

                    yield return null;
                }
            }

            while (pending.Count > 0)
            {
                FireNext();
            }

            if (turnsOver)
            {
                forceTurnOver?.Invoke();
            }

            void FireNext()
            {
                if (pending.TryDequeue(out var next) && next.Action != null)
                {
                    EngineLog.Guard(next.Action);
                }
            }
        }

        /// <summary>Ends when the trigger's state is entered; the events keep firing.</summary>
        public virtual IEnumerator<Wait?> DoTriggerAnimationWithoutWaitEnd(string triggerName, List<TimedEvent>? clientEvents, List<TimedEvent>? externalEvents)
        {
            yield return Wait.For(EnterState(triggerName));
            if (IsIn(triggerName))
            {
                RegisterEvents(clientEvents, externalEvents);
            }
        }

        /// <summary>Turns clip events into timed events; each source's clip starts where the previous one's ends.</summary>
        public virtual List<TimedEvent> GetClientEventsData(params ReadOnlySpan<(AnimationEventDefinition? Definition, Action<string>? Callback)> sources)
        {
            List<TimedEvent> events = [];
            var offset = 0f;
            foreach (var (definition, callback) in sources)
            {
                if (callback == null || FindClip(definition?.Clip) is not { } clip)
                {
                    continue;
                }

                foreach (var moment in definition!.Events)
                {
                    events.Add(new(GetClipTime(definition.Clip, moment.Frame) + offset, () => callback(moment.Name)));
                }

                if (clip.IsLooping)
                {
                    events.Add(new(clip.Seconds, null));
                }

                offset = clip.Seconds;
            }

            return events;
        }

        protected static void ReportError(string message) => ErrorUtility.Error(message, LogSystemType.Default);

        /// <summary>Each result frame executes, then fires its shot, then runs <paramref name="afterFrame"/>.</summary>
        protected static List<TimedEvent> GetFrameEvents(
            List<FrameAbility>? frames, int mainTarget, RangeEventCallback? rangeEventCallback, Action<FrameAbility>? afterFrame = null)
        {
            return [.. (frames ?? []).Select(frame => new TimedEvent(frame.Time, () => Play(frame), frame.Turnover))];

            void Play(FrameAbility frame)
            {
                frame.Execute();
                if (!string.IsNullOrEmpty(frame.OrvanId))
                {
                    rangeEventCallback?.Invoke(frame.OrvanId, frame.ShellDuration ?? 0, [mainTarget, .. frame.AdditionalTarget]);
                }

                afterFrame?.Invoke(frame);
            }
        }

        /// <summary>Switches walking on or off; the walk cycle's events repeat while it is on.</summary>
        protected void SetMotion(string parameter, bool state, AnimationEventDefinition events, Action<string>? eventCallback)
        {
            if (animator == null || animator.GetBool(parameter) == state)
            {
                return;
            }

            if (state)
            {
                InterruptIdling();
                RegisterLoopEvents(GetClientEventsData((events, eventCallback)));
            }
            else
            {
                CancelTimeline();
            }

            animator.SetBool(parameter, state);
        }

        /// <summary>Death interrupts any running state, and no other state is entered after it.</summary>
        protected IEnumerator<Wait?> Die(string trigger, List<TimedEvent> clientEvents)
        {
            _deathTrigger = trigger;
            CancelTimeline();
            animator?.Interrupt();
            yield return Wait.For(DoTriggerAnimationWithoutWaitEnd(trigger, clientEvents, null));
        }

        protected void SetRandomTrigger(IReadOnlyList<MovrelDefinition> triggers)
        {
            if (triggers.Count > 0)
            {
                animator?.SetTrigger(triggers[Random.Shared.Next(triggers.Count)].Name);
            }
        }

        protected void CancelTimeline()
        {
            _timelineNumber++;
            EVENTS_MANAGER.Cancel();
        }

        private Clip? FindClip(int? index) => index >= 0 && index < _clips.Count ? _clips[index.Value] : null;

        // A hidden animator gets no updates, so it would never enter or leave a state.
        private bool CanPlay(string trigger) => trigger != "" && !_isDisposed && animator is { IsLive: true } && (_deathTrigger ?? trigger) == trigger;

        // A trigger that is still set belongs to a state that has not been entered yet, even if an earlier round of it is playing.
        private bool IsIn(string tag) => CanPlay(tag) && animator!.Tag == tag && !animator.IsTriggerSet(tag);

        private void InterruptIdling()
        {
            foreach (var trigger in Interruptible)
            {
                animator!.ResetTrigger(trigger);
            }

            if (Interruptible.Contains(animator!.Tag))
            {
                animator.Interrupt();
            }
        }

        private IEnumerator<Wait?> EnterState(string trigger)
        {
            if (!CanPlay(trigger))
            {
                yield break;
            }

            InterruptIdling();
            animator!.SetTrigger(trigger);
            var time = animator.Object.Loop.Time;
            var deadline = time.Seconds + StateTimeoutSeconds;
            while (CanPlay(trigger) && animator.IsTriggerSet(trigger) && time.Seconds < deadline)
            {
                yield return null;
            }

            animator.ResetTrigger(trigger);
        }

        private void StartTimeline(List<TimedEvent> events, ExitChecker? checker, bool isLooping)
        {
            CancelTimeline();
            if (animator != null && events.Count > 0)
            {
                EVENTS_MANAGER.AddTask(PlayTimeline([.. events.OrderBy(timed => timed.Time)], checker, isLooping));
            }
        }

        // Follows one clock instead of waiting from event to event, so the events keep step with the clip at any frame rate.
        private IEnumerator<Wait?> PlayTimeline(List<TimedEvent> events, ExitChecker? checker, bool isLooping)
        {
            var time = animator!.Object.Loop.Time;
            var timeline = _timelineNumber;
            var elapsed = 0f;
            do
            {
                var hasWaited = false;
                foreach (var timed in events)
                {
                    for (; elapsed < timed.Time - 1e-4f; hasWaited = true)
                    {
                        yield return null;
                        elapsed += time.Delta * (_puppet?.Speed ?? 1);
                    }

                    if (timeline != _timelineNumber)
                    {
                        yield break;
                    }

                    Fire(timed, checker);
                }

                elapsed -= events[^1].Time;
                if (isLooping && !hasWaited)
                {
                    yield return null;
                }
            }
            while (isLooping);
        }

        private static void Fire(TimedEvent timed, ExitChecker? checker)
        {
            if (timed.ForceTurnOver)
            {
                LogUtility.Trace("<Force Turn Over>", LogSystemType.BattleController);
                checker?.Exit();
            }

            if (timed.Action != null)
            {
                EngineLog.Guard(timed.Action);
            }
        }

        /// <summary>Set by the timeline when an event forces the turn over.</summary>
        public sealed class ExitChecker
        {
            public bool MustBeExit { get; private set; }

            public void Exit() => MustBeExit = true;
        }
    }
}
