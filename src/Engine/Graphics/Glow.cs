using Engine.Objects;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>While its object is shown, a rim of light surrounds the figure or thing that the object belongs to.</summary>
public sealed class Glow : Component
{
    // The glow is soft, so a low resolution is enough, and it may follow its figure a frame late.
    private const float PixelsPerUnit = 0.3f;
    private const int FramesPerImage = 2;
    private const float MarginUnits = 20;

    // Three passes over three pixels come close to a Gaussian blur of 5 units.
    private const int BlurPasses = 3;

    // The blurred shape is made this many times as opaque, so that it has an edge.
    private const int Strength = 3;

    private Drawable? _lit;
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
        var box = SKRect.Inflate(lit.Extent, MarginUnits, MarginUnits);
        using var bitmap = new SKBitmap((int)(box.Width * PixelsPerUnit) + 1, (int)(box.Height * PixelsPerUnit) + 1);
        DrawShape(lit, box, bitmap);
        AlphaBlur.Apply(bitmap, BlurPasses, Strength, Color);
        bitmap.SetImmutable();

        _image?.Dispose();
        _image = SKImage.FromBitmap(bitmap);
        _imageBox = SKRect.Create(box.Left, box.Top, bitmap.Width / PixelsPerUnit, bitmap.Height / PixelsPerUnit);
        _imageFrame = Object.Loop.Time.Frame;
    }

    // Recorded at full size and then scaled down. Drawing it small directly would build mipmaps, which takes longer than a frame.
    private static void DrawShape(Drawable lit, SKRect box, SKBitmap bitmap)
    {
        using var recorder = new SKPictureRecorder();
        lit.Draw(recorder.BeginRecording(box));
        using var shape = recorder.EndRecording();
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(PixelsPerUnit);
        canvas.DrawPicture(shape, -box.Left, -box.Top);
    }
}
