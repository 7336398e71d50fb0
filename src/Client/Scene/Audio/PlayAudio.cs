using Engine.Objects;

namespace Client.Scenes;

/// <summary>Plays one sound on the scene's audio engine as soon as its object starts.</summary>
public sealed class PlayAudio : Component
{
    private readonly AudioDefinition _definition = new();
    private IAudioEngine? _audioEngine;

    protected override void OnStarted()
    {
        _audioEngine = IIC.Find<IAudioEngine>();
        _audioEngine?.UpdateAudioBase(Object, [_definition]);
        _audioEngine?.Play(_definition.Id, Object);
    }

    protected override void OnDestroyed() => _audioEngine?.ClearAudioBase(Object);
}
