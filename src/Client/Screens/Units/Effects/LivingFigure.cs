using System.Numerics;
using Engine.Animation;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;
using SkiaSharp;

namespace Client.Screens.Units;

/// <summary>A moving puppet on its shadow. It stands on the lower edge of its rectangle and shrinks when it would not fit.</summary>
public sealed class LivingFigure : Component
{
    private const string FidgetClip = "fidget";
    private const string VictoryClip = "victory";
    private const string HeadPart = "head";

    // A figure is centred on its body rather than on its outline, so a scarf or a kite may reach out further.
    private const float Centring = 0.45f;

    private static readonly SKColor SilhouetteColor = new(0x26, 0x23, 0x45);

    private readonly PuppetImage _figure = null!;
    private readonly Animator _animator = null!;

    /// <summary>Carries figure and shadow; its pivot is at the feet.</summary>
    private readonly RectTransform _feet = null!;

    private readonly float _zoom = 1;

    /// <summary>From the feet to the middle of the head, as shown.</summary>
    public float HeadHeight => _figure.Puppet is { } puppet && puppet.IndexOf(HeadPart) is >= 0 and var head ? -puppet.Pictures[head].Drawn.MidY * _feet.LocalScale.Y : 0;

    public void Show(string puppetName, bool isSilhouette = false)
    {
        _figure.Puppet = Object.Loop.Assets.Get<Puppet>(puppetName);
        _figure.Shade = isSilhouette ? Shade.Flat : Shade.None;
        _figure.Color = isSilhouette ? SilhouetteColor : SKColors.White;
        Fit(_figure.Puppet);
    }

    public void Cheer() => Play(VictoryClip);

    public void Fidget()
    {
        if (_animator.Tag != FidgetClip)
        {
            Play(FidgetClip);
        }
    }

    protected override void OnCreated()
    {
        if (_figure.Puppet is { } puppet)
        {
            Fit(puppet);
        }
    }

    private void Play(string clip)
    {
        if (_figure.Clips.ContainsKey(clip))
        {
            _animator.SetTrigger(clip);
        }
    }

    private void Fit(Puppet puppet)
    {
        var outline = puppet.Pictures.Select(part => part.Drawn).Aggregate(SKRect.Union);
        var scale = Math.Min(_zoom, ((RectTransform)Transform).Height / -outline.Top);
        _feet.LocalScale = new Vector3(scale, scale, 1);
        _feet.AnchoredPosition = new Vector2(outline.MidX * scale * (_figure.IsFlipped ? Centring : -Centring), 0);
    }
}
