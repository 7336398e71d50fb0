using System.Numerics;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Enlarges and lightens a thing's name plate while the pointer is over the thing or the plate and a click would use it.</summary>
public sealed class ThingHover : Component
{
    private const float HoverScale = 1.15f;
    private const float GrowSeconds = 0.1f;

    private readonly BoxCollider _thingArea = null!;
    private readonly BoxCollider _plateArea = null!;
    private readonly Image _plate = null!;
    private float _progress;

    protected override void OnUpdate()
    {
        var isHovered = IsHovered();
        var step = Object.Loop.Time.Delta / GrowSeconds;
        var progress = Math.Clamp(_progress + (isHovered ? step : -step), 0, 1);
        if (progress != _progress)
        {
            _progress = progress;
            _plate.Shade = isHovered ? Shade.Light : Shade.None;
            _plate.Transform.LocalScale = Vector3.One * float.Lerp(1, HoverScale, Easing.Smooth(progress));
        }
    }

    private bool IsHovered()
    {
        // The plate's area is enabled only while the thing takes taps.
        if (!_plateArea.IsEnabled || IIC.Find<IRuntimeDataStorage>()?.Get<Camera>() is not { } camera)
        {
            return false;
        }

        var input = Object.Loop.Input;
        var point = camera.ScreenToWorld(input.Position).AsVector2();
        return (_thingArea.Contains(point) || _plateArea.Contains(point)) && input.HitAt(input.Position) == null;
    }
}
