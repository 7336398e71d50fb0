using System.Xml.Linq;
using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>Makes flat shapes look like sheets of paper: a light upper edge and a soft shadow, or a glow. The rules are those of <c>docs/art/world.md</c>.</summary>
internal static class Paper
{
    // Strong enough to see, and rough enough to find the place of a sheet quickly.
    private const float RoughScale = 1 / 8f;

    private static readonly SKColor Edge = SKColor.Parse("#FFF3DC");
    private static readonly SKColor Shadow = SKColor.Parse("#141627").WithAlpha(105);

    /// <summary>Draws every child of a part, layer or state as a sheet of its own.</summary>
    /// <param name="density">Pixels a unit.</param>
    /// <param name="depth">Strength of the shadows, 1 for a traveller.</param>
    /// <param name="edge">Strength of the light edges.</param>
    /// <param name="endsAtBox">Whether nothing is seen beyond the file's box, as in a place. Elsewhere shadows and glows reach over it.</param>
    public static Pixels Draw(Drawing drawing, XElement group, float density, float depth, float edge, bool endsAtBox = false)
    {
        var sheets = drawing.Sheets(group).Select(element => Sheet.Read(drawing, group, element, depth, edge)).ToList();
        var place = sheets.Aggregate(SKRect.Empty, (all, sheet) => all.IsEmpty ? sheet.Place : SKRect.Union(all, sheet.Place));
        if (endsAtBox)
        {
            place.Intersect(drawing.Box);
        }

        using var surface = Pixels.NewSurface(place, density);
        foreach (var sheet in sheets)
        {
            sheet.Draw(surface.Canvas);
            sheet.Dispose();
        }

        return Pixels.Trim(surface, place, density);
    }

    /// <param name="Place">All that it touches, with shadow or glow.</param>
    private sealed record Sheet(SKPicture Flat, SKPoint Corner, SKRect Place, float Glow, SKImageFilter? Filter) : IDisposable
    {
        public static Sheet Read(Drawing drawing, XElement group, XElement element, float depth, float edge)
        {
            var flat = drawing.Alone(group, element);
            var place = RoughPlace(flat);
            place.Offset(drawing.Box.Location);
            if (Drawing.Text(element, "data-light") != null)
            {
                var glow = drawing.Number(element, "data-light") ?? 0;
                return new Sheet(flat, drawing.Box.Location, SKRect.Inflate(place, glow * 3, glow * 3), glow, null);
            }

            switch (Drawing.Text(element, "data-paper"))
            {
                case "flat":
                    return new Sheet(flat, drawing.Box.Location, place, 0, null);
                case "deep":
                    depth *= 2.2f;
                    break;
                case null:
                    break;
                case var other:
                    throw drawing.Fault(element, $"data-paper must be 'flat' or 'deep', not '{other}'");
            }

            return new Sheet(flat, drawing.Box.Location, SKRect.Inflate(place, 13 * depth, 15 * depth), 0, CreateFilter(depth, edge));
        }

        public void Draw(SKCanvas canvas)
        {
            using var paint = new SKPaint();
            if (Glow > 0)
            {
                using var halo = SKImageFilter.CreateBlur(Glow, Glow);
                (paint.ImageFilter, paint.BlendMode) = (halo, SKBlendMode.Screen);
                DrawLayer(canvas, paint);
                DrawLayer(canvas, paint);
            }

            if (Filter == null)
            {
                canvas.DrawPicture(Flat, Corner);
                return;
            }

            paint.ImageFilter = Filter;
            DrawLayer(canvas, paint);
        }

        // Only the sheet's bounds are filtered: it is a small part of the picture.
        private void DrawLayer(SKCanvas canvas, SKPaint paint)
        {
            canvas.SaveLayer(Place, paint);
            canvas.DrawPicture(Flat, Corner);
            canvas.Restore();
        }

        private static SKImageFilter CreateFilter(float depth, float edge)
        {
            using var cream = SKColorFilter.CreateBlendMode(Edge.WithAlpha((byte)(255 * edge)), SKBlendMode.SrcIn);
            var lower = SKImageFilter.CreateOffset(0.5f, 2, null);
            var rim = SKImageFilter.CreateBlendMode(SKBlendMode.DstOut, SKImageFilter.CreateColorFilter(cream, null), lower);
            var lit = SKImageFilter.CreateBlendMode(SKBlendMode.SrcATop, SKImageFilter.CreateOffset(0, 0, null), rim);
            return SKImageFilter.CreateDropShadow(1.5f * depth, 4 * depth, 3.5f * depth, 3.5f * depth, Shadow, lit);
        }

        private static SKRect RoughPlace(SKPicture picture)
        {
            var size = picture.CullRect.Size;
            using var pixels = new SKBitmap(new SKImageInfo((int)(size.Width * RoughScale) + 2, (int)(size.Height * RoughScale) + 2, SKColorType.Alpha8));
            using (var canvas = new SKCanvas(pixels))
            {
                canvas.Clear();
                canvas.Scale(RoughScale);
                canvas.DrawPicture(picture);
            }

            var found = Pixels.Seen(pixels);
            return new SKRect((found.Left - 1) / RoughScale, (found.Top - 1) / RoughScale, (found.Right + 1) / RoughScale, (found.Bottom + 1) / RoughScale);
        }

        public void Dispose()
        {
            Flat.Dispose();
            Filter?.Dispose();
        }
    }
}
