/*
 * Turns a number given by a scene control into one of the fixed sounds and plays it once through
 * the current audio controller.
 */
using Core.Audio;
using Engine.Objects;

namespace Client.Services;

public enum SampleSoundType
{
    Sample1 = 0,
    Sample2 = 1,
}

/// <summary>Lets a control of a scene play one of two sample sounds: <c>click="PlaySound(0)"</c>.</summary>
public sealed class SampleAudioLibraryBind : Component
{
    private static readonly Dictionary<SampleSoundType, AudioElement> Sounds = new()
    {
        [SampleSoundType.Sample1] = new(AudioElementType.Sound, AudioPriority.Low, "Audio/Sample1"),
        [SampleSoundType.Sample2] = new(AudioElementType.Sound, AudioPriority.Low, "Audio/Sample2"),
    };

    public AudioControllerHolder? AudioControllerHolder { get; set; }

    public void PlaySound(int clip)
    {
        // The cast accepts any integer, so the lookup is the range check: 0 plays Sample1, while 2
        // has no entry and does nothing.
        if (Sounds.TryGetValue((SampleSoundType)clip, out var sound))
        {
            // Silent as long as no holder is set or no controller has registered in it.
            AudioControllerHolder?.Controller?.Play(sound, loop: false);
        }
    }
}
