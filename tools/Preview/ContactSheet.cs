/*
 * Lays a grid of equal cells over one surface, cleared once at the start, so that drawings and
 * captions pile up until Save takes a snapshot of them. Columns and rows count from zero.
 */
using SkiaSharp;

namespace Preview;

/// <summary>Many small pictures on one, in rows.</summary>
internal sealed class ContactSheet : IDisposable
{
    private static readonly SKColor Ground = SKColor.Parse("#5A4A7E");

    private readonly SKSurface _surface;
    private readonly SKSize _cell;
    private readonly SKFont _font;

    /// <param name="cell">In pixels.</param>
    public ContactSheet(int columns, int rows, SKSize cell, SKTypeface typeface)
    {
        _cell = cell;
        _font = new SKFont(typeface, 15);
        _surface = SKSurface.Create(new SKImageInfo((int)(columns * cell.Width), (int)(rows * cell.Height)));
        _surface.Canvas.Clear(Ground);
    }

    /// <summary>Draws into a cell, from its upper left corner.</summary>
    public void Draw(int column, int row, Action<SKCanvas> draw)
    {
        var canvas = _surface.Canvas;
        // Keeps the shift within this call: with cells of 200x100, column 2 and row 1 start at
        // (400, 100). Nothing is clipped, so a larger drawing runs into the neighbouring cells.
        canvas.Save();
        canvas.Translate(column * _cell.Width, row * _cell.Height);
        draw(canvas);
        canvas.Restore();
    }

    public void Write(int column, int row, string text)
    {
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        // The 18 is the height of the baseline, so the letters stand above it, inside the cell.
        _surface.Canvas.DrawText(text, (column * _cell.Width) + 6, (row * _cell.Height) + 18, SKTextAlign.Left, _font, ink);
    }

    public void Save(string path)
    {
        using var image = _surface.Snapshot();
        PreviewStage.Save(image, path);
    }

    public void Dispose()
    {
        _surface.Dispose();
        _font.Dispose();
    }
}
