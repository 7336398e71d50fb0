using Client.Framework.Windows;
using Engine.Assets;
using Engine.Graphics;
using Engine.Loop;
using Engine.Templates;
using SkiaSharp;

namespace Preview;

/// <summary>A loop with the game's content and no window. What is on it can be advanced in time and drawn.</summary>
internal sealed class PreviewStage : IDisposable
{
    private readonly AssetStore _assets;
    private readonly Renderer _renderer;

    public PreviewStage(PreviewArguments arguments)
    {
        var content = Path.Combine(AppContext.BaseDirectory, "content");
        _assets = new AssetStore(content, EngineLog.Error);
        Loop = new GameLoop { Assets = _assets };
        Loop.Screen.Size = arguments.Size * arguments.Scale;
        Templates = new TemplateLibrary(Path.Combine(content, "templates"), _assets, TextFile.Read(Path.Combine(content, "texts", arguments.Language + ".json")));
        ViewTemplates.Register(Templates);
        Templates.Faulted += _ => HasFaults = true;
        _renderer = new Renderer(Loop);
    }

    public GameLoop Loop { get; }

    public IAssets Assets => _assets;

    public IEnumerable<string> PictureNames => _assets.PictureNames;

    public TemplateLibrary Templates { get; }

    public bool HasFaults { get; private set; }

    /// <summary>Lets the game run for a while, in frames of a sixtieth second.</summary>
    public void Advance(float seconds)
    {
        for (var frame = 0; frame < Math.Max(1, (int)(seconds * 60)); frame++)
        {
            Loop.Advance(1 / 60.0);
        }
    }

    public void Draw(SKCanvas canvas) => _renderer.Draw(canvas);

    public void Write(string path, SKColor background)
    {
        var size = Loop.Screen.Size;
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        surface.Canvas.Clear(background);
        Draw(surface.Canvas);
        using var image = surface.Snapshot();
        Save(image, path);
    }

    public static void Save(SKImage image, string path)
    {
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(path, png.Span);
        Console.WriteLine($"{Path.GetFullPath(path)}: {image.Width}x{image.Height}");
    }

    public void Dispose()
    {
        Loop.Dispose();
        _assets.Dispose();
    }
}
