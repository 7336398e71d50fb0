/*
 * Listens to the scene manager from construction until Dispose, and starts the music listed under
 * the name of each scene that loads.
 */
using Engine.Objects;

namespace Core.Audio;

/// <summary>Changes the music with the scene.</summary>
public sealed class SceneChangeAudioHandler : IDisposable
{
    private readonly AudioController _controller;
    private readonly AmbientSettings _settings;
    private readonly SceneManager _scenes;

    public SceneChangeAudioHandler(SceneManager scenes, AudioController controller, AmbientSettings settings)
    {
        _scenes = scenes;
        _controller = controller;
        _settings = settings;
        _scenes.Loaded += Change;
    }

    public void Dispose() => _scenes.Loaded -= Change;

    private void Change(Scene scene)
    {
        if (_settings.locationToAmbientMusic.TryGetValue(scene.Name, out var music))
        {
            _controller.PlayAmbient(music);
        }
        else if (scene == _scenes.Active)
        {
            // Only the active scene stops the music, so a scene loaded beside it without music of
            // its own leaves it playing. Low is the priority that PlayAmbient uses.
            _controller.StopMusic(AudioPriority.Low, () => { });
        }
    }
}
