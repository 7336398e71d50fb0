using System.Numerics;
using Client.Framework.Windows.States;
using Engine.Canvas;
using Engine.Objects;
using SkiaSharp;

namespace Preview.Commands;

/// <summary>Draws many templates beside each other, each with its name.</summary>
internal sealed class SheetCommand : IPreviewCommand
{
    private const float Caption = 40;

    public string Name => "sheet";

    public string Usage => "FOLDER [--cell 1920x1080] [--columns 4]: all templates of a folder; try --scale 0.25";

    public int Run(PreviewArguments arguments)
    {
        using var stage = new PreviewStage(arguments);
        var paths = stage.Templates.Paths.Where(path => arguments.Words.Any(word => path.StartsWith(word, StringComparison.Ordinal))).ToList();
        if (paths.Count == 0)
        {
            Console.Error.WriteLine($"There are: {string.Join(' ', stage.Templates.Paths)}");
            return 1;
        }

        var cell = PreviewArguments.ReadSize(arguments["cell"] ?? "1920x1080");
        var columns = (int)arguments.Number("columns", 4);
        var lines = (paths.Count + columns - 1) / columns;
        stage.Loop.Screen.Size = UiCanvas.DesignSize * arguments.Scale;
        var size = new Vector2(cell.X * columns, cell.Y * lines) * arguments.Scale;
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        surface.Canvas.Clear(SKColor.Parse("#55447D"));
        for (var index = 0; index < paths.Count; index++)
        {
            surface.Canvas.Save();
            surface.Canvas.ClipRect(SKRect.Create(index % columns * cell.X * arguments.Scale, index / columns * cell.Y * arguments.Scale, cell.X * arguments.Scale, cell.Y * arguments.Scale));
            var middle = new Vector2((index % columns) + 0.5f, (index / columns) + 0.5f) * cell;
            surface.Canvas.Translate((middle.X - (UiCanvas.DesignSize.X / 2)) * arguments.Scale, (middle.Y - (UiCanvas.DesignSize.Y / 2)) * arguments.Scale);
            Draw(stage, paths[index], surface.Canvas, cell);
            surface.Canvas.Restore();
        }

        using var image = surface.Snapshot();
        PreviewStage.Save(image, arguments.Output);
        return stage.HasFaults ? 1 : 0;
    }

    private static void Draw(PreviewStage stage, string path, SKCanvas canvas, Vector2 cell)
    {
        var root = new SceneObject("Preview", null, new RectTransform());
        root.Add(new UiCanvas());
        var frame = new RectTransform { SizeDelta = cell - new Vector2(40, 40 + Caption), AnchoredPosition = new Vector2(0, Caption / 2) };
        if (stage.Templates.Create(path, new SceneObject("Frame", root, frame)) is { } made)
        {
            new PlainTransitionExecutor(stage.Loop).Inject(made);
        }

        var caption = new RectTransform { SizeDelta = new Vector2(cell.X, Caption), AnchoredPosition = new Vector2(0, (Caption - cell.Y) / 2) };
        new SceneObject("Caption", root, caption).Add(new TextLabel { Text = path, FontSize = 20, HasTags = false });
        stage.Advance(0.5f);
        stage.Draw(canvas);
        root.Destroy();
    }
}
