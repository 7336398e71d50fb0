using System.Numerics;
using Engine.Graphics;
using Engine.Objects;

namespace Engine.Canvas;

public enum CanvasMode
{
    /// <summary>On the screen, over everything that cameras show.</summary>
    Screen,

    /// <summary>Fills the view of a camera and is sorted among what it shows.</summary>
    Camera,

    /// <summary>Stands in the world, like a sprite.</summary>
    World,
}

/// <summary>
/// Draws the tree below it in the order in which it is written. One that fills the screen is at least 1920 x 1080 units large; the longer
/// side grows with the window.
/// </summary>
public sealed class UiCanvas : Component
{
    public static readonly Vector2 DesignSize = new(1920, 1080);

    private readonly HashSet<RectTransform> _changed = [];
    private readonly List<RectTransform> _settling = [];
    private IDisposable? _layout;

    public CanvasMode Mode { get; set; }

    /// <summary>The camera for modes that need one; defaults to the main camera.</summary>
    public Camera? Camera { get; set; }

    public int SortingLayer { get; set; }

    public int SortingOrder { get; set; }

    /// <summary>Sorts a nested canvas by its own layer and order among all canvases instead of by tree order.</summary>
    public bool OverridesSorting { get; set; }

    /// <summary>Sorts a world canvas by its own layer and order among everything in the world, even inside a <see cref="SortingGroup"/>.</summary>
    public bool IgnoresSortingGroups { get; set; }

    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>The outermost canvas that this one is in, or itself.</summary>
    public UiCanvas Root => Object.Parent?.GetInParents<UiCanvas>()?.Root ?? this;

    /// <summary>Whether it is drawn separately from its parent canvas.</summary>
    internal bool IsOwnSheet => OverridesSorting || Root == this;

    /// <summary>Turns units of this canvas's world into pixels of the screen.</summary>
    internal Matrix3x2 ToPixels
    {
        get
        {
            var root = Root;
            if (root.Mode != CanvasMode.Screen && root.SeenBy is { } camera)
            {
                return camera.ToPixels;
            }

            var screen = Object.Loop.Screen.Size;
            var scale = Scale(screen);
            return Matrix3x2.CreateScale(scale, -scale) * Matrix3x2.CreateTranslation(screen / 2);
        }
    }

    internal Camera? SeenBy => Camera ?? Object.Loop.Screen.MainCamera;

    /// <summary>Turns a pixel of the screen into a point of the rectangle, around its pivot.</summary>
    public static Vector2 ToLocal(RectTransform rect, Vector2 pixel)
    {
        var canvas = rect.Object.GetInParents<UiCanvas>();
        var place = Flat.Of(rect.WorldMatrix) * (canvas?.ToPixels ?? Matrix3x2.Identity);
        return Matrix3x2.Invert(place, out var inverse) ? Vector2.Transform(pixel, inverse) : default;
    }

    /// <summary>Turns a point of the rectangle, around its pivot, into a pixel of the screen.</summary>
    public static Vector2 ToScreen(RectTransform rect, Vector2 point)
    {
        var canvas = rect.Object.GetInParents<UiCanvas>();
        return Vector2.Transform(point, Flat.Of(rect.WorldMatrix) * (canvas?.ToPixels ?? Matrix3x2.Identity));
    }

    /// <summary>Returns the topmost raycast target of this canvas at a screen pixel.</summary>
    public SceneObject? Raycast(Vector2 pixel) => IsLive ? HitTest.Find(this, pixel) : null;

    /// <summary>Marks a rectangle's layout as dirty; it is rebuilt once, before the frame is drawn.</summary>
    public static void MarkLayout(RectTransform? rect)
    {
        if (Layout.IsPlacing || rect?.Object == null)
        {
            return;
        }

        // A rectangle placed by a group is laid out by that group, so walk up to the outermost one.
        var root = rect;
        for (var above = rect.ParentRect; above != null; above = above.ParentRect)
        {
            if (above.Object.Get<LayoutGroup>() != null || above.Object.Get<SizeFitter>() != null)
            {
                root = above;
            }
        }

        // A disabled canvas never empties its set and would keep destroyed rectangles alive. It is laid out as a whole when it is enabled.
        if (root.Object.GetInParents<UiCanvas>()?.Root is { } canvas)
        {
            canvas._changed.Add(canvas.IsLive ? root : canvas.Rect);
        }
    }

    /// <summary>Rebuilds a rectangle's layout now, for code that needs the resulting sizes.</summary>
    public static void RebuildLayout(RectTransform rect)
    {
        rect.Object.GetInParents<UiCanvas>()?.FitScreen();
        Layout.Rebuild(rect);
    }

    /// <summary>Rebuilds the layout now unless nothing has changed since the last frame.</summary>
    internal static void SettleLayout(RectTransform rect)
    {
        if (rect.Object.GetInParents<UiCanvas>()?.Root._changed.Count > 0)
        {
            RebuildLayout(rect);
        }
    }

    protected internal override void OnEnabled()
    {
        Object.Loop.Screen.Canvases.Add(this);
        if (Root == this)
        {
            _changed.Add(Rect);
            _layout = Object.Loop.OnLayout(Settle);
        }
    }

    protected internal override void OnDisabled()
    {
        Object.Loop.Screen.Canvases.Remove(this);
        _layout?.Dispose();
        _layout = null;
    }

    private static float Scale(Vector2 screen) => Math.Min(screen.X / DesignSize.X, screen.Y / DesignSize.Y);

    private void Settle()
    {
        FitScreen();
        if (_changed.Count == 0)
        {
            return;
        }

        _settling.Clear();
        foreach (var rect in _changed)
        {
            if (!rect.Object.IsDestroyed && !IsInside(rect))
            {
                _settling.Add(rect);
            }
        }

        _changed.Clear();
        _settling.ForEach(Layout.Rebuild);
    }

    // A rectangle inside another dirty one is rebuilt with it.
    private bool IsInside(RectTransform rect)
    {
        for (var above = rect.ParentRect; above != null; above = above.ParentRect)
        {
            if (_changed.Contains(above))
            {
                return true;
            }
        }

        return false;
    }

    private void FitScreen()
    {
        if (Mode == CanvasMode.World || Root != this)
        {
            return;
        }

        var screen = Object.Loop.Screen.Size;
        var isWide = screen.X * DesignSize.Y >= screen.Y * DesignSize.X;
        Rect.SizeDelta = isWide ? DesignSize with { X = DesignSize.Y * screen.X / screen.Y } : DesignSize with { Y = DesignSize.X * screen.Y / screen.X };
        if (Mode == CanvasMode.Camera && SeenBy is { } camera)
        {
            Rect.Position = camera.Transform.Position with { Z = Rect.Position.Z };
            Rect.EulerAngles = camera.Transform.EulerAngles;
            var scale = camera.ViewSize.Y / Rect.Height;
            Rect.LocalScale = new Vector3(scale, scale, 1);
        }
    }
}
