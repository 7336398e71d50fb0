using Engine.Canvas;
using Engine.Graphics;
using SkiaSharp;

namespace Engine.Animation;

/// <summary>Shows a moving puppet on a canvas: its feet stand on the lower edge, and it is as high as its rectangle.</summary>
public sealed class PuppetImage : Graphic, IClipPlayer
{
    private static readonly Dictionary<string, Clip> NoClips = [];

    private Figure? _figure;

    public Puppet? Puppet
    {
        get => _figure?.Puppet;
        set => _figure = value == null ? null : Figure.Resting(value);
    }

    public Shade Shade { get; set; }

    /// <summary>Looks to the left.</summary>
    public bool IsFlipped { get; set; }

    public IReadOnlyDictionary<string, Clip> Clips => Puppet?.Clips ?? NoClips;

    public IReadOnlyList<string> Rests => Puppet?.Shape.Rests ?? [];

    public Clip? Clip => _figure?.Clip;

    public float Time => _figure?.Time ?? 0;

    public void Play(string clip) => _figure?.Play(clip);

    public void Play(Clip clip) => _figure?.Play(clip);

    protected internal override float Overhang => Rect.Size.X + Rect.Size.Y;

    // Windows move on while a battle is hurried or stands still.
    protected internal override void OnUpdate() => _figure?.Advance(Object.Loop.Time.RealDelta);

    protected internal override void Draw(SKCanvas canvas, SKSize size)
    {
        if (_figure == null)
        {
            return;
        }

        var shape = _figure.Puppet.Shape;
        var scale = size.Height / -shape.Top.Y;
        canvas.Save();
        canvas.Translate(size.Width / 2, size.Height);
        canvas.Scale(IsFlipped ? -scale : scale, scale);
        _figure.Draw(canvas, Tint.For(Color, Shade));
        canvas.Restore();
    }
}
