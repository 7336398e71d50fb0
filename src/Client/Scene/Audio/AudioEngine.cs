/*
 * Keeps every registered sound in two indexes, by container and id for lookup and by channel for
 * the rules on playing together. UpdateAudioBase fills both and ClearAudioBase empties both for
 * one container. Play looks the sound up, lets AudioCanPlay apply the channel's rules, which may
 * stop a colliding sound, and only then starts it through InternalAudioData. Calls that concern a
 * whole channel go through SoundsOf, and Dispose silences all channels before it forgets them.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Plays registered sounds on named channels; a channel's kind decides which sounds may play together.</summary>
public sealed partial class AudioEngine : IAudioEngine, IDisposable
{
    public const string MusicChannel = "Music";
    public const string SoundChannel = "Sound";
    /// <summary>
    /// PlayTune holds a tune back while a sound of this channel is playing.
    /// </summary>
    private const string JingleChannel = "Single Sounds";

    private static readonly Dictionary<string, ThreadType> VirtualThreadType = new()
    {
        [MusicChannel] = ThreadType.MultiplayInstance,
        ["Ambient"] = ThreadType.MultiplayInstance,
        [SoundChannel] = ThreadType.Multiply,
        ["Unique Sounds"] = ThreadType.MultiplayInstance,
        [JingleChannel] = ThreadType.Single,
        ["UI Sounds"] = ThreadType.MultiplayInstance,
    };

    /// <summary>
    /// Holds the same objects as _registeredAudio. A sound must enter and leave both together, or
    /// it would be playable but invisible to the channel rules.
    /// </summary>
    private readonly Dictionary<string, List<InternalAudioData>> _audioByVirtualThread = [];
    private readonly Dictionary<SceneObject, Dictionary<string, InternalAudioData>> _registeredAudio = [];
    /// <summary>
    /// Null in an engine made without a host. It is handed to the task manager of each sound.
    /// </summary>
    private readonly Component? _taskManagerHost;

    /// <summary>Creates the engine of a gameplay scene, which the scene driver disposes.</summary>
    public AudioEngine() => LogicController.I.RegisterIDisposable(this);

    /// <summary>Creates an engine that lives as long as its host.</summary>
    public AudioEngine(Component taskManagerHost) => _taskManagerHost = taskManagerHost;

    public enum ThreadType
    {
        /// <summary>One sound at a time.</summary>
        Single = 0,

        /// <summary>Any number at once.</summary>
        Multiply = 1,

        /// <summary>Any number at once, but each clip only once.</summary>
        MultiplayInstance = 2,
    }

    /// <summary>
    /// How the clips of one sound rotate: Random draws for each play, Shuffle plays all clips in a
    /// mixed order before mixing again, and Sequentially goes through the list and starts over.
    /// </summary>
    public enum PlayMode
    {
        Random = 0,
        Shuffle = 1,
        Sequentially = 2,
    }

    public void UpdateAudioBase(SceneObject container, IReadOnlyList<AudioDefinition> definitions)
    {
        // Registering a container again adds to its sounds instead of replacing them.
        _registeredAudio.TryAdd(container, []);
        var sounds = _registeredAudio[container];
        // Source ids must be unique below a container, since ToDictionary throws on a duplicate.
        var sources = container.GetAllInChildren<AudioEngineSource>(includeInactive: true).ToDictionary(source => source.Id);
        foreach (var definition in definitions)
        {
            if (!sources.TryGetValue(definition.AudioSourceId, out var source))
            {
                LogError($"[Audio Engine]: not found source id [{definition.AudioSourceId}] in [{container.Name}]");
                continue;
            }

            if (IIC.Find<IResourceService>() is { } resources)
            {
                // PlayAudio registers its definition without loading it, so its clips arrive here.
                // For definitions a container has already loaded, filled slots are skipped.
                definition.LoadClips(resources);
            }

            var sound = new InternalAudioData(container, definition, source, _taskManagerHost);
            // The first sound with an id wins. The rejected one must not reach the channel list
            // either, so the loop moves on before that.
            if (!sounds.TryAdd(definition.Id, sound))
            {
                LogError($"[AudioEngine]: <UpdateAudioBase> duplicate sound with[{definition.Id}]");
                continue;
            }

            SoundsOf(sound.VirtualThread).Add(sound);
        }
    }

    public void ClearAudioBase(SceneObject container)
    {
        // An unknown container is ignored, which also covers one that is destroyed after Dispose
        // has emptied the registry.
        if (!_registeredAudio.Remove(container, out var sounds))
        {
            return;
        }

        foreach (var sound in sounds.Values)
        {
            // From here on, a sound that is still audible no longer blocks others on the channel,
            // and StopChannel does not reach it.
            SoundsOf(sound.VirtualThread).Remove(sound);
        }
    }

    public bool Contains(string id, SceneObject container) => Find(id, container) != null;

    public void Play(string id, SceneObject container, Action? complete = null)
    {
        if (Find(id, container) is not { } sound)
        {
            LogError($"[Audio Engine]: audio data with id [{id}] not found");
            return;
        }

        // More than a question: it may already have stopped the colliding sound, or this one. Ask
        // once per play, right before starting.
        var canPlay = AudioCanPlay(sound);
        var source = sound.Source;
        LogUtility.Trace(
            $"<Play> [{id}] [audioCanPlay = {canPlay}] [{source != null}, {source is not { Clip: null }}, {sound.IsPlaying}, {source?.Position ?? -1}]",
            LogSystemType.AudioEngine);
        if (canPlay)
        {
            sound.Play(complete);
        }
    }

    /// <summary>
    /// The sound is looked up again when the wait ends and goes through the normal Play, so the
    /// channel may still refuse it, and a container cleared meanwhile is reported as an error. An
    /// id unknown at the call itself is silently ignored.
    /// </summary>
    public void PlayTune(string id, SceneObject container) =>
        Find(id, container)?.ContinueWhen(() => !SoundsOf(JingleChannel).Exists(jingle => jingle.IsPlaying), () => Play(id, container));

    public void PlayAlone(string id, SceneObject container)
    {
        // The others are only fading when Play checks the channel, so they still count as playing.
        // On a MultiplayInstance channel that matters only for one with the same clip. They are
        // stopped even if Play is then refused.
        StopOthers(id, container);
        Play(id, container);
    }

    public void StopOthers(string id, SceneObject container)
    {
        if (Find(id, container) is { } sound)
        {
            SoundsOf(sound.VirtualThread).FindAll(other => other != sound).ForEach(other => other.Stop(ignoreFade: false));
        }
    }

    public void Pause(string id, SceneObject container) => Find(id, container)?.Stop(ignoreFade: false, keepPosition: true);

    public void Stop(string id, SceneObject container, bool ignoreFade = false) => Find(id, container)?.Stop(ignoreFade);

    public void StopChannel(string channel, bool ingoreFade = false) => SoundsOf(channel).ForEach(sound => sound.Stop(ingoreFade));

    public void Dispose()
    {
        foreach (var channel in _audioByVirtualThread.Keys)
        {
            // SoundsOf finds each key present and adds nothing, so the loop over the keys stays
            // valid. Fades are skipped because they would need further frames.
            StopChannel(channel, ingoreFade: true);
        }

        _registeredAudio.Clear();
        _audioByVirtualThread.Clear();
    }

    private static void LogError(string message) => ErrorUtility.Error(message, LogSystemType.Default);

    /// <summary>Stops the colliding sound if the new one may interrupt it. A sound that started in this very frame is never cut off.</summary>
    private static bool MakeRoom(InternalAudioData sound, InternalAudioData? colliding)
    {
        if (colliding == null)
        {
            return true;
        }

        // The flag of the new sound decides; that of the colliding sound plays no part.
        if (!sound.Definition.InterruptThread || colliding.Source is { Clip: not null, Position: 0 })
        {
            return false;
        }

        // Stopped without a fade, so that the two are not heard together.
        colliding.Stop(ignoreFade: true);
        return true;
    }

    private InternalAudioData? Find(string id, SceneObject container) => _registeredAudio.GetValueOrDefault(container)?.GetValueOrDefault(id);

    /// <summary>
    /// Creates the list on first use, so callers need no null check. It is the live list, and
    /// adding or removing changes the registry.
    /// </summary>
    private List<InternalAudioData> SoundsOf(string channel)
    {
        _audioByVirtualThread.TryAdd(channel, []);
        return _audioByVirtualThread[channel];
    }

    /// <summary>Applies the channel's rules, which may stop another sound. An unknown channel admits everything.</summary>
    private bool AudioCanPlay(InternalAudioData sound)
    {
        var kind = VirtualThreadType.GetValueOrDefault(sound.VirtualThread, ThreadType.Multiply);
        if (kind == ThreadType.Multiply)
        {
            return true;
        }

        // On a restricted channel a sound that is still playing refuses its own replay, unless it
        // may interrupt.
        if (sound.IsPlaying && !sound.Definition.InterruptThread)
        {
            return false;
        }

        var channel = SoundsOf(sound.VirtualThread);
        if (kind == ThreadType.Single)
        {
            // The playing sound found may be this one, which is then stopped and started again.
            return MakeRoom(sound, channel.Find(other => other.IsPlaying));
        }

        // A sound that gets here while playing may interrupt, because the check above turned the
        // others away. It makes way for its own next play without looking at the rest of the
        // channel.
        if (sound.Definition.AudioClips.Count > 0 && sound.IsPlaying)
        {
            sound.Stop(ignoreFade: true);
            return true;
        }

        if ((sound.NextClip ?? sound.Source?.Clip) is { } clip)
        {
            // Compared by clip and not by id: two definitions that share a clip collide, while
            // different clips overlap. Source is not null here because IsPlaying has already
            // required it.
            return MakeRoom(sound, channel.Find(other => other.IsPlaying && other.Source!.Clip == clip));
        }

        if (!sound.IsUseAsInstance)
        {
            LogError($"[Audio Engine]: audio data with id [{sound.Definition.Id}] not contains AudioClip or AudioSource");
        }

        // An instanced sound has no source before its first copy is made, so a missing clip is no
        // reason to refuse it yet.
        return sound.IsUseAsInstance;
    }
}
