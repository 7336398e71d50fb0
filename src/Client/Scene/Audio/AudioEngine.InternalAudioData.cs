/*
 * Runs the plays of one registered sound for the engine, which calls Play, Stop and ContinueWhen.
 * Play clears what the previous play left behind, makes a copy of the source if plays may overlap,
 * sets pitch and volume, and then hands PlayClip to the task manager, which picks the clip and
 * starts it. Stop either silences the source at once or detaches it and lets RampVolume fade it
 * first. A paused position travels from Stop to the next PlayClip in _timePosition, and
 * _homeParent remembers where a detached source belongs until Reattach puts it back.
 */
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using static Client.Scenes.CoroutineTaskManager;

namespace Client.Scenes;

public sealed partial class AudioEngine
{
    /// <summary>One registered sound: its source, its clip rotation and its fades.</summary>
    private sealed class InternalAudioData(SceneObject container, AudioDefinition definition, AudioEngineSource engineSource, Component? host)
    {
        /// <summary>
        /// Each sound has its own manager, so cancelling here ends the waits and fades of this
        /// sound alone.
        /// </summary>
        private readonly CoroutineTaskManager _tasks = new(host);
        private readonly AudioSource? _source = engineSource.Object.Get<AudioSource>();
        /// <summary>
        /// Indices still to be played in the current cycle, taken from the front and refilled by
        /// TakeClipIndex when empty.
        /// </summary>
        private readonly List<int> _clipIndices = [];
        private AudioSource? _sourceInstance;
        /// <summary>
        /// It stays -1 until a clip is chosen. PlayClip needs it to resume the same clip, and
        /// NewCycle to avoid a repeat between two shuffles.
        /// </summary>
        private int _lastIndex = -1;
        // Set while the sound is paused, and before a tune goes on.
        private float? _timePosition;
        // Set while a fade-out has detached the source.
        private SceneObject? _homeParent;

        public AudioDefinition Definition => definition;

        public string VirtualThread => engineSource.Channel;

        public bool IsUseAsInstance => engineSource.UseAsInstance;

        /// <summary>
        /// The source that the rest of the class acts on, or null once it is destroyed. For an
        /// instanced sound this is the latest copy, so it is null before the first play, and Stop
        /// does not reach older copies that still sound.
        /// </summary>
        public AudioSource? Source => (IsUseAsInstance ? _sourceInstance : _source) is { IsDestroyed: false } source ? source : null;

        public bool IsPlaying => Source is { IsPlaying: true };

        /// <summary>The clip chosen last, or the first one before any choice.</summary>
        public SoundClip? NextClip => definition.AudioClips.ElementAtOrDefault(Math.Max(_lastIndex, 0));

        private GameTime Time => container.Loop.Time;

        public void Play(Action? complete)
        {
            // Must come before CreateInstance, which overwrites the reference to a looping copy
            // that CancelTasks still has to destroy.
            CancelTasks();
            if (IsUseAsInstance)
            {
                CreateInstance();
            }

            if (Source is not { } source)
            {
                LogError($"[Audio Engine]: no sound source or clip found for [{definition.Id}/{container}]");
                return;
            }

            source.Loop = definition.Loop;
            if (!engineSource.IngonreTimeScale && !engineSource.IsVoice)
            {
                // Read once per play, so a later change of game speed does not alter the pitch of
                // a sound already running.
                source.Pitch = Time.Scale;
            }

            SetVolume(source);
            // PlayClip ends right after starting a looping source, so passing the callback on
            // would report completion while the sound still plays.
            _tasks.AddTask(PlayClip(source), definition.Loop ? null : complete);
        }

        /// <summary>Goes on where the clip last stopped, as soon as the condition holds. Playing or stopping the sound before cancels this.</summary>
        public void ContinueWhen(Func<bool> condition, Action play) => _tasks.AddTask(Wait.Until(condition), () =>
        {
            // A position saved by Pause wins over the one the clip remembers.
            _timePosition ??= NextClip?.StoppedAt;
            play();
        });

        public void Stop(bool ignoreFade, bool keepPosition = false)
        {
            if (Source is not { } source)
            {
                return;
            }

            if (!keepPosition)
            {
                _timePosition = null;
            }
            else if (source.IsPlaying)
            {
                // Taken before the fade, so a resumed sound goes on from where the fade began.
                // Pausing again after it fell silent skips this and keeps the saved position.
                _timePosition = source.Position;
            }

            // Besides fades, this drops a ContinueWhen that is still waiting, so a stopped tune
            // does not start later.
            _tasks.Cancel();
            if (ignoreFade || definition.FadeOutTime <= 0 || !source.IsPlaying)
            {
                Silence(source);
                return;
            }

            // Detached, so that the sound fades out even if its container is hidden or destroyed.
            _homeParent ??= source.Object.Parent;
            // If a second Stop arrives during the fade, the parent is already null, but the first
            // one stays remembered in _homeParent.
            source.Object.SetParent(null);
            _tasks.AddTask(RampVolume(source, 0, definition.FadeOutTime), () => Silence(source), Priority.RunOutQueue);
        }

        private void CancelTasks()
        {
            _tasks.Cancel();
            // A copy that loops is not scheduled for destruction, and nothing could stop it once the next one replaces it.
            if (_sourceInstance is { Loop: true })
            {
                _sourceInstance.Object.Destroy();
            }

            Reattach();
        }

