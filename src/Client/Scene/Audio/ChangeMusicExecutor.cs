using Client.Explorer;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Scenes;

/// <summary>Changes the music for design scripts. Music of priority 1 or more is not replaced by a lower one, even after a silence.</summary>
public sealed class ChangeMusicExecutor : IImpactExecutor<IImpactChangeMusic>
{
    private int _currentMusicPriority = -1;

    public ImpactType Id => ImpactType.ImpChangeMusic;

    public void Execute(IImpactChangeMusic data)
    {
        var audio = IIC.Get<IAudioEngine>();
        if (data.OrvanObjectId is not { Length: > 0 } id)
        {
            audio.StopChannel(AudioEngine.MusicChannel, ingoreFade: true);
            return;
        }

        if (data.Priority < _currentMusicPriority && _currentMusicPriority >= 1)
        {
            return;
        }

        _currentMusicPriority = data.Priority;
        audio.PlayAlone(id, ScriptSounds.ContainerOf(id));
    }
}
