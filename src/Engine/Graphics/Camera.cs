using System.Numerics;
using Engine.Canvas;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>An orthographic camera that fills the screen. Its queries also work while it is inactive.</summary>
public sealed class Camera : Component
{
    private int _order;

    /// <summary>Half of the visible height, in units.</summary>
    public float OrthographicSize { get; set; } = 540;

    /// <summary>
    /// On a screen narrower than this (width by height) the camera keeps the width it would show at this shape and shows more above and
    /// below. 16/9 with a size of 540 gives at least 1920 units; a zoom scales both alike.
    /// </summary>
    public float MinimumAspect { get; set; }

    /// <summary>Cameras with a higher order draw over the others.</summary>
    public int Order
    {
        get => _order;
        set
        {
            _order = value;
            if (IsLive)
            {
                Screen.Remove(this);
                Screen.Add(this);
            }
        }
    }

    /// <summary>Whether it is a scene's own camera; one that outlives scenes is not.</summary>
    public bool IsMain { get; set; } = true;

    /// <summary>Fills the screen before the camera draws; none by default.</summary>
    public SKColor Background { get; set; } = SKColors.Empty;

    public float Aspect => Screen.Size.X / Screen.Size.Y;

    /// <summary>Units.</summary>
    public Vector2 ViewSize => new Vector2(Aspect, 1) * (2 * OrthographicSize * Math.Max(1, MinimumAspect / Aspect));

    /// <summary>What it sees, when it is not turned.</summary>
    public Box View => new(new Vector2(Transform.Position.X, Transform.Position.Y) - (ViewSize / 2), ViewSize);

    private Screen Screen => Object.Loop.Screen;

    /// <summary>Turns places in the world into pixels.</summary>
    internal Matrix3x2 ToPixels
    {
        get
        {
            var scale = Screen.Size.Y / ViewSize.Y;
            var world = Flat.Of(Transform.WorldMatrix);
            // Only position and rotation matter; scaling a camera does not zoom it.
            var turn = MathF.Atan2(world.M12, world.M11);
            return Matrix3x2.CreateTranslation(-world.Translation)
                * Matrix3x2.CreateRotation(-turn)
                * Matrix3x2.CreateScale(scale, -scale)
                * Matrix3x2.CreateTranslation(Screen.Size / 2);
        }
    }

    public Vector2 WorldToScreen(Vector3 point) => Vector2.Transform(new Vector2(point.X, point.Y), ToPixels);

    /// <summary>The point lies in the plane z = 0.</summary>
    public Vector3 ScreenToWorld(Vector2 pixel)
    {
        Matrix3x2.Invert(ToPixels, out var inverse);
        return new Vector3(Vector2.Transform(pixel, inverse), 0);
    }

    /// <summary>From (0, 0) in the lower left corner of the view to (1, 1).</summary>
    public Vector2 WorldToViewport(Vector3 point) => ScreenToViewport(WorldToScreen(point));

    public Vector3 ViewportToWorld(Vector2 point) => ScreenToWorld(new Vector2(point.X, 1 - point.Y) * Screen.Size);

    public Vector2 ScreenToViewport(Vector2 pixel) => new(pixel.X / Screen.Size.X, 1 - (pixel.Y / Screen.Size.Y));

    protected internal override void OnEnabled() => Screen.Add(this);

    protected internal override void OnDisabled() => Screen.Remove(this);
}
