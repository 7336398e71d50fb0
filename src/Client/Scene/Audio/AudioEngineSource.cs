using Engine.Objects;

namespace Client.Scenes;

/// <summary>Gives the audio source on its object an id and a channel of the <see cref="AudioEngine"/>.</summary>
public sealed class AudioEngineSource : Component
{
    private readonly Identifier _id = default;
    private readonly string _channel = AudioEngine.SoundChannel;
    private readonly bool _useAsInstance = false;
    private readonly bool _ignoreTimeScaling = false;
    private readonly bool _isVoice = false;

    public string Id => _id.Value;

    public string Channel => _channel;

    /// <summary>Every play runs on a copy of the source, so plays overlap and outlive the container.</summary>
    public bool UseAsInstance => _useAsInstance;

    /// <summary>The pitch does not follow the game's speed.</summary>
    public bool IngonreTimeScale => _ignoreTimeScaling;

    /// <summary>A voice line keeps its pitch, and is muted while the game runs faster than normal.</summary>
    public bool IsVoice => _isVoice;
}
