using SkiaSharp;

namespace Engine.Assets;

/// <summary>A picture of the game, cut from pages that may hold many. Its pixels are loaded when it is first drawn.</summary>
public sealed class Picture(PictureInfo info, IReadOnlyList<PicturePage> pages)
{
    private const float Near = 500;

    public string Name => info.Name;

    /// <summary>In units, without the margin that its shadow needs.</summary>
    public SKSize Size => info.Size;

    /// <summary>Where the drawing's own origin lies, from the upper left corner: the feet of a thing, the middle of an icon.</summary>
    public SKPoint Origin => info.Origin;

    /// <summary>Left, top, right and bottom of what keeps its size when the picture is stretched. Empty: all is stretched.</summary>
    public SKRect Borders => info.Borders;

    /// <summary>
    /// The drawn bounds, including the shadow and excluding empty edges, relative to the drawing's origin; y grows downwards.
    /// </summary>
    public SKRect Drawn { get; } = info.Pieces
        .Select(piece => SKRect.Create(piece.Drawn.Left - info.Origin.X, piece.Drawn.Top - info.Origin.Y, piece.Drawn.Width, piece.Drawn.Height))
        .Aggregate(SKRect.Union);

    /// <summary>The smallest box in which a picture that can be stretched keeps its corners as they are.</summary>
    internal SKSize Least => Borders.IsEmpty ? default : new(
        Borders.Left + Borders.Right + info.Size.Width - info.Pieces[0].Drawn.Width,
        Borders.Top + Borders.Bottom + info.Size.Height - info.Pieces[0].Drawn.Height);

    /// <summary>Whether it fills its whole size with opaque pixels, as far as is known without loading them.</summary>
    internal bool IsOpaque => Borders.IsEmpty && pages.All(static page => page.IsOpaque) && Drawn.Width >= Size.Width && Drawn.Height >= Size.Height;

    internal IReadOnlyList<PicturePage> Pages => pages;

    /// <summary>The image, source rectangle and pixels per unit, for batched drawing.</summary>
    internal (SKImage Image, SKRect Cell, float Density) Pixels
    {
        get
        {
            var image = pages[0].Image;
            var (drawn, _, cell) = info.Pieces[0];
            return pages[0].IsBroken ? (image, Placeholder.Box, 1) : (image, cell, cell.Width / drawn.Width);
        }
    }

    /// <summary>Starts decoding its pixels on other threads, so that the first frame that shows it is not late.</summary>
    /// <inheritdoc cref="PicturePage.Prepare" path="/param"/>
    public void Prepare(bool isUrgent = true)
    {
        for (var index = 0; index < pages.Count; index++)
        {
            pages[index].Prepare(isUrgent);
        }
    }

    /// <summary>Keeps its pixels in memory, for a picture that is shown without being drawn from them.</summary>
    internal void Keep()
    {
        for (var index = 0; index < pages.Count; index++)
        {
            pages[index].Age = 0;
        }
    }

    /// <summary>Draws the picture at its native size, with its origin at the canvas origin; y grows downwards.</summary>
    public void Draw(SKCanvas canvas, SKPaint? paint = null) =>
        DrawWhole(canvas, SKRect.Create(-info.Origin.X, -info.Origin.Y, info.Size.Width, info.Size.Height), paint);

    /// <summary>Fills the box, whose y grows downwards; the shadow may reach beyond it. A smooth paint would show seams between the borders.</summary>
    public void Draw(SKCanvas canvas, SKRect box, SKPaint? paint = null)
    {
        if (Borders == SKRect.Empty)
        {
            DrawWhole(canvas, box, paint);
        }
        else
        {
            DrawStretched(canvas, box, paint);
        }
    }

    /// <summary>What <see cref="Draw(SKCanvas, SKRect, SKPaint?)"/> covers: the box, and the shadow beyond it.</summary>
    internal SKRect Reach(SKRect box)
    {
        if (Borders != SKRect.Empty)
        {
            return StretchedReach(box).Outer;
        }

        var (wide, tall) = (box.Width / info.Size.Width, box.Height / info.Size.Height);
        return SKRect.Create(
            box.Left + ((Drawn.Left + info.Origin.X) * wide),
            box.Top + ((Drawn.Top + info.Origin.Y) * tall),
            Drawn.Width * wide,
            Drawn.Height * tall);
    }

    private void DrawWhole(SKCanvas canvas, SKRect box, SKPaint? paint)
    {
        var (wide, tall) = (box.Width / info.Size.Width, box.Height / info.Size.Height);
        for (var index = 0; index < info.Pieces.Count; index++)
        {
            var (drawn, _, cell) = info.Pieces[index];
            var target = SKRect.Create(box.Left + (drawn.Left * wide), box.Top + (drawn.Top * tall), drawn.Width * wide, drawn.Height * tall);
            // Off-screen pieces are not loaded until the view comes near them.
            if (canvas.QuickReject(target))
            {
                if (info.Pieces.Count > 1 && !canvas.QuickReject(SKRect.Inflate(target, Near, 0)))
                {
                    pages[index].Prepare(isUrgent: false);
                }
            }
            else
            {
                var image = pages[index].Image;
                canvas.DrawImage(image, pages[index].IsBroken ? Placeholder.Box : cell, target, Sampling(canvas, target.Width / cell.Width), paint);
            }
        }
    }

