using Engine.Objects;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>While its object is shown, a rim of light surrounds the figure or thing that the object belongs to.</summary>
public sealed class Glow : Component
{
    private const float Softness = 5;

    private Drawable? _lit;
    private SKPaint? _paint;

    public SKColor Color { get; set; } = new(0xFF, 0xE2, 0x8A);

    protected internal override void OnEnabled()
    {
        _paint ??= MakePaint(Color);
        _lit = Object.GetInParents<Drawable>();
        if (_lit != null)
        {
            _lit.Light = _paint;
        }
    }

    protected internal override void OnDisabled()
    {
        if (_lit?.Light == _paint)
        {
            _lit!.Light = null;
        }
    }

    protected internal override void OnDestroyed() => _paint?.Dispose();

    // The blurred shape in one colour, and strong enough to have an edge.
    private static SKPaint MakePaint(SKColor color)
    {
        using var blurred = SKImageFilter.CreateBlur(Softness, Softness);
        using var strong = SKColorFilter.CreateColorMatrix(
            [0, 0, 0, 0, color.Red / 255f, 0, 0, 0, 0, color.Green / 255f, 0, 0, 0, 0, color.Blue / 255f, 0, 0, 0, 4 * color.Alpha / 255f, 0]);
        using var filter = SKImageFilter.CreateColorFilter(strong, blurred);
        return new SKPaint { ImageFilter = filter };
    }
}
