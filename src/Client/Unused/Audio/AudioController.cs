using Core.Contracts.Audio;
using Engine.Objects;
using Engine.Sound;

namespace Core.Audio;

/// <summary>Lets parts of a scene find the controller that is in use.</summary>
public sealed class AudioControllerHolder
{
    public AudioController? Controller { get; private set; }

    public void SetAudioController(AudioController controller) => Controller = controller;
}

/// <summary>Plays cross-faded music, and sound effects on a pool of speakers.</summary>
public sealed class AudioController : Component, IDisposable
{
    private readonly HashSet<AudioElementType> _playingElements = [];
    private MusicSystem _musicSystem = null!;
    private SoundEffecstSystem _effectSystem = null!;
    private AudioElement? _cachedMusic;
    private IDisposable? _cachedMusicDisposable;

    /// <summary>Receives this controller when it is ready.</summary>
    public AudioControllerHolder AudioControllerHolder { get; set; } = new();

    public void Init(IResourceAudio storage)
    {
        _playingElements.Clear();
        _musicSystem = Object.Get<MusicSystem>() ?? Object.Add<MusicSystem>();
        _effectSystem = Object.Get<SoundEffecstSystem>() ?? Object.Add<SoundEffecstSystem>();
        _musicSystem.Init(storage);
        _effectSystem.Init(storage);
        AudioControllerHolder.SetAudioController(this);
    }

    public AudioSystemBase GetAudioSystemBytype(AudioElementType type) => type == AudioElementType.Sound ? _effectSystem : _musicSystem;

    /// <summary>Returns a handle that stops the element when disposed, or null when no speaker is available.</summary>
    public IDisposable? Play(AudioElement element, bool loop)
    {
        if (element == _cachedMusic)
        {
            return _cachedMusicDisposable;
        }

        var played = GetAudioSystemBytype(element.Type).Play(element, loop);
        if (element.Type == AudioElementType.Music)
        {
            _cachedMusic = element;
            _cachedMusicDisposable = played;
        }

        return played;
    }

    /// <summary>Plays a looping ambient sound, replacing the previous one.</summary>
    public IDisposable? PlayAmbient(string resourcePath) => Play(new(AudioElementType.Ambient, AudioPriority.Low, resourcePath), loop: true);

    public void StopMusic(AudioPriority priority, Action onDone) => _musicSystem.StopMusicWithFade(priority, onDone);

    public void StopAllSoundEffect() => _effectSystem.ReleaseAllSpeakersForced();

    /// <summary>Music and ambience share one volume, so muting one mutes both.</summary>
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
