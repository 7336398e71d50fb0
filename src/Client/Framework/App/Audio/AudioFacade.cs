/*
 * Starts a clip on the audio source registered for the element's channel, unless the element's
 * type is muted; muting only blocks later Play calls and leaves what already sounds alone.
 */
using Core.Audio;
using Engine.Sound;

namespace Assets.Core.Audio;

/// <summary>Plays each sound on its channel, replacing the sound playing there.</summary>
public sealed class AudioFacade
{
    private readonly Dictionary<AudioElementType, AudioSettings> _settings = new()
    {
        [AudioElementType.Music] = new(),
        [AudioElementType.Sound] = new(),
    };

    private readonly Dictionary<int, AudioSource> _channels = [];

    /// <param name="sources">Their object names give the channels: <c>Channel.3</c>.</param>
    public AudioFacade(IEnumerable<AudioSource> sources)
    {
        foreach (var source in sources)
        {
            // Channel.3 gives key 3. A name without a dot or a number throws, and a second source
            // for the same number replaces the first.
            _channels[int.Parse(source.Object.Name.Split('.')[1])] = source;
        }
    }

    public void SetMute(bool isMute, AudioElementType type) => _settings[type].Mute = isMute;

    public void Play(AudioElement element)
    {
        var source = GetSources(element.ChannelId);
        if (!_settings[element.Type].Mute)
        {
            source.Clip = element.Clip;
            source.Play();
        }
    }

    public AudioSource GetSources(int channelId) => _channels[channelId];
}

public sealed class AudioSettings
{
    public bool Mute { get; set; }
}
