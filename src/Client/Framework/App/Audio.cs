using Core.Audio;
using Engine.Sound;

namespace Core.Audio
{
    public enum AudioElementType
    {
        Music,
        Ambient,
        Sound,
    }

    /// <summary>The first is the most important.</summary>
    public enum AudioPriority
    {
        High,
        Normal,
        Low,
    }

    public enum UISounds
    {
        Click,
        TabSwitch,
    }

    /// <summary>A sound as the game asks for it.</summary>
    public sealed class AudioElement
    {
        public AudioElement(AudioElementType type, AudioPriority priority, string resourcePath) =>
            (Type, Priority, ResourcePath, ClipName) = (type, priority, resourcePath, resourcePath[(resourcePath.LastIndexOf('/') + 1)..]);

        /// <summary>
        /// A name such as <c>Rand.3</c> tells the channel behind the point, and whether any of several clips may play. Whoever
        /// loads the sound fills in the clips.
        /// </summary>
        public AudioElement(string resourceName, string path)
        {
            ResourcePath = path;
            ChannelId = resourceName.Split('.') is [_, var channel] ? int.Parse(channel) : 1;
            IsRandom = resourceName.StartsWith("Rand.", StringComparison.Ordinal);
        }

        public AudioElementType Type { get; }

        public AudioPriority Priority { get; }

        public string ResourcePath { get; }

        public string ClipName { get; } = "";

        public int ChannelId { get; }

        public bool IsRandom { get; }

        public SoundClip[] RandomClips { get; set; } = [];

        /// <summary>Of a random element each time any of its clips.</summary>
        public SoundClip? Clip
        {
            get => IsRandom ? RandomClips[Random.Shared.Next(RandomClips.Length)] : field;
            set;
        }
    }
}

namespace Assets.Core.Audio
{
    /// <summary>Plays each sound on its channel; a new one replaces what still sounds there.</summary>
    public sealed class AudioFacade
    {
        private readonly Dictionary<AudioElementType, AudioSettings> _settings = new()
        {
            [AudioElementType.Music] = new(),
            [AudioElementType.Sound] = new(),
        };

        private readonly Dictionary<int, AudioSource> _channels = [];

        /// <param name="sources">The names of their objects tell the channels: <c>Channel.3</c>.</param>
        public AudioFacade(IEnumerable<AudioSource> sources)
        {
            foreach (var source in sources)
            {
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
}
