using System.Numerics;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>A component drawn by cameras. Sorted by layer, then order, then position in the tree.</summary>
public abstract class Drawable : Component
{
    public int SortingLayer { get; set; }

    public int SortingOrder { get; set; }

    /// <summary>Sorts it by its own layer and order among everything in the world, even inside a <see cref="SortingGroup"/>.</summary>
    public bool IgnoresSortingGroups { get; set; }

    internal virtual int DrawingOrder => SortingOrder;

    internal Glow? Light { get; set; }

    /// <summary>The bounds relative to the object's origin, in units, y downwards.</summary>
    public abstract SKRect Bounds { get; }

    /// <summary>The area it may draw on, used for culling.</summary>
    internal virtual SKRect Extent => Bounds;

    /// <summary>What it covers in the world, y upwards.</summary>
    public Box WorldBounds
    {
        get
        {
            var world = Flat.Upright * Flat.Of(Transform.WorldMatrix);
            return Cover(Bounds, world);
        }
    }

    /// <summary>Draws around the object's origin. One is a unit of the object, and y grows downwards as in all pictures.</summary>
    protected internal abstract void Draw(SKCanvas canvas);

    /// <summary>A component that throws while drawing is reported once and hidden; everything else is still drawn.</summary>
    internal static void Guard(Component component, SKCanvas canvas, Action<Component, SKCanvas> draw)
    {
        var saved = canvas.SaveCount;
        try
        {
            draw(component, canvas);
        }
        catch (Exception exception)
        {
            canvas.RestoreToCount(saved);
            EngineLog.Exception(exception);
            component.IsEnabled = false;
        }
    }

    internal static Box Cover(SKRect bounds, in Matrix3x2 place)
    {
        var center = Vector2.Transform(new Vector2(bounds.MidX, bounds.MidY), place);
        var (wide, tall) = (bounds.Width / 2, bounds.Height / 2);
        var half = new Vector2(
            (MathF.Abs(place.M11) * wide) + (MathF.Abs(place.M21) * tall),
            (MathF.Abs(place.M12) * wide) + (MathF.Abs(place.M22) * tall));
        return new Box(center - half, half * 2);
    }
}

/// <summary>Sorts its descendants among themselves and draws them as one unit.</summary>
public sealed class SortingGroup : Component
{
    public int SortingLayer { get; set; }

    public int SortingOrder { get; set; }
}
