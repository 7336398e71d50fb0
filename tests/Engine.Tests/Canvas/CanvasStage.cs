using System.Numerics;
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using SkiaSharp;

namespace Engine.Tests.Canvas;

/// <summary>A screen of 1920 x 1080 pixels with one canvas, filled from templates defined inline in the test.</summary>
internal sealed class CanvasStage : IDisposable
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");

    private readonly string _folder = Directory.CreateTempSubdirectory("templates").FullName;
    private readonly AssetStore _assets = new(Content, _ => { });

    public CanvasStage(params (string Path, string Xml)[] files)
    {
        Loop = new GameLoop { Assets = _assets };
        Canvas = new SceneObject("Canvas", null, new RectTransform());
        Canvas.Add(new UiCanvas());
        Library = new TemplateLibrary(_folder, _assets, new Texts());
        Library.AddTypes(typeof(CanvasStage).Assembly);
        Library.Faulted += fault => Faults.Add($"{Path.GetFileName(fault.Place.File)}({fault.Place.Line}): {fault.Text}");
        foreach (var (path, xml) in files)
        {
            Write(path, xml);
        }
    }

    public GameLoop Loop { get; }

    public SceneObject Canvas { get; }

    public TemplateLibrary Library { get; }

    public List<string> Faults { get; } = [];

    public void Write(string path, string xml)
    {
        var file = Path.Combine(_folder, path + ".xml");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, xml);
    }

    /// <summary>Makes a template and shows its first frame.</summary>
    public SceneObject Show(string xml)
    {
        Write("shown", xml);
        var made = Library.Create("shown", Canvas)!;
        Loop.Advance(1 / 60.0);
        return made;
    }

    public void Send(params InputEvent[] events)
    {
        foreach (var next in events)
        {
            Loop.Input.Queue.Add(next);
        }

        Loop.Advance(1 / 60.0);
    }

    public static PointerPressed Press(Vector2 at, int clicks = 1) => new(PointerButton.Primary, at.X, at.Y, clicks);

    public static PointerReleased Release(Vector2 at) => new(PointerButton.Primary, at.X, at.Y);

    public void Click(SceneObject one) => Send(Press(CenterOf(one)), Release(CenterOf(one)));

    /// <summary>A part of a view, however deep it lies and whether it is shown or not.</summary>
    public static SceneObject Find(SceneObject one, string name) =>
        one.GetAllInChildren<RectTransform>(includeInactive: true).Find(rect => rect.Object.Name == name)!.Object;

    public static Vector2 CenterOf(SceneObject one)
    {
        var rect = (RectTransform)one.Transform;
        return UiCanvas.ToScreen(rect, rect.Box.Center);
    }

    /// <summary>Left, top, width and height in pixels.</summary>
    public static string PlaceOf(SceneObject one)
    {
        var rect = (RectTransform)one.Transform;
        var corner = UiCanvas.ToScreen(rect, new Vector2(rect.Box.Min.X, rect.Box.Max.Y));
        return $"{corner.X:0} {corner.Y:0} {rect.Width:0} {rect.Height:0}";
    }

    public SKBitmap Draw()
    {
        var picture = new SKBitmap((int)Loop.Screen.Size.X, (int)Loop.Screen.Size.Y);
        using var canvas = new SKCanvas(picture);
        new Renderer(Loop).Draw(canvas);
        return picture;
    }

    public void Dispose()
    {
        Loop.Dispose();
        _assets.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private sealed class Texts : ITexts
    {
        public string? Find(string label) => label == "missing" ? null : $"[{label}]";
    }
}
