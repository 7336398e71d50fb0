using Client.Screens;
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

    private static readonly string[] HallPictures = ["hall_", "ui_icons_", "ui_signs_"];

    private readonly GameContent _content;
    private readonly GamePlatform _platform;
    private readonly Renderer _renderer;
    private bool _hasDrawn;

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
        _renderer = new Renderer(Loop);
        SoundSwitches.Restore(Loop);
        Loop.Start(ReleasePixels());
        Loop.Enter(() => Loop.Scenes.Load(ReloaderManager.FirstScene));
        Loop.Enter(PrepareLoadingWindow);
    }

    public GameLoop Loop { get; }

    public void Draw(SKCanvas canvas)
    {
        _renderer.Draw(canvas);
        if (!_hasDrawn)
        {
            // The hall usually follows the loading window, and decoding its pictures is the largest part of its first frame.
            Array.ForEach(HallPictures, _content.Prepare);
            _hasDrawn = true;
        }
    }

    public void Dispose()
    {
        Loop.Enter(ReloaderManager.Close);
        Loop.Dispose();
    }

    // Reads its pictures while the desktop window opens, so that the first frame is not late.
    private void PrepareLoadingWindow()
    {
        var window = _content.Templates.Create(new ViewPaths().Paths[typeof(LoadingModel)])!;
        GameContent.Prepare(window.Scene);
        window.Destroy();
    }

    private bool Fill(string scene)
    {
        if (scene != ReloaderManager.FirstScene)
        {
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
