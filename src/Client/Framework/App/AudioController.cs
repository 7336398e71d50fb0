/*
 * Gives the game one entry point for music and sound effects, together with the systems and
 * speakers that do the playing. Init attaches both systems to the controller's scene object and
 * hands them the clip storage, so it has to run before Play and the stop methods. Play picks a
 * system by element type; that system picks a speaker, subscribes to the clip and starts it on
 * arrival, and the speaker comes back as the handle that stops the sound. Music has one speaker
 * per priority, while effects share a limited pool.
 */
using Base;
using Core.Contracts.Audio;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;

namespace Core.Contracts.Audio
{
    /// <summary>Where an audio controller gets its clips from.</summary>
    public interface IResourceAudio
    {
        IObservable<SoundClip> GetAsync(string path);
    }
}

namespace Core.Audio
{
    /// <summary>Lets parts of a scene find the controller that is in use.</summary>
    public sealed class AudioControllerHolder
    {
        public AudioController? Controller { get; private set; }

        public void SetAudioController(AudioController controller) => Controller = controller;
    }

    /// <summary>Plays music that fades from piece to piece, and sounds on as many speakers as they need.</summary>
    public sealed class AudioController : Component, IDisposable
    {
        private readonly AudioControllerHolder _audioControllerHolder = new();
        /// <summary>
        /// Holds the types passed to Mute with false. Init empties it, so a type that was never
        /// unmuted is missing even though its volume was not touched.
        /// </summary>
        private readonly HashSet<AudioElementType> _playingElements = [];
        private MusicSystem _musicSystem = null!;
        private SoundEffecstSystem _effectSystem = null!;
        /// <summary>
        /// The last Music element, kept with its handle. Elements compare by reference, so only the
        /// same instance counts as the same piece.
        /// </summary>
        private AudioElement? _cachedMusic;
        private IDisposable? _cachedMusicDisposable;

        /// <summary>
        /// Can be called again: systems already on the object are kept and only get the new
        /// storage.
        /// </summary>
        public void Init(IResourceAudio storage)
        {
            _playingElements.Clear();
            _musicSystem = Object.Get<MusicSystem>() ?? Object.Add<MusicSystem>();
            _effectSystem = Object.Get<SoundEffecstSystem>() ?? Object.Add<SoundEffecstSystem>();
            _musicSystem.Init(storage);
            _effectSystem.Init(storage);
            _audioControllerHolder.SetAudioController(this);
        }

        /// <summary>
        /// Ambient elements go to the music system, where they share the speaker of their priority
        /// with music.
        /// </summary>
        public AudioSystemBase GetAudioSystemBytype(AudioElementType type) => type == AudioElementType.Sound ? _effectSystem : _musicSystem;

        /// <summary>Disposing the answer silences the element. Null when there is no speaker for it.</summary>
        public IDisposable? Play(AudioElement element, bool loop)
        {
            // Asking again for the current music returns its handle and does not restart it from
            // the beginning.
            if (element == _cachedMusic)
            {
                return _cachedMusicDisposable;
            }

            var played = GetAudioSystemBytype(element.Type).Play(element, loop);
            if (element.Type == AudioElementType.Music)
            {
                (_cachedMusic, _cachedMusicDisposable) = (element, played);
            }

            return played;
        }

        public void StopMusic(AudioPriority priority, Action onDone) => _musicSystem.StopMusicWithFade(priority, onDone);

        public void StopAllSoundEffect() => _effectSystem.ReleaseAllSpeakersForced();

        /// <summary>Music and ambience have one volume: whoever mutes one mutes both.</summary>
        public void Mute(AudioElementType type, bool mute)
        {
            Object.Loop.Sound.SetFloat(type == AudioElementType.Sound ? "SFXVolume" : "MusicVolume", mute ? SoundMixer.Silent : 0);
            if (mute)
            {
                _playingElements.Remove(type);
            }
            else
            {
                _playingElements.Add(type);
            }
        }

        public void Mute(IEnumerable<AudioElementType> types, bool mute)
        {
            foreach (var type in types)
            {
                Mute(type, mute);
            }
        }

        /// <summary>The kinds that were unmuted.</summary>
        public IReadOnlySet<AudioElementType> GetPlayingSources() => _playingElements;

        public void Dispose() => Object.Destroy();
    }

    public abstract class AudioSystemBase : Component
    {
        private readonly Dictionary<string, (IDisposable Loading, AudioSpeaker Speaker)> _dispose = [];
        private IResourceAudio _resourceStorage = null!;

        /// <summary>Seconds.</summary>
        public float FadeoutTime { get; set; } = 3;

        /// <summary>The group of the mixer whose volume counts.</summary>
        protected abstract string MixerGroup { get; }

        public void Init(IResourceAudio storage) => _resourceStorage = storage;

        public virtual IDisposable? Play(AudioElement element, bool loop) => Play(element, loop, null);

