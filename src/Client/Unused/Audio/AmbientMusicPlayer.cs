using Engine.Loop;
using Engine.Objects;

namespace Core.Audio;

/// <summary>The music of each location.</summary>
public sealed class AmbientSettings
{
    /// <summary>The path of each location's music, by scene name.</summary>
    public Dictionary<string, string> locationToAmbientMusic = [];
}

/// <summary>Plays one location's music for its own lifetime, starting as soon as an audio controller is available.</summary>
public sealed class AmbientMusicPlayer(AudioControllerHolder holder, AmbientSettings settings, AmbientMusicPlayer.AmbientType type) : Component
{
    private IDisposable? _music;

    public enum AmbientType
    {
        Lobby,
    }

    protected override void OnCreated() => Object.Loop.Start(PlayWhenReady(), Object);

    protected override void OnDestroyed() => _music?.Dispose();

    private IEnumerator<Wait?> PlayWhenReady()
    {
        while (holder.Controller == null)
        {
            yield return Wait.EndOfFrame;
        }

        _music = holder.Controller.PlayAmbient(settings.locationToAmbientMusic[type.ToString()]);
    }
}
