using Engine.Objects;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>While its object is shown, a rim of light surrounds the figure or thing that the object belongs to.</summary>
public sealed class Glow : Component
{
    private const float Softness = 5;
    // The glow is soft, so low resolution is enough; a full-resolution blur would take the CPU longer than the rest of the frame.
    private const float PixelsPerUnit = 0.4f;

    // Even so the blur is the largest part of a frame's own work, and a soft rim may follow its figure a few frames late.
    private const int FramesPerImage = 4;

    private Drawable? _lit;
    private SKPaint? _paint;
    private SKImage? _image;
    private SKRect _imageBox;
    private long _imageFrame;

    public SKColor Color { get; set; } = new(0xFF, 0xE2, 0x8A);

    protected internal override void OnEnabled()
    {
        _lit = Object.GetInParents<Drawable>();
        if (_lit != null)
        {
            _lit.Light = this;
        }
    }

    protected internal override void OnDisabled()
    {
        if (_lit?.Light == this)
        {
            _lit.Light = null;
        }

        _image?.Dispose();
        _image = null;
    }

    protected internal override void OnDestroyed() => _paint?.Dispose();

    /// <summary>Draws the glow in the drawable's shape; the drawable itself is drawn over it next.</summary>
    internal void Draw(SKCanvas canvas, Drawable lit)
    {
        if (_image == null || Object.Loop.Time.Frame - _imageFrame >= FramesPerImage)
        {
            RenderImage(lit);
        }

        canvas.DrawImage(_image, _imageBox, new SKSamplingOptions(SKFilterMode.Linear));
    }

    private void RenderImage(Drawable lit)
    {
        var room = SKRect.Inflate(lit.Extent, Softness * 4, Softness * 4);
        using var surface = SKSurface.Create(new SKImageInfo((int)(room.Width * PixelsPerUnit) + 1, (int)(room.Height * PixelsPerUnit) + 1));
        surface.Canvas.Scale(PixelsPerUnit);
        surface.Canvas.Translate(-room.Left, -room.Top);
        surface.Canvas.SaveLayer(_paint ??= MakePaint(Color));
        lit.Draw(surface.Canvas);
        surface.Canvas.Restore();
        _image?.Dispose();
        _image = surface.Snapshot();
        _imageBox = SKRect.Create(room.Left, room.Top, _image.Width / PixelsPerUnit, _image.Height / PixelsPerUnit);
        _imageFrame = Object.Loop.Time.Frame;
    }

    // The blurred shape in one colour, and strong enough to have an edge.
    private static SKPaint MakePaint(SKColor color)
    {
        using var blurred = SKImageFilter.CreateBlur(Softness, Softness);
        using var strong = SKColorFilter.CreateColorMatrix(
            [0, 0, 0, 0, color.Red / 255f, 0, 0, 0, 0, color.Green / 255f, 0, 0, 0, 0, color.Blue / 255f, 0, 0, 0, 3 * color.Alpha / 255f, 0]);
        using var filter = SKImageFilter.CreateColorFilter(strong, blurred);
        return new SKPaint { ImageFilter = filter };
    }
}
