/*
 * Draws every template whose path begins with one of the given words into one large picture, a
 * cell for each. All of them share a single game: Draw builds a canvas for one template, runs the
 * game, draws it and removes it before the next. Run moves the surface's origin for each cell, so
 * that the middle of the game's screen falls on the middle of the cell.
 */
using System.Numerics;
using Engine.Canvas;
using Engine.Objects;
using Harness;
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
        using var game = arguments.StartGame();
        // The stage's camera stays off, as each template is shown on a UiCanvas of its own.
        var stage = new TemplateStage(game) { Camera = { IsEnabled = false } };
        var paths = stage.Templates.Paths.Where(path => arguments.Words.Any(word => path.StartsWith(word, StringComparison.Ordinal))).ToList();
        if (paths.Count == 0)
        {
            Console.Error.WriteLine($"There are: {string.Join(' ', stage.Templates.Paths)}");
            return 1;
        }

        var cell = PreviewArguments.ReadSize(arguments["cell"] ?? "1920x1080");
        var columns = (int)arguments.Number("columns", 4);
        var lines = (paths.Count + columns - 1) / columns;
        game.Loop.Screen.Size = UiCanvas.DesignSize * arguments.Scale;
        // Five templates in 4 columns take 2 lines; with cells of 1920x1080 at a scale of 0.25 the
        // picture is 1920 by 540.
        var size = new Vector2(cell.X * columns, cell.Y * lines) * arguments.Scale;
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        surface.Canvas.Clear(SKColor.Parse("#55447D"));
        for (var index = 0; index < paths.Count; index++)
        {
            surface.Canvas.Save();
            // The game draws a whole screen, so without the clip it could paint over the
            // neighbouring cells.
            surface.Canvas.ClipRect(SKRect.Create(index % columns * cell.X * arguments.Scale, index / columns * cell.Y * arguments.Scale, cell.X * arguments.Scale, cell.Y * arguments.Scale));
            // Index 5 in 4 columns is column 1, row 1, so its middle is at 2880 by 1620 before
            // scaling.
            var middle = new Vector2((index % columns) + 0.5f, (index / columns) + 0.5f) * cell;
            surface.Canvas.Translate((middle.X - (UiCanvas.DesignSize.X / 2)) * arguments.Scale, (middle.Y - (UiCanvas.DesignSize.Y / 2)) * arguments.Scale);
            Draw(game, stage, paths[index], surface.Canvas, cell);
            surface.Canvas.Restore();
        }

        using var image = surface.Snapshot();
        PreviewStage.Save(image, arguments.Output);
        return 0;
    }

    private static void Draw(OffscreenGame game, TemplateStage stage, string path, SKCanvas canvas, Vector2 cell)
    {
        var root = new SceneObject("Preview", null, new RectTransform());
        root.Add(new UiCanvas());
        // In a cell 1080 high the frame is 1000 high and moved by 20, so it spans -480 to 520. The
        // caption below is centred on -520 and ends at -500, which leaves a gap of 20 between
        // them.
        var frame = new RectTransform { SizeDelta = cell - new Vector2(40, 40 + Caption), AnchoredPosition = new Vector2(0, Caption / 2) };
        stage.Show(path, new SceneObject("Frame", root, frame));
        var caption = new RectTransform { SizeDelta = new Vector2(cell.X, Caption), AnchoredPosition = new Vector2(0, (Caption - cell.Y) / 2) };
        new SceneObject("Caption", root, caption).Add(new TextLabel { Text = path, FontSize = 20, HasTags = false });
        game.Run(0.5);
        game.Draw(canvas);
        // The game lives on for the next template, which would otherwise be drawn together with
        // this one.
        root.Destroy();
    }
}
