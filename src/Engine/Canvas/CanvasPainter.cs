/*
 * Walks the objects below one canvas and draws an object's own components first, then its children
 * on top. Draw stores the target, the transform and the backdrop in fields that the recursion
 * shares, so one painter can't draw two canvases at a time. Fades and masks open a layer or a clip
 * on the Skia canvas and close it after the children, so saves and restores must stay paired.
 * Matrices are set in full before drawing, not built up from parent to child.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Canvas;

/// <summary>Draws the tree of one canvas: parents under their children, children in their order.</summary>
internal sealed class CanvasPainter
{
    /// <summary>
    /// Keeps what is already drawn only as far as the new drawing covers it, by its alpha.
    /// </summary>
    private static readonly SKPaint Cutout = new() { BlendMode = SKBlendMode.DstIn };

    private SKCanvas _canvas = null!;
    private Backdrop _backdrop = null!;
    private Matrix3x2 _toSurface;
    /// <summary>
    /// The number of masks open around the current object.
    /// </summary>
    private int _masks;
    /// <summary>
    /// In surface pixels. A nested fade may overwrite it, since BeginFade has used it by then.
    /// </summary>
    private SKRect _extent;

    public void Draw(SKCanvas canvas, UiCanvas sheet, Matrix3x2 toSurface, Backdrop backdrop)
    {
        (_canvas, _toSurface, _masks, _backdrop) = (canvas, toSurface, 0, backdrop);
        // The walk starts at the canvas's own object and would miss the groups above it. Two
        // parents at 0.5 each give a start of 0.25.
        var alpha = sheet.Root == sheet ? 1 : AlphaAbove(sheet.Object);
        if (alpha > 0)
        {
            Draw(sheet.Object, sheet, alpha);
        }
    }

    // A canvas with its own sorting still fades with the window that contains it.
    private static float AlphaAbove(SceneObject one)
    {
        var alpha = 1f;
        for (var above = one.Parent; above != null; above = above.Parent)
        {
            if (above.Get<CanvasGroup>() is { IsEnabled: true } group)
            {
                alpha *= group.Alpha;
            }
        }

        return alpha;
    }

    private void Draw(SceneObject one, UiCanvas sheet, float alpha)
    {
        if (one.Transform is not RectTransform rect)
        {
            return;
        }

        // Groups and masks are collected before anything is drawn, because they may come after the
        // graphics in the component list.
        Mask? mask = null;
        var components = one.Components;
        for (var index = 0; index < components.Count; index++)
        {
            switch (components[index])
            {
                case CanvasGroup { IsEnabled: true } group:
                    alpha *= group.Alpha;
                    break;
                case Mask { IsEnabled: true } found:
                    mask = found;
                    break;
                // A nested canvas with its own sorting is left out with all its children. The
                // canvas being drawn is exempt, or it would skip itself.
                case UiCanvas { OverridesSorting: true } canvas when canvas != sheet:
                    return;
            }
        }

        // Leaves before a layer is opened, so there is nothing to restore.
        if (alpha <= 0 || _backdrop.Hides(one, _canvas))
        {
            return;
        }

        var isFaded = alpha < 1;
        if (isFaded)
        {
            // Draw the group into a layer and fade that, so overlapping parts do not show through each other.
            BeginFade(one, (byte)MathF.Round(alpha * 255));
        }

        for (var index = 0; index < components.Count; index++)
        {
            if (components[index] is Graphic { IsEnabled: true } graphic)
            {
                Draw(graphic, rect);
            }
            else if (components[index] is Drawable { IsEnabled: true } drawable)
            {
                // Characters and effects stand on the pivot.
                _canvas.SetMatrix(Flat.ToSkia(Flat.Upright * Flat.Of(rect.WorldMatrix) * _toSurface));
                Drawable.Guard(drawable, _canvas, static (one, canvas) => ((Drawable)one).Draw(canvas));
            }
        }

        if (one.Children.Count > 0)
        {
            // The mask is opened only here, so it cuts the children and not the object's own
            // graphics.
            DrawChildren(one, rect, sheet, mask);
        }

        if (isFaded)
        {
            _canvas.Restore();
        }
    }

    private void BeginFade(SceneObject one, byte alpha)
    {
        _extent = SKRect.Empty;
        Measure(one);
        // Bounds are in surface pixels, so the layer is no larger than needed.
        _canvas.SetMatrix(SKMatrix.Identity);
        _canvas.SaveLayer(_extent, Tint.For(SKColors.White.WithAlpha(alpha)));
    }

    /// <summary>
    /// Widens _extent by the boxes of the object and its active descendants. It must use the same
    /// matrices as the drawing, or the layer would cut parts off.
    /// </summary>
    private void Measure(SceneObject one)
    {
        if (!one.IsActive || one.Transform is not RectTransform rect)
        {
            return;
        }

        var components = one.Components;
        for (var index = 0; index < components.Count; index++)
        {
            var component = components[index];
            var box = component switch
            {
                Graphic graphic => SKRect.Inflate(SKRect.Create(rect.Width, rect.Height), graphic.Overhang, graphic.Overhang),
                Drawable drawable => drawable.Extent,
                _ => SKRect.Empty,
            };
            if (!box.IsEmpty)
            {
                var drawn = (component is Drawable ? Flat.ToSkia(Flat.Upright * Flat.Of(rect.WorldMatrix) * _toSurface) : MatrixOf(rect)).MapRect(box);
                // The first box replaces the empty one, since a union with that would stretch the
                // layer to the surface's corner at 0, 0.
                _extent = _extent.IsEmpty ? drawn : SKRect.Union(_extent, drawn);
            }
        }

        for (var index = 0; index < one.Children.Count; index++)
        {
            Measure(one.Children[index]);
        }
    }

    private void DrawChildren(SceneObject one, RectTransform rect, UiCanvas sheet, Mask? mask)
    {
        if (mask != null)
        {
            BeginMask(mask, rect);
        }

        for (var index = 0; index < one.Children.Count; index++)
        {
            if (one.Children[index].IsActive)
            {
                // Starts again at 1, because the parent's layer already fades everything drawn
                // into it.
                Draw(one.Children[index], sheet, 1);
            }
        }

        if (mask != null)
        {
            EndMask(mask, rect);
        }
    }

    private void Draw(Graphic graphic, RectTransform rect)
    {
        _backdrop.OnDrawing(graphic);
        SetMatrix(rect, graphic.Nudge);
        var size = rect.Size;
        // Skips what lies wholly outside the mask. QuickReject uses the current matrix, so that is
        // set first.
        if (_masks > 0 && _canvas.QuickReject(SKRect.Inflate(SKRect.Create(size.X, size.Y), graphic.Overhang, graphic.Overhang)))
        {
            return;
        }

        Drawable.Guard(graphic, _canvas, static (one, canvas) => ((Graphic)one).Draw(canvas, new SKSize(((Graphic)one).Rect.Width, ((Graphic)one).Rect.Height)));
    }

    private void BeginMask(Mask mask, RectTransform rect)
    {
        _masks++;
        SetMatrix(rect);
        var (size, over) = (rect.Size, mask.Overhang);
        var box = new SKRect(-over.Left, -over.Top, size.X + over.Right, size.Y + over.Bottom);
        // A shape can't be a clip, so the children go into a layer of their own that EndMask cuts
        // out.
        if (mask.Shape != null)
        {
            _canvas.SaveLayer(box, null);
            return;
        }

        _canvas.Save();
        if (mask.Corner > 0)
        {
            // The radius is at most half the shorter side: a corner of 30 in a box of 100 x 40
            // becomes 20.
            using var shape = new SKRoundRect(box, Math.Min(mask.Corner, Math.Min(box.Width, box.Height) / 2));
            _canvas.ClipRoundRect(shape, antialias: true);
        }
        else
        {
            _canvas.ClipRect(box, antialias: true);
        }
    }

    private void EndMask(Mask mask, RectTransform rect)
    {
        _masks--;
        if (mask.Shape != null)
        {
            // The children have left their own matrix behind.
            SetMatrix(rect);
            // The shape gets a second layer, so that restoring it blends the whole area and also
            // erases children where the shape draws nothing.
            _canvas.SaveLayer(Cutout);
            mask.Shape.Draw(_canvas, SKRect.Create(rect.Width, rect.Height));
            _canvas.Restore();
        }

        // Closes the layer or the clip that BeginMask opened.
        _canvas.Restore();
    }

    // From the rectangle's upper left corner, y downwards.
    private void SetMatrix(RectTransform rect, Vector2 nudge = default) => _canvas.SetMatrix(MatrixOf(rect, nudge));

    private SKMatrix MatrixOf(RectTransform rect, Vector2 nudge = default)
    {
        var box = rect.Box;
        // The leftmost matrix applies first: it flips y and moves the origin to the upper left
        // corner. In a box from (-50, -20) to (50, 20), the point (0, 0) becomes (-50, 20) and
        // (100, 40) becomes (50, -20). A positive vertical nudge moves up.
        var place = new Matrix3x2(1, 0, 0, -1, box.Min.X + nudge.X, box.Max.Y + nudge.Y) * Flat.Of(rect.WorldMatrix) * _toSurface;
        return Flat.ToSkia(place);
    }
}
