using Engine.Objects;

namespace Client.Scenes;

/// <summary>Plays sounds by their id within the scene object that registered them.</summary>
public interface IAudioEngine
{
    /// <summary>Registers the definitions. Their sources are the <see cref="AudioEngineSource"/>s on and below the container.</summary>
    void UpdateAudioBase(SceneObject container, IReadOnlyList<AudioDefinition> definitions);

    /// <summary>Forgets the container's sounds without stopping them.</summary>
    void ClearAudioBase(SceneObject container);

    /// <summary>Plays the sound if its channel allows it.</summary>
    /// <param name="complete">Never called for a looping, refused or unknown sound.</param>
    void Play(string id, SceneObject container, Action? complete = null);

    /// <summary>
    /// Goes on with a tune where it last stopped, even if that was in another room or stage. It waits for a jingle to end;
    /// until then, stopping the tune or changing the music cancels it.
    /// </summary>
    void PlayTune(string id, SceneObject container);

    /// <summary>Plays the sound, and fades out all others of its channel.</summary>
    void PlayAlone(string id, SceneObject container);

    /// <summary>Fades out every other sound on the channel of this one, which keeps its paused position.</summary>
    void StopOthers(string id, SceneObject container);

    /// <summary>Fades the sound out; the next <see cref="Play"/> resumes it.</summary>
    void Pause(string id, SceneObject container);

    void Stop(string id, SceneObject container, bool ignoreFade = false);

    void StopChannel(string channel, bool ingoreFade = false);

    /// <summary>Whether the container has registered a sound with this id.</summary>
    bool Contains(string id, SceneObject container);
}
