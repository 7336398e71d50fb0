using Engine.Canvas;
using Engine.Objects;

namespace Client.Hud;

/// <summary>Makes its image lag behind another image's fill, so what a bar has just lost stays visible for a moment.</summary>
public sealed class FillTrail : Component
{
    private const float HoldSeconds = 0.3f, FillPerSecond = 4;

    private readonly Image _follows = null!;
    private Image _image = null!;
    private float _heldSeconds;

    protected override void OnEnabled()
    {
        _image = Object.Get<Image>()!;
        _image.FillAmount = 0;
    }

    protected override void OnLateUpdate()
    {
        var delta = Object.Loop.Time.Delta;
        _heldSeconds = _image.FillAmount > _follows.FillAmount ? _heldSeconds + delta : 0;
        var shrink = _heldSeconds > HoldSeconds ? FillPerSecond * delta : 0;
        _image.FillAmount = Math.Max(_follows.FillAmount, _image.FillAmount - shrink);
    }
}
