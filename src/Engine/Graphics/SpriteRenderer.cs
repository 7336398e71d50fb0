using Engine.Assets;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Shows a picture in the world, with the picture's own origin on the object.</summary>
public sealed class SpriteRenderer : Drawable
{
    public Picture? Picture { get; set; }

    public SKColor Color { get; set; } = SKColors.White;

    public Shade Shade { get; set; }

    /// <summary>Stretches the picture to this size, around the same origin; empty for its own size.</summary>
    public SKSize Size { get; set; }

    /// <summary>Moves the picture within its frame, in widths: what leaves on the left comes back on the right.</summary>
    public float TextureOffset { get; set; }

    public override SKRect Bounds => Picture == null ? SKRect.Empty : Frame(Picture);

    protected internal override void Draw(SKCanvas canvas)
    {
        if (Picture == null || Color.Alpha == 0)
        {
            return;
        }

        var (frame, paint) = (Frame(Picture), Tint.For(Color, Shade));
        var shift = TextureOffset - MathF.Floor(TextureOffset);
        if (shift == 0)
        {
            Picture.Draw(canvas, frame, paint);
            return;
        }

        canvas.Save();
        canvas.ClipRect(frame);
        frame.Offset(-shift * frame.Width, 0);
        Picture.Draw(canvas, frame, paint);
        frame.Offset(frame.Width, 0);
        Picture.Draw(canvas, frame, paint);
        canvas.Restore();
    }

    private SKRect Frame(Picture picture)
    {
        var (wide, tall) = Size.IsEmpty ? (1, 1) : (Size.Width / picture.Size.Width, Size.Height / picture.Size.Height);
        return SKRect.Create(-picture.Origin.X * wide, -picture.Origin.Y * tall, picture.Size.Width * wide, picture.Size.Height * tall);
    }
}
