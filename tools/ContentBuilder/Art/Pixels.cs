/*
 * Holds a rendered bitmap together with the place it covers in drawing units, and offers the steps
 * that produce one. A caller gets a surface from NewSurface, draws on it in the units of its file,
 * then calls Trim or Whole to copy the result out before the surface is disposed. Cut splits a
 * wide result into strips. Trim and Cut both rely on Seen to find what is not empty.
 */
using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>A finished drawing without its empty edges.</summary>
/// <param name="Place">Where it lies in the units of its file.</param>
/// <param name="Margin">Pixels on every side that belong to its neighbours, so that no seam shows between them.</param>
internal sealed record Pixels(SKBitmap Bitmap, SKRect Place, int Margin = 0) : IDisposable
{
    private const int StripWidth = 1024;
    private const int StripMargin = 4;

    /// <summary>
    /// Maps a unit x to pixel (x - place.Left) * density: with Left -100 and density 1.5, x = -80
    /// lands on pixel 30. Sizes round up and are at least 1, so an empty place still gives a
    /// surface.
    /// </summary>
    public static SKSurface NewSurface(SKRect place, float density)
    {
        var size = new SKSizeI(Math.Max(1, (int)MathF.Ceiling(place.Width * density)), Math.Max(1, (int)MathF.Ceiling(place.Height * density)));
        var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear();
        surface.Canvas.Scale(density);
        surface.Canvas.Translate(-place.Left, -place.Top);
        return surface;
    }

    public static Pixels Whole(SKSurface surface, SKRect place)
    {
        using var all = BitmapOf(surface);
        return new Pixels(all.Copy(), place);
    }

    public static Pixels Trim(SKSurface surface, SKRect place, float density)
    {
        using var all = BitmapOf(surface);
        return Trim(all, place, density);
    }

    public static Pixels Trim(SKBitmap bitmap, SKRect place, float density)
    {
        var seen = Seen(bitmap);
        using var part = new SKBitmap();
        // The subset shares memory with the bitmap, so only its copy may leave this method.
        bitmap.ExtractSubset(part, seen);
        var left = place.Left + (seen.Left / density);
        var top = place.Top + (seen.Top / density);
        return new Pixels(part.Copy(), SKRect.Create(left, top, seen.Width / density, seen.Height / density));
    }

    /// <summary>Cuts a wide picture into strips, each without its empty edges.</summary>
    public static IReadOnlyList<Pixels> Cut(Pixels whole, float density)
    {
        var strips = new List<Pixels>();
        // Up to 1536 pixels stay whole; 1537 give two strips, of 768 and 769. Each strip ends
        // where the next begins, so no column is lost or doubled.
        var count = (int)MathF.Ceiling(whole.Bitmap.Width / (StripWidth * 1.5f));
        for (var index = 0; index < count; index++)
        {
            var (left, right) = (whole.Bitmap.Width * index / count, whole.Bitmap.Width * (index + 1) / count);
            using var strip = new SKBitmap();
            whole.Bitmap.ExtractSubset(strip, new SKRectI(left, 0, right, whole.Bitmap.Height));
            var seen = Seen(strip);
            // Seen reports an empty strip as one pixel. Such strips are dropped, but a picture
            // that is not divided keeps its pixel and still yields a piece.
            if (count > 1 && seen.Width * seen.Height == 1)
            {
                continue;
            }

            seen.Offset(left, 0);
            var place = SKRect.Create(whole.Place.Left + (seen.Left / density), whole.Place.Top + (seen.Top / density), seen.Width / density, seen.Height / density);
            // Place leaves out the margin; SheetWriter shrinks the cell by the same Margin, so
            // both describe the same pixels.
            strips.Add(new Pixels(CopyWithMargin(whole.Bitmap, seen), place, StripMargin));
        }

        // The strips are copies, so the whole is given up here and the caller must not use it
        // again.
        whole.Dispose();
        return strips;
    }

    // Beyond the edge of the whole picture its last pixels are repeated, because a repeating layer continues there too.
    private static SKBitmap CopyWithMargin(SKBitmap whole, SKRectI part)
    {
        var copy = new SKBitmap(whole.Info.WithSize(part.Width + (2 * StripMargin), part.Height + (2 * StripMargin)));
        using var canvas = new SKCanvas(copy);
        // Puts column part.Left of the whole at column 4 of the copy: for Left 768, the copy's
        // column 0 shows column 764, which belongs to the neighbour.
        using var shader = SKShader.CreateBitmap(whole, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, SKMatrix.CreateTranslation(StripMargin - part.Left, StripMargin - part.Top));
        using var paint = new SKPaint { BlendMode = SKBlendMode.Src, Shader = shader };
        canvas.DrawPaint(paint);
        return copy;
    }

    /// <summary>Returns the bounds of the non-empty pixels, or one pixel if the bitmap is empty.</summary>
    public static SKRectI Seen(SKBitmap bitmap)
    {
        var (width, height, size) = (bitmap.Width, bitmap.Height, bitmap.BytesPerPixel);
        var pixels = bitmap.GetPixelSpan();
        // Starts inside out, so that the first row with content sets all sides; Right stays 0 only
        // if nothing is found.
        var seen = new SKRectI(width, height, 0, 0);
        for (var y = 0; y < height; y++)
        {
            var row = pixels.Slice(y * bitmap.RowBytes, width * size);
            var first = row.IndexOfAnyExcept((byte)0);
            if (first < 0)
            {
                continue;
            }

            // Byte positions become pixels: with 4 bytes a pixel, byte 14 belongs to pixel 3.
            seen.Left = Math.Min(seen.Left, first / size);
            seen.Right = Math.Max(seen.Right, (row.LastIndexOfAnyExcept((byte)0) / size) + 1);
            seen.Top = Math.Min(seen.Top, y);
            seen.Bottom = y + 1;
        }

        return seen.Right == 0 ? new SKRectI(0, 0, 1, 1) : seen;
    }

    /// <summary>
    /// The bitmap borrows the surface's memory and is valid only while the surface lives, so
    /// callers copy from it.
    /// </summary>
    private static SKBitmap BitmapOf(SKSurface surface)
    {
        using var pixels = surface.PeekPixels();
        var bitmap = new SKBitmap();
        bitmap.InstallPixels(pixels);
        return bitmap;
    }

    public void Dispose() => Bitmap.Dispose();
}
