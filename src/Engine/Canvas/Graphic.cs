using System.Numerics;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Canvas;

/// <summary>Something visible on a canvas.</summary>
public abstract class Graphic : Component
{
    public SKColor Color { get; set; } = SKColors.White;

    /// <summary>Whether the pointer hits it or passes through to what lies behind.</summary>
    public bool IsRaycastTarget { get; set; } = true;

    /// <summary>Offsets only what is drawn, not the rectangle or its children; for small motions of a control.</summary>
    public Vector2 Nudge { get; set; }

    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>How far it may be drawn beyond its rectangle: a shadow, an outline.</summary>
    protected internal virtual float Overhang => 24;

    /// <summary>Draws from the upper left corner of the rectangle, y downwards.</summary>
    protected internal abstract void Draw(SKCanvas canvas, SKSize size);
}

/// <summary>Fades its descendants as one layer and can disable input for all of them.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Whether the controls below can be used.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the pointer can hit its descendants.</summary>
    public bool BlocksRaycasts { get; set; } = true;

    /// <summary>
    /// Marks a screen that covers everything beneath it, which then need not be painted; while it fades in, what lies beneath stands still.
    /// </summary>
    public bool FillsScreen { get; init; }

    /// <summary>As it was in the last frame.</summary>
    internal float DrawnAlpha { get; set; }

    /// <summary>Whether every group that applies to the object, from itself upwards, satisfies the condition.</summary>
    internal static bool Allow(SceneObject? one, Func<CanvasGroup, bool> rule)
    {
        for (; one != null; one = one.Parent)
        {
            if (one.Get<CanvasGroup>() is { IsEnabled: true } group && !rule(group))
            {
                return false;
            }
        }

        return true;
    }

    protected internal override void OnEnabled()
    {
        if (FillsScreen)
        {
            DrawnAlpha = 0;
            Object.Loop.Screen.Covers.Add(this);
        }
    }

    protected internal override void OnDisabled() => Object.Loop.Screen.Covers.Remove(this);
}

/// <summary>Clips its descendants to its rectangle or to the shape of a picture.</summary>
public sealed class Mask : Component
{
    /// <summary>Radius of the corners; half of the size makes a circle.</summary>
    public float Corner { get; set; }

    /// <summary>The children show where this picture is solid.</summary>
    public Assets.Picture? Shape { get; set; }

    /// <summary>How far shadows of the children may reach beyond the edges, in units.</summary>
    public Edges Overhang { get; set; }
}