        protected abstract AudioSpeaker? GetSpeaker(AudioPriority priority);

        /// <summary>A clip that is still on its way for the same path is called off.</summary>
        protected IDisposable? Play(AudioElement element, bool loop, Action? onStarted)
        {
            if (GetSpeaker(element.Priority) is not { } speaker)
            {
                return null;
            }

            // Must come before the flag is set: CancelLoading clears IsWaiting on the earlier
            // load's speaker, which can be this one.
            CancelLoading(element.ResourcePath);
            speaker.IsWaiting = true;
            var loading = _resourceStorage.GetAsync(element.ResourcePath).Subscribe(clip =>
            {
                CancelLoading(element.ResourcePath);
                speaker.SetClipAndPlay(clip, MixerGroup, element.Priority, loop, useRandomPitch: element.Type == AudioElementType.Sound);
                onStarted?.Invoke();
            });
            // Still true only if the clip has not come yet. A delivery within Subscribe has reset
            // it, and storing that load would leave a finished one in the table.
            if (speaker.IsWaiting)
            {
                _dispose[element.ResourcePath] = (loading, speaker);
            }

            return speaker;
        }

        protected override void OnDestroyed() => _dispose.Keys.ToList().ForEach(CancelLoading);

        private void CancelLoading(string path)
        {
            if (_dispose.Remove(path, out var entry))
            {
                entry.Loading.Dispose();
                entry.Speaker.IsWaiting = false;
            }
        }
    }

    /// <summary>One piece of music for each priority. The most important silences the others while it plays.</summary>
    public sealed class MusicSystem : AudioSystemBase
    {
        private readonly Dictionary<AudioPriority, AudioSpeaker> _musicAudioSpeakers = [];
        private Routine? _delayedCallbackCoroutine;

        public bool ChangeMusicWithFade { get; set; } = true;

        protected override string MixerGroup => "Music";

        public override IDisposable? Play(AudioElement element, bool loop)
        {
            if (element.Priority == AudioPriority.High)
            {
                Play(element, loop: false, () =>
                {
                    // Only one SilenceOthers may run: an earlier one left running would also
                    // unmute the others when it ends.
                    _delayedCallbackCoroutine?.Stop();
                    _delayedCallbackCoroutine = Object.Loop.Start(SilenceOthers(GetSpeaker(element.Priority)), Object);
                });
            }
            else if (ChangeMusicWithFade)
            {
                // The new piece starts loading only after the fade, because StopWithVolumeFade
                // clears the speaker at its end and would cut off a clip started sooner.
                StopMusicWithFade(element.Priority, () => Play(element, loop, null));
            }
            else
            {
                Play(element, loop, null);
            }

            return GetSpeaker(element.Priority);
        }

        public void StopMusicWithFade(AudioPriority priority, Action onDone)
        {
            // With no speaker yet there is nothing to fade, so the callback runs at once;
            // otherwise it runs after FadeoutTime, 3 seconds by default.
            if (_musicAudioSpeakers.TryGetValue(priority, out var speaker))
            {
                speaker.StopWithVolumeFade(FadeoutTime, onDone);
            }
            else
            {
                onDone();
            }
        }

        protected override AudioSpeaker GetSpeaker(AudioPriority priority)
        {
            if (!_musicAudioSpeakers.TryGetValue(priority, out var speaker))
            {
                _musicAudioSpeakers[priority] = speaker = new AudioSpeaker(Object);
            }

            return speaker;
        }

        private IEnumerator<Wait?> SilenceOthers(AudioSpeaker speaker)
        {
            var others = _musicAudioSpeakers.Where(pair => pair.Key > speaker.Priority).Select(pair => pair.Value).ToList();
            others.ForEach(other => other.MuteSpeakerDirectly(true));
            yield return Wait.Until(() => !speaker.IsPlaying);
            speaker.TryToRelease(force: false);
            others.ForEach(other => other.MuteSpeakerDirectly(false));
        }
    }

    /// <summary>Sounds, each on a speaker of its own until there are too many.</summary>
    public sealed class SoundEffecstSystem : AudioSystemBase
    {
        /// <summary>
        /// Grows on demand and is never shortened; released speakers are reused from here.
        /// </summary>
        private readonly List<AudioSpeaker> _audioSources = [];
        private readonly HashSet<AudioSpeaker> _busyAudioSources = [];

        public int MaxSpeakersCount { get; set; } = 30;

        public int MaxSameSounds { get; set; } = 2;

        public bool CheckSameSoundsMaxCount { get; set; }

        protected override string MixerGroup => "SFX";

        /// <summary>
        /// A speaker counts by the clip set on it. For the path Sfx/Hit the name compared is Hit,
        /// and with MaxSameSounds at 2 a third one gets null.
        /// </summary>
        public override IDisposable? Play(AudioElement element, bool loop) =>
            CheckSameSoundsMaxCount && _busyAudioSources.Count(speaker => speaker.ClipName == element.ClipName) >= MaxSameSounds
                ? null
                : base.Play(element, loop);

