using Engine.Canvas;
using Engine.Graphics;
using SkiaSharp;

namespace Engine.Animation;

/// <summary>Shows a moving puppet on a canvas: its feet stand on the lower edge, and it is as high as its rectangle unless it has a <see cref="Zoom"/>.</summary>
public sealed class PuppetImage : Graphic, IClipPlayer
{
    private static readonly Dictionary<string, Clip> NoClips = [];

    private Figure? _figure;
    private HashSet<int>? _hidden;

    public Puppet? Puppet
    {
        get => _figure?.Puppet;
        set
        {
            _figure = value == null ? null : Figure.Resting(value);
            _hidden = null;
            if (value != null && IsLive)
            {
                Object.Loop.Screen.NewPuppets.Add(value);
            }
        }
    }

    /// <summary>A scale that keeps different puppets in proportion to each other; one that is too tall for the rectangle is shrunk. 0 for none.</summary>
    public float Zoom { get; set; }

    /// <summary>Names of parts that are not drawn. Names that the puppet doesn't have are ignored.</summary>
    public IReadOnlyList<string> HiddenParts
    {
        get;
        set
        {
            field = value;
            _hidden = null;
        }
    } = [];

    public Shade Shade { get; set; }

    /// <summary>Looks to the left.</summary>
    public bool IsFlipped { get; set; }

    public IReadOnlyDictionary<string, Clip> Clips => Puppet?.Clips ?? NoClips;

    public IReadOnlyList<string> Rests => Puppet?.Shape.Rests ?? [];

    public Clip? Clip => _figure?.Clip;

    public float Speed { get; set; } = 1;

    public float Time => _figure?.Time ?? 0;

    public void Play(string clip) => _figure?.Play(clip);

    public void Play(Clip clip) => _figure?.Play(clip);

    protected internal override float Overhang => Rect.Size.X + Rect.Size.Y;

    protected internal override void OnEnabled()
    {
        if (Puppet != null)
        {
            Object.Loop.Screen.NewPuppets.Add(Puppet);
        }
    }

    // Uses real time: windows animate normally while a battle is sped up or paused.
    protected internal override void OnUpdate() => _figure?.Advance(Object.Loop.Time.RealDelta * Speed);

    protected internal override void Draw(SKCanvas canvas, SKSize size)
    {
        if (_figure == null)
        {
            return;
        }

        var shape = _figure.Puppet.Shape;
        var scale = Math.Min(size.Height / -shape.Top.Y, Zoom > 0 ? Zoom : float.MaxValue);
        _hidden ??= [.. HiddenParts.Select(shape.IndexOf)];
        canvas.Save();
        canvas.Translate(size.Width / 2, size.Height);
        canvas.Scale(IsFlipped ? -scale : scale, scale);
        _figure.Draw(canvas, Tint.For(Color, Shade), _hidden);
        canvas.Restore();
    }
}
