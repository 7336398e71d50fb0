using Engine.Graphics;
using Engine.Loop;
using SkiaSharp;

namespace Client.Startup;

/// <summary>The game without its window.</summary>
public sealed class Game : IDisposable
{
    // A stage with its interface needs about as much; more is left over from what is no longer seen.
    private const long AllowedPixelBytes = 100_000_000;

    private readonly GameContent _content;
    private readonly Renderer _renderer;

    public Game(GameContent content)
    {
        _content = content;
        Loop = new GameLoop { Assets = content.Assets, Time = { LongestFrame = 0.25 } };
        _renderer = new Renderer(Loop);
        Loop.Start(Load());
        Loop.Start(ReleasePixels());
    }

    public GameLoop Loop { get; }

    public void Draw(SKCanvas canvas) => _renderer.Draw(canvas);

    public void Dispose() => Loop.Dispose();

    private IEnumerator<Wait?> Load()
    {
        var screen = _content.Templates.Create("startup/loading")!.Get<LoadingScreen>()!;
        for (var progress = 0f; progress < 1; progress += Loop.Time.Delta / 2)
        {
            screen.Progress = progress;
            yield return null;
        }

        screen.Progress = 1;
    }

    private IEnumerator<Wait?> ReleasePixels()
    {
        while (true)
        {
            yield return Wait.RealSeconds(10);
            _content.ReleaseUnused(AllowedPixelBytes);
        }
    }
}
