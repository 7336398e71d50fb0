using Engine.Graphics;
using SkiaSharp;

namespace Engine.Animation;

/// <summary>Shows a puppet that plays its clips, with its feet on the object. It faces right; a turn of 180 degrees about y mirrors it.</summary>
public sealed class PuppetRenderer : Drawable, IClipPlayer
{
    private static readonly Dictionary<string, Clip> NoClips = [];

    private Figure? _figure;
    private HashSet<int> _hidden = [];

    public Puppet? Puppet
    {
        get => _figure?.Puppet;
        set
        {
            _figure = value == null ? null : Figure.Resting(value, Phase);
            _hidden = [];
            if (value != null)
            {
                Object?.Loop.Screen.NewPuppets.Add(value);
            }
        }
    }

    /// <summary>Tints the whole figure; alpha fades it as one layer.</summary>
    public SKColor Color { get; set; } = SKColors.White;

    public Shade Shade { get; set; }

    /// <summary>Playback speed; 1 is normal.</summary>
    public float Speed { get; set; } = 1;

    public IReadOnlyDictionary<string, Clip> Clips => Puppet?.Clips ?? NoClips;

    public IReadOnlyList<string> Rests => Puppet?.Shape.Rests ?? [];

    public Clip? Clip => _figure?.Clip;

    public float Time => _figure?.Time ?? 0;

    /// <summary>From the feet to the top, and as far to both sides of the body; a scarf on one side does not move its middle.</summary>
    public override SKRect Bounds
    {
        get
        {
            if (Puppet is not { Shape: var shape })
            {
                return SKRect.Empty;
            }

            var half = Math.Min(shape.Hit.X - shape.Box.Left, shape.Box.Right - shape.Hit.X);
            return new SKRect(shape.Hit.X - half, shape.Top.Y, shape.Hit.X + half, 0);
        }
    }

    // Leaps and weapons reach beyond the drawn pose.
    internal override SKRect Extent => Puppet is { Shape.Box: var box } ? SKRect.Inflate(box, box.Width / 4, box.Height / 4) : SKRect.Empty;

    public void Play(string clip) => _figure?.Play(clip);

    public void Play(Clip clip) => _figure?.Play(clip);

    /// <summary>Shows the clip at the given time, without a cross-fade.</summary>
    public void Show(Clip clip, float time) => _figure?.Show(clip, time);

    /// <summary>Shows or hides one part, such as the sign above a character who has news.</summary>
    public void ShowPart(string part, bool isShown)
    {
        if (Puppet?.IndexOf(part) is >= 0 and var index)
        {
            _ = isShown ? _hidden.Remove(index) : _hidden.Add(index);
        }
    }

    // Its pixels may have been released while it was hidden.
    protected internal override void OnEnabled()
    {
        if (Puppet is { } puppet)
        {
            Object.Loop.Screen.NewPuppets.Add(puppet);
        }
    }

    protected internal override void OnUpdate() => _figure?.Advance(Object.Loop.Time.Delta * Speed);

    protected internal override void Draw(SKCanvas canvas) => _figure?.Draw(canvas, Tint.For(Color, Shade), _hidden);

    // The phase is deterministic for an object, so previews can be compared.
    private float Phase => Object == null ? 0 : Object.Name.Append((char)Object.SiblingIndex).Aggregate(7, (hash, letter) => ((hash * 31) + letter) % 997) / 997f;
}
