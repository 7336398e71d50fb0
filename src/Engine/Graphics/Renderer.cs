/*
 * Paints one frame in painter's order. Each camera collects the active scene tree into a list of
 * items, where a sorting group becomes a nested list, then sorts and draws it; canvases in screen
 * mode follow after the last camera and so lie on top. The fields hold the state of the current
 * frame or camera, so the matrices and the view must be set before any item is drawn, and one
 * renderer can't draw two frames at once.
 */
using System.Numerics;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Draws everything that a loop's cameras and canvases show: into the window, or off screen for tests and previews.</summary>
public sealed class Renderer(GameLoop loop)
{
    /// <summary>
    /// Emptied lists for reuse, so that frames don't allocate new ones; Draw returns each list here
    /// after painting it.
    /// </summary>
    private readonly Stack<List<Item>> _lists = new();
    private readonly Backdrop _backdrop = new(loop.Screen);
    private readonly CanvasPainter _painter = new();
    /// <summary>
    /// The current camera's outermost list, which takes whatever ignores sorting groups, however
    /// deep in the tree it is found.
    /// </summary>
    private List<Item> _topLevel = [];
    private Matrix3x2 _surface;
    private Matrix3x2 _toSurface;
    private Box _view;

    /// <summary>The canvas must be as large as the screen; for another size, scale it first.</summary>
    public void Draw(SKCanvas canvas)
    {
        PreparePictures();
        _backdrop.Begin();
        loop.Screen.StillCopies?.BeginFrame();
        // Kept because drawables replace the canvas matrix instead of adding to it. A caller's
        // scale of 0.5 would otherwise be lost.
        _surface = Flat.FromSkia(canvas.TotalMatrix);
        canvas.Save();
        foreach (var camera in loop.Screen.Cameras)
        {
            Draw(canvas, camera);
        }

        DrawSheets(canvas);
        canvas.Restore();
    }

    // A window that opens needs many pages at once. Drawing would decode them one after the other; this decodes them in parallel.
    private void PreparePictures()
    {
        foreach (var image in loop.Screen.ChangedImages)
        {
            image.Picture?.Prepare();
        }

        foreach (var puppet in loop.Screen.NewPuppets)
        {
            puppet.Prepare();
        }

        loop.Screen.ChangedImages.Clear();
        loop.Screen.NewPuppets.Clear();
    }

    private void Draw(SKCanvas canvas, Camera camera)
    {
        if (camera.Background.Alpha > 0 && !_backdrop.IsHiding)
        {
            canvas.DrawColor(camera.Background);
        }

        _toSurface = camera.ToPixels * _surface;
        var view = camera.ViewSize;
        // The view as an upright box in world units. An unturned camera at (5, 0) that sees 16 by
        // 9 gets x from -3 to 13 and y from -4.5 to 4.5; a turned one gets a larger box, so
        // culling stays cautious.
        _view = Drawable.Cover(SKRect.Create(-view.X / 2, -view.Y / 2, view.X, view.Y), Flat.Of(camera.Transform.WorldMatrix));

        var items = _topLevel = TakeList();
        Collect(loop.Scenes.Lasting.Roots, items, camera);
        foreach (var scene in loop.Scenes.All)
        {
            Collect(scene.Roots, items, camera);
        }

        Draw(canvas, items);
    }

    private void Collect(IReadOnlyList<SceneObject> objects, List<Item> items, Camera camera)
    {
        for (var index = 0; index < objects.Count; index++)
        {
            if (objects[index].IsActive)
            {
                Collect(objects[index], items, camera);
            }
        }
    }

