namespace Client.Services;

/// <summary>Plays the sounds of windows and cut-scene dialogues.</summary>
public interface IAudioService
{
    void Play(string id);
}
