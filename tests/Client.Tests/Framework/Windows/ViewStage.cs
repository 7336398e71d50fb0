/*
 * Builds a small stage from the engine's loop, asset store and template library, without starting
 * the whole game. Show creates a view below the canvas, injects the transition executor and runs
 * one frame. After that, time moves only through Run, and Draw renders the present state. Asset
 * and template faults gather in Faults for tests to check.
 */
using Client.Framework.Windows;
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using SkiaSharp;

namespace Client.Tests.Framework.Windows;

/// <summary>A screen off screen, on which views of the game's content stand.</summary>
internal sealed class ViewStage : IDisposable
{
    private readonly AssetStore _assets;

    /// <summary>
    /// Another template folder can be given, but assets and texts still come from the content
    /// folder beside the tests.
    /// </summary>
    public ViewStage(string language = "ru", string? templates = null)
    {
        var content = Path.Combine(AppContext.BaseDirectory, "content");
        _assets = new AssetStore(content, Faults.Add);
        Loop = new GameLoop { Assets = _assets };
        Templates = new TemplateLibrary(templates ?? Path.Combine(content, "templates"), _assets, TextFile.Read(Path.Combine(content, "texts", language + ".json")));
        // The game's own view types have to be known to the library before Show builds a template
        // that uses them.
        ViewTemplates.Register(Templates);
        Templates.Faulted += fault => Faults.Add(fault.ToString());
        Executor = new PlainTransitionExecutor(Loop);
        Canvas = new SceneObject("Canvas", null, new RectTransform());
        Canvas.Add(new UiCanvas());
    }

    public GameLoop Loop { get; }

    public TemplateLibrary Templates { get; }

    public PlainTransitionExecutor Executor { get; }

    public SceneObject Canvas { get; }

    public List<string> Faults { get; } = [];

    /// <summary>
    /// Throws if the library returns no view, so a mistyped path fails here rather than at a later
    /// null.
    /// </summary>
    public SceneObject Show(string path)
    {
        var view = Templates.Create(path, Canvas) ?? throw new FileNotFoundException(path);
        Executor.Inject(view);
        Run(1 / 60f);
        return view;
    }

    public void Run(float seconds)
    {
        // Whole frames of a sixtieth of a second: 0.4 gives 24 and 0.15 gives 9. Anything up to
        // half a frame rounds to none.
        for (var frame = 0; frame < MathF.Round(seconds * 60); frame++)
        {
            Loop.Advance(1 / 60.0);
        }
    }

    /// <summary>
    /// The caller owns the bitmap and has to dispose it; its size follows the loop's screen.
    /// </summary>
    public SKBitmap Draw()
    {
        var picture = new SKBitmap((int)Loop.Screen.Size.X, (int)Loop.Screen.Size.Y);
        using var canvas = new SKCanvas(picture);
        canvas.Clear(new SKColor(0x1B, 0x1F, 0x3B));
        new Renderer(Loop).Draw(canvas);
        return picture;
    }

    public void Dispose()
    {
        // The loop uses the asset store, so it goes first.
        Loop.Dispose();
        _assets.Dispose();
    }
}