    /// <summary>Corners keep their size, edges grow in one direction, and the middle in both.</summary>
    private void DrawStretched(SKCanvas canvas, SKRect box, SKPaint? paint)
    {
        var borders = info.Borders;
        var (outer, scale) = StretchedReach(box);
        if (canvas.QuickReject(outer))
        {
            return;
        }

        var (image, cell, density) = Pixels;
        Span<float> fromX = [cell.Left, cell.Left + (borders.Left * density), cell.Right - (borders.Right * density), cell.Right];
        Span<float> fromY = [cell.Top, cell.Top + (borders.Top * density), cell.Bottom - (borders.Bottom * density), cell.Bottom];
        Span<float> toX = [outer.Left, outer.Left + (borders.Left * scale), outer.Right - (borders.Right * scale), outer.Right];
        Span<float> toY = [outer.Top, outer.Top + (borders.Top * scale), outer.Bottom - (borders.Bottom * scale), outer.Bottom];
        var sampling = Sampling(canvas, scale / density);
        for (var row = 0; row < 3; row++)
        {
            var (top, bottom) = Taken(fromY, toY, row, density / scale);
            for (var column = 0; column < 3; column++)
            {
                var target = new SKRect(toX[column], toY[row], toX[column + 1], toY[row + 1]);
                if (target.Width > 0 && target.Height > 0)
                {
                    var (left, right) = Taken(fromX, toX, column, density / scale);
                    canvas.DrawImage(image, new SKRect(left, top, right, bottom), target, sampling, paint);
                }
            }
        }
    }

    private (SKRect Outer, float Scale) StretchedReach(SKRect box)
    {
        var (drawn, borders) = (info.Pieces[0].Drawn, info.Borders);
        // A picture with side borders only, such as a button, scales with its height, so its ends keep their shape.
        var zoom = borders is { Top: 0, Bottom: 0 } ? box.Height / info.Size.Height : 1;
        // A box smaller than its borders shrinks them evenly, and the shadow with them.
        var scale = Math.Min(zoom, Math.Min(Ratio(box.Width, Least.Width), Ratio(box.Height, Least.Height)));
        var outer = new SKRect(
            box.Left + (drawn.Left * scale),
            box.Top + (drawn.Top * scale),
            box.Right + ((drawn.Right - info.Size.Width) * scale),
            box.Bottom + ((drawn.Bottom - info.Size.Height) * scale));
        return (outer, scale);
    }

    // The area between the borders is uniform. In a small target only part of it is used, because squeezing would blur it.
    private static (float Start, float End) Taken(ReadOnlySpan<float> from, ReadOnlySpan<float> to, int part, float pixelsPerUnit)
    {
        var (start, end) = (from[part], from[part + 1]);
        var needed = Math.Max(1, (to[part + 1] - to[part]) * pixelsPerUnit);
        var spare = part == 1 ? Math.Max(0, end - start - needed) / 2 : 0;
        return (start + spare, end - spare);
    }

    private static float Ratio(float room, float needed) => needed > 0 ? room / needed : float.PositiveInfinity;

    // Mipmaps blur slightly, so they are used only below half size. Blending two levels would be twenty times slower on the CPU.
    private static SKSamplingOptions Sampling(SKCanvas canvas, float unitsPerPixel)
    {
        var matrix = canvas.TotalMatrix;
        var scale = MathF.Sqrt((matrix.ScaleX * matrix.ScaleX) + (matrix.SkewY * matrix.SkewY));
        return new SKSamplingOptions(SKFilterMode.Linear, MathF.Abs(unitsPerPixel) * scale < 0.45f ? SKMipmapMode.Nearest : SKMipmapMode.None);
    }
}

/// <param name="Name">The name by which the game requests it.</param>
/// <param name="Size">In units, without the margin that the shadow needs.</param>
/// <param name="Origin">From the upper left corner.</param>
/// <param name="Borders">What keeps its size when the picture is stretched, measured from the edges of its only piece.</param>
/// <param name="Pieces">One, or several side by side for a picture that is never seen as a whole.</param>
public sealed record PictureInfo(string Name, SKSize Size, SKPoint Origin, SKRect Borders, IReadOnlyList<PicturePiece> Pieces);

/// <param name="Drawn">What is drawn, from the upper left corner of the picture: with the shadow, without empty edges.</param>
/// <param name="Page">Number of the page that holds its pixels.</param>
/// <param name="Cell">Its pixels on that page.</param>
public readonly record struct PicturePiece(SKRect Drawn, int Page, SKRectI Cell);