        /// <summary>
        /// Ends a play for good. Volume is left at 0 so that a later fade-in starts from silence.
        /// </summary>
        private void Silence(AudioSource source)
        {
            source.Stop();
            source.Volume = 0;
            if (IsUseAsInstance)
            {
                source.Object.Destroy();
            }

            Reattach();
        }

        private void Reattach()
        {
            // The container went away during the fade, so the detached source has no place to
            // return to and is destroyed instead.
            if (_homeParent is { IsDestroyed: true })
            {
                Source?.Object.Destroy();
            }
            else if (_homeParent != null)
            {
                Source?.Object.SetParent(_homeParent);
            }

            _homeParent = null;
        }

        private void CreateInstance()
        {
            if (_source is not { IsDestroyed: false })
            {
                return;
            }

            var copy = new SceneObject(_source.Object.Name, _source.Object);
            // Without a parent the copy does not go down with the container, which lets the play
            // outlive it.
            copy.SetParent(null);
            _sourceInstance = _source.CopyTo(copy);
        }

        private void SetVolume(AudioSource source)
        {
            if (definition.FadeInTime <= 0)
            {
                source.Volume = engineSource.IsVoice && Time.Scale > 1 ? 0 : definition.Volume;
            }
            else if (definition.Delay > 0)
            {
                // Waits for the same delay that PlayClip gives the source; otherwise the ramp
                // would be used up before anything is audible.
                _tasks.AddTask(Wait.Seconds(definition.Delay), FadeIn, Priority.RunOutQueue);
            }
            else
            {
                FadeIn();
            }

            void FadeIn() => _tasks.AddTask(RampVolume(source, definition.Volume, definition.FadeInTime), Priority.RunOutQueue);
        }

        /// <summary>
        /// The start volume is read when the ramp first runs, not when it is queued, so a fade-in
        /// that follows a broken-off fade-out rises from the level reached.
        /// </summary>
        private IEnumerator<Wait?> RampVolume(AudioSource source, float target, float seconds)
        {
            var start = source.Volume;
            for (var elapsed = 0f; elapsed < seconds;)
            {
                // Capped so that the last step lands exactly on the target. From 0.8 to 0 in 0.5 s
                // with frames of 0.2 s, elapsed goes 0.2, 0.4, 0.5 and the volume 0.48, 0.16, 0.
                elapsed = Math.Min(elapsed + Time.Delta, seconds);
                source.Volume = float.Lerp(start, target, elapsed / seconds);
                yield return null;
            }
        }

        private IEnumerator<Wait?> PlayClip(AudioSource source)
        {
            // A definition without clips leaves the clip that is already set on the source.
            if (definition.AudioClips.Count > 0)
            {
                // A paused sound resumes its own clip instead of moving on in the rotation.
                _lastIndex = _timePosition == null || _lastIndex < 0 ? TakeClipIndex() : _lastIndex;
                source.Clip = definition.AudioClips[_lastIndex];
            }

            source.Stop();
            source.Position = _timePosition ?? 0;
            // Used up here, so the next play starts at the beginning and moves on in the rotation
            // unless the sound is paused again.
            _timePosition = null;
            if (source.Clip == null)
            {
                LogError($"[Audio Engine]: no sound clip found for [{definition.Id}/{container}]");
                yield break;
            }

            source.Play(definition.Delay);
            if (source.Loop)
            {
                yield break;
            }

            if (IsUseAsInstance)
            {
                // Runs on the game loop rather than in _tasks, because the next Play cancels
                // _tasks while this copy may still be sounding and must be destroyed afterwards.
                source.Object.Loop.Start(DestroyWhenSilent(source), source.Object);
            }

            // Keeps the task alive until the sound ends, which is what delays the completion
            // callback.
            yield return Wait.Until(() => !source.IsPlaying);
        }

        // Not a timer: game time runs faster than a sound that ignores the time scale.
        private static IEnumerator<Wait?> DestroyWhenSilent(AudioSource source)
        {
            yield return Wait.Until(() => !source.IsPlaying);
            source.Object.Destroy();
        }

        private int TakeClipIndex()
        {
            if (_clipIndices.Count == 0)
            {
                _clipIndices.AddRange(NewCycle(definition.AudioClips.Count));
            }

            var index = _clipIndices[0];
            _clipIndices.RemoveAt(0);
            return index;
        }

        /// <summary>
        /// Returns the next indices to play. Random gives just one, so each play draws anew and may
        /// repeat a clip; the other modes give every index once. The count must be above 0, which
        /// PlayClip checks.
        /// </summary>
        private int[] NewCycle(int count)
        {
            if (definition.PlayMode == PlayMode.Random)
            {
                // Rounded, so the first and the last clip are half as likely as each inner one.
                return [(int)MathF.Round(Random.Shared.NextSingle() * (count - 1))];
            }

            int[] indices = [.. Enumerable.Range(0, count)];
            if (definition.PlayMode == PlayMode.Sequentially)
            {
                return indices;
            }

            Random.Shared.Shuffle(indices);
            // Moves the first index to the end if it was played last: after clip 2, a shuffle of
            // 2, 0, 1 becomes 0, 1, 2. A single clip simply repeats.
            return indices[0] == _lastIndex ? [.. indices[1..], indices[0]] : indices;
        }
    }
}
