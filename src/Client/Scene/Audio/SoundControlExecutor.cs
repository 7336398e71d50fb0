/*
 * Turns a script's sound command into a Play or Stop on the audio engine, with ScriptSounds
 * choosing the container for the id; a state other than the two constants does nothing.
 */
using Client.Explorer;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Scenes;

/// <summary>Starts and stops sounds for design scripts.</summary>
public sealed class SoundControlExecutor : IImpactExecutor<IImpactSoundControl>
{
    private const int PlayState = 0;
    private const int StopState = 1;

    public ImpactType Id => ImpactType.ImpSoundControl;

    public void Execute(IImpactSoundControl data)
    {
        var id = data.OrvanObjectId ?? "";
        if (data.State == PlayState)
        {
            IIC.Get<IAudioEngine>().Play(id, ScriptSounds.ContainerOf(id));
        }
        else if (data.State == StopState)
        {
            IIC.Get<IAudioEngine>().Stop(id, ScriptSounds.ContainerOf(id));
        }
    }
}
