using System.Numerics;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;
using static Client.Scenes.InputController;

namespace Client.Scenes;

/// <summary>Enlarges and lightens a thing's name plate while a click would use the thing, or for a moment to point at it.</summary>
public sealed class ThingHover : Component
{
    private const float HoverScale = 1.15f;
    private const float GrowSeconds = 0.1f;
    private const float BeckonSeconds = 0.4f;

    private readonly BoxCollider _thingArea = null!;
    private readonly BoxCollider _plateArea = null!;
    private readonly Image _plate = null!;
    private float _progress;
    private float _beckonLeft;

    public void Beckon() => _beckonLeft = BeckonSeconds;

    /// <summary>Whether a point of the world lies on the thing or on its name plate.</summary>
    public bool Contains(Vector2 point) => _thingArea.Contains(point) || _plateArea.Contains(point);

    protected override void OnUpdate()
    {
        _beckonLeft -= Object.Loop.Time.Delta;
        var isHovered = _beckonLeft > 0 || IsHovered();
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
        var pixel = Object.Loop.Input.Position;
        // The plate's area is enabled only while the thing takes taps.
        if (!_plateArea.IsEnabled || IIC.Find<IInteractionControl>() is not { TakesTaps: true } things || Object.Loop.Input.HitAt(pixel) != null)
        {
            return false;
        }

        // At the screen's edges a press walks on, and takes the way at which the team stands.
        var input = IIC.Get<IInputController>();
        if (input.EdgeAt(pixel) is not DirectionType.None and var edge)
        {
            return things.StopAt(edge) == _thingArea.Object.Get<TapActivation>()!.InstanceId;
        }

        var point = IIC.Get<IRuntimeDataStorage>().Get<Camera>().ScreenToWorld(pixel).AsVector2();
        return Contains(point) && input.TargetAt(pixel) is { } target && (target == _thingArea.Object || target == _plateArea.Object);
    }
}
