using Engine.Sound;

namespace Core.Contracts.Audio;

/// <summary>Where an audio controller gets its clips from.</summary>
public interface IResourceAudio
{
    IObservable<SoundClip> GetAsync(string path);
}
