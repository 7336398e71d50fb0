using Client.Framework.Resources;
using Engine.Objects;
using Engine.Sound;

namespace Client.Scenes;

/// <summary>A list of sounds that is registered with an audio engine under this component's object.</summary>
public sealed class AudioDefinitionContainer : Component
{
    private readonly string _id = "";
    private readonly List<AudioDefinition> _audioDefinitons = [];
    private IAudioEngine? _audioEngine;

    public string Id => _id;

    public bool IsInitialized => _audioEngine != null;

    /// <summary>The mixer that its sounds go through; the game has only one.</summary>
    public SoundMixer Mixer => Object.Loop.Sound;

    public void Initialize(IResourceService resourceService, IAudioEngine audioEngine)
    {
        _audioDefinitons.ForEach(definition => definition.LoadClips(resourceService));
        _audioEngine = audioEngine;
        audioEngine.UpdateAudioBase(Object, _audioDefinitons);
    }

    public List<string> GetIds() => _audioDefinitons.ConvertAll(definition => definition.Id);

    protected override void OnDestroyed() => _audioEngine?.ClearAudioBase(Object);
}
