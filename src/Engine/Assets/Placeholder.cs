/*
 * Draws one magenta square with a white frame and cross when the class is first used, and wraps it
 * as a picture under any requested name.
 */
using SkiaSharp;

namespace Engine.Assets;

/// <summary>The conspicuous picture shown in place of a missing one.</summary>
internal static class Placeholder
{
    private const int Side = 64;

    /// <summary>
    /// Must stay a single instance: PicturePage recognises a failed load by comparing its image
    /// with this one.
    /// </summary>
    public static SKImage Image { get; } = Draw();

    public static SKRect Box => new(0, 0, Side, Side);

    public static Picture Picture(string name)
    {
        var info = new PictureInfo(name, Box.Size, new SKPoint(Side / 2, Side / 2), SKRect.Empty, [new PicturePiece(Box, 0, SKRectI.Round(Box))]);
        // Disposing such a page leaves the shared image alone, because the page counts as broken.
        return new Picture(info, [new PicturePage(Image)]);
    }

    private static SKImage Draw()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side, SKImageInfo.PlatformColorType));
        using var ink = new SKPaint { Color = SKColors.White, StrokeWidth = 6, IsAntialias = true, Style = SKPaintStyle.Stroke };
        surface.Canvas.Clear(SKColors.Magenta);
        surface.Canvas.DrawRect(3, 3, Side - 6, Side - 6, ink);
        surface.Canvas.DrawLine(0, 0, Side, Side, ink);
        surface.Canvas.DrawLine(0, Side, Side, 0, ink);
        return surface.Snapshot();
    }
}
