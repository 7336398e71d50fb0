using Client.Framework.Resources;
using Engine.Sound;

namespace Client.Scenes;

/// <summary>One sound of a container, as written in its template: the clips, the source that plays them, and how.</summary>
public sealed class AudioDefinition
{
    private readonly Identifier _id = default;
    private readonly string _audioSourceId = "";
    private readonly List<SoundClip?> _audioClips = [];
    private readonly List<Identifier> _audioClipReferences = [];
    private readonly AudioEngine.PlayMode _playMode = AudioEngine.PlayMode.Random;
    private readonly bool _loop = false;
    private readonly float _volume = 1;
    private readonly float _fadeInTime = 0;
    private readonly float _fadeOutTime = 0;
    private readonly float _delay = 0;
    private readonly bool _interruptThread = false;

    public AudioDefinition()
    {
    }

    public AudioDefinition(string audioSourceId) => _audioSourceId = audioSourceId;

    public string Id => _id.Value;

    /// <summary>The id of the <see cref="AudioEngineSource"/> that plays it.</summary>
    public string AudioSourceId => _audioSourceId;

    /// <summary>A slot is null until the reference at its index has been loaded.</summary>
    public IReadOnlyList<SoundClip?> AudioClips => _audioClips;

    /// <summary>Resource names of clips that are loaded when the definition is registered.</summary>
    public IReadOnlyList<Identifier> AudioClipRefs => _audioClipReferences;

    public AudioEngine.PlayMode PlayMode => _playMode;

    public bool Loop => _loop;

    public float Volume => _volume;

    /// <summary>Seconds. The fade starts at the source's current volume, so a source that fades in is written with volume 0.</summary>
    public float FadeInTime => _fadeInTime;

    public float FadeOutTime => _fadeOutTime;

    public float Delay => _delay;

    /// <summary>Whether it may cut off a colliding sound of its channel.</summary>
    public bool InterruptThread => _interruptThread;

    /// <summary>Fills the empty clip slots from their references.</summary>
    internal void LoadClips(IResourceService resources)
    {
        for (var index = 0; index < _audioClipReferences.Count; index++)
        {
            if (index == _audioClips.Count)
            {
                _audioClips.Add(null);
            }

            _audioClips[index] ??= resources.GetSync<SoundClip>(_audioClipReferences[index].Value);
        }
    }
}