    private void Collect(SceneObject one, List<Item> items, Camera camera)
    {
        // The group is looked up before anything is added, because drawables on the same object
        // belong inside it even if they are listed before it. The first enabled group counts.
        var components = one.Components;
        for (var index = 0; index < components.Count; index++)
        {
            if (components[index] is SortingGroup { IsEnabled: true } group)
            {
                var inner = TakeList();
                items.Add(new Item(group.SortingLayer, group.SortingOrder, items.Count, null, null, inner));
                items = inner;
                break;
            }
        }

        for (var index = 0; index < components.Count; index++)
        {
            switch (components[index])
            {
                case Drawable { IsEnabled: true } drawable:
                    var list = drawable.IgnoresSortingGroups ? _topLevel : items;
                    list.Add(new Item(drawable.SortingLayer, drawable.DrawingOrder, list.Count, drawable, null, null));
                    break;
                case UiCanvas canvas:
                    CollectSheets(canvas, canvas.IgnoresSortingGroups ? _topLevel : items, camera);
                    // Leaves the whole method: objects below a canvas are not collected here.
                    return;
            }
        }

        Collect(one.Children, items, camera);
    }

    private void CollectSheets(UiCanvas root, List<Item> items, Camera camera)
    {
        if (root.Mode == CanvasMode.Screen || root.SeenBy != camera)
        {
            return;
        }

        foreach (var canvas in loop.Screen.Canvases)
        {
            // Nested canvases with their own sorting become separate items beside their root, so
            // other items can come between them.
            if (canvas == root || (canvas.OverridesSorting && canvas.Root == root))
            {
                items.Add(new Item(canvas.SortingLayer, canvas.SortingOrder, items.Count, null, canvas, null));
            }
        }
    }

    private void Draw(SKCanvas canvas, List<Item> items)
    {
        // List.Sort is not stable; Sequence settles ties by the order of collection.
        items.Sort();
        foreach (var item in items)
        {
            if (item.Drawable is { } drawable)
            {
                Draw(canvas, drawable);
            }
            else if (item.Canvas is { } sheet)
            {
                _painter.Draw(canvas, sheet, sheet.ToPixels * _surface, _backdrop);
            }
            else
            {
                Draw(canvas, item.Group!);
            }
        }

        items.Clear();
        _lists.Push(items);
    }

    private void Draw(SKCanvas canvas, Drawable drawable)
    {
        if (_backdrop.IsHiding)
        {
            return;
        }

        var place = Flat.Upright * Flat.Of(drawable.Transform.WorldMatrix);
        var bounds = Drawable.Cover(drawable.Extent, place);
        // Touching edges still count as visible.
        if (bounds.Min.X > _view.Max.X || bounds.Min.Y > _view.Max.Y || bounds.Max.X < _view.Min.X || bounds.Max.Y < _view.Min.Y)
        {
            return;
        }

        // Row vectors apply from left to right: flip, object to world, world to camera pixels,
        // then the caller's matrix.
        canvas.SetMatrix(Flat.ToSkia(place * _toSurface));
        if (drawable.Light != null)
        {
            Drawable.Guard(drawable, canvas, static (one, canvas) => ((Drawable)one).Light!.Draw(canvas, (Drawable)one));
        }

        Drawable.Guard(drawable, canvas, static (one, canvas) => ((Drawable)one).Draw(canvas));
    }

    private void DrawSheets(SKCanvas canvas)
    {
        var items = TakeList();
        foreach (var sheet in loop.Screen.Canvases)
        {
            if (sheet.IsOwnSheet && sheet.Root.Mode == CanvasMode.Screen)
            {
                items.Add(new Item(sheet.SortingLayer, sheet.SortingOrder, items.Count, null, sheet, null));
            }
        }

        Draw(canvas, items);
    }

    private List<Item> TakeList() => _lists.TryPop(out var list) ? list : [];

    /// <summary>
    /// Exactly one of Drawable, Canvas and Group is set. Layer outweighs order: layer 0 with order
    /// 5 is painted before layer 1 with order 0.
    /// </summary>
    private readonly record struct Item(int Layer, int Order, int Sequence, Drawable? Drawable, UiCanvas? Canvas, List<Item>? Group) : IComparable<Item>
    {
        public int CompareTo(Item other) =>
            Layer != other.Layer ? Layer.CompareTo(other.Layer)
            : Order != other.Order ? Order.CompareTo(other.Order)
            : Sequence.CompareTo(other.Sequence);
    }
}