        /// <summary>Never calls back when nothing of this name plays.</summary>
        public void StopFirstAudioElementWithFade(AudioElement element, Action onDone) =>
            _audioSources.Find(speaker => _busyAudioSources.Contains(speaker) && speaker.ClipName == element.ClipName)
                ?.StopWithVolumeFade(FadeoutTime, onDone);

        public void ReleaseAllSpeakersForced()
        {
            _audioSources.ForEach(speaker => speaker.TryToRelease(force: true));
            _busyAudioSources.Clear();
        }

        /// <summary>When all are busy, one that plays something less important is taken.</summary>
        protected override AudioSpeaker? GetSpeaker(AudioPriority priority)
        {
            var speaker = _audioSources.Find(one => !_busyAudioSources.Contains(one));
            if (speaker == null && _audioSources.Count < MaxSpeakersCount)
            {
                _audioSources.Add(speaker = new AudioSpeaker(Object));
            }

            if (speaker == null)
            {
                // Larger enum values matter less. A High request (0) takes the first speaker in
                // the list with Normal (1) or Low (2); a Low one finds none and gets null.
                speaker = _audioSources.Find(one => one.Priority > priority);
                speaker?.TryToRelease(force: true);
            }

            if (speaker != null)
            {
                _busyAudioSources.Add(speaker);
            }

            return speaker;
        }

        /// <summary>
        /// The release is part of the test: a speaker whose clip has ended is cleared and leaves
        /// the busy set in one step. Looping ones stay until they are stopped.
        /// </summary>
        protected override void OnUpdate() => _busyAudioSources.RemoveWhere(speaker => !speaker.IsWaiting && speaker.TryToRelease(force: false));
    }

    /// <summary>Plays one clip at a time. Disposing it silences it; it can be used again.</summary>
    public sealed class AudioSpeaker(SceneObject host) : IDisposable
    {
        private const float PitchRange = 0.15f;

        private readonly AudioSource _source = host.Add<AudioSource>();

        /// <summary>Of what it plays.</summary>
        public AudioPriority Priority { get; private set; }

        public bool IsPlaying => _source.IsPlaying;

        public bool IsLoop => _source.Loop;

        public string? ClipName => _source.Clip?.Name;

        /// <summary>Its clip is still on the way.</summary>
        internal bool IsWaiting { get; set; }

        public void SetClipAndPlay(SoundClip clip, string mixerGroup, AudioPriority priority, bool isLoop, bool useRandomPitch)
        {
            (Priority, IsWaiting) = (priority, false);
            (_source.Loop, _source.Group, _source.Clip) = (isLoop, mixerGroup, clip);
            // NextSingle gives 0 up to just below 1, which is stretched to -1 up to 1: 0 gives
            // pitch 0.85, 0.5 gives 1, and values near 1 approach 1.15.
            _source.Pitch = useRandomPitch ? 1 + (PitchRange * ((2 * Random.Shared.NextSingle()) - 1)) : 1;
            _source.Play();
        }

        public void Clear()
        {
            // A handle can be disposed after the host was destroyed; then there is nothing left to
            // stop.
            if (!_source.IsDestroyed)
            {
                // Volume and mute go back to normal because SetClipAndPlay does not set them: a
                // fade leaves the volume near 0, and the next clip would hardly be heard.
                _source.Stop();
                (_source.Loop, _source.Volume, _source.Clip, _source.Mute) = (false, 1, null, false);
            }
        }

        /// <summary>Without force only when nothing plays any more.</summary>
        public bool TryToRelease(bool force)
        {
            // Either condition blocks an unforced release, so a looping clip has to be stopped by
            // Clear or with force.
            if (!force && (IsLoop || IsPlaying))
            {
                return false;
            }

            Clear();
            return true;
        }

        public void StopWithVolumeFade(float time, Action onDone)
        {
            host.Loop.Start(Fade(), host);

            IEnumerator<Wait?> Fade()
            {
                var from = _source.Volume;
                // With a time of 3 and a starting volume of 0.8, the volume is 0.4 after 1.5
                // seconds. A time of 0 skips the loop, and with it the division.
                for (var passed = 0f; passed < time; passed += host.Loop.Time.Delta)
                {
                    _source.Volume = from * (1 - (passed / time));
                    yield return null;
                }

                // Cleared before the callback, because onDone may start the next clip on this same
                // speaker.
                Clear();
                onDone();
            }
        }

        /// <summary>
        /// Separate from Volume, so a fade and a mute do not overwrite each other; Clear lifts the
        /// mute.
        /// </summary>
        public void MuteSpeakerDirectly(bool enabled) => _source.Mute = enabled;

        public void Dispose() => Clear();
    }
}
