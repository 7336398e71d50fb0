using Engine.Loop;
using Engine.Objects;

namespace Core.Audio;

/// <summary>The music of each place.</summary>
public sealed class AmbientSettings
{
    /// <summary>Where a place's music lies, by the name of its scene.</summary>
    public Dictionary<string, string> locationToAmbientMusic = [];
}

/// <summary>Plays the music of one place while it exists, from the moment on when there is a controller.</summary>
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
