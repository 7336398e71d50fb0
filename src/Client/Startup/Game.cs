using Client.Screens.Meta;
using Client.Services;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Storage;
using SkiaSharp;

namespace Client.Startup;

/// <summary>
/// The game without its window. It may be constructed on another thread while the window opens; afterwards it belongs to the window's
/// thread.
/// </summary>
public sealed class Game : IDisposable
{
    // About what a stage with its interface needs. Pixels in use are never freed, and the others are quick to decode again.
    private const long AllowedPixelBytes = 150_000_000;

    private readonly GameContent _content;
    private readonly GamePlatform _platform;
    private readonly Renderer _renderer;

    public Game(GameContent content, PreferenceStore preferences, GamePlatform platform)
    {
        _content = content;
        _platform = platform;
        Loop = new GameLoop
        {
            Assets = content.Assets,
            ContentFolder = content.Folder,
            Preferences = preferences,
            Time = { LongestFrame = 0.25 },
            Scenes = { Fill = Fill },
        };
        if (preferences.Loss is { } loss)
        {
            platform.Notices.Add(loss);
        }

        _renderer = new Renderer(Loop);
        SoundSwitches.Restore(Loop);
        Loop.Start(ReleasePixels());
        Loop.Enter(() => Loop.Scenes.Load(ReloaderManager.FirstScene));
        Loop.Enter(content.PrepareWindow<LoadingModel>);
    }

    public GameLoop Loop { get; }

    public void Draw(SKCanvas canvas) => _renderer.Draw(canvas);

    public void Dispose()
    {
        Loop.Enter(ReloaderManager.Close);
        Loop.Dispose();
    }

    private bool Fill(string scene)
    {
        if (scene != ReloaderManager.FirstScene)
        {
            // What the last level has not shown for a while is not needed in the next one.
            _content.ReleaseUnused(0);
            return _content.Templates.FillScene(scene);
        }

        new SceneObject(nameof(EntryPoint)).Add(new EntryPoint(_platform, _content));
        return true;
    }

    private IEnumerator<Wait?> ReleasePixels()
    {
        while (true)
        {
            yield return Wait.RealSeconds(5);
            _content.ReleaseUnused(AllowedPixelBytes);
        }
    }
}
