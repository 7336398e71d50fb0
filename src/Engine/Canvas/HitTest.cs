/*
 * Turns a pointer position in pixels into the object it hits. The outer search ranks the screen's
 * own-sheet canvases by a sorting tuple and keeps the hit of the highest-ranked one. Within a
 * sheet, the pixel is converted to world coordinates once, then a depth-first walk tries children
 * before their parent, so the first hit ends the walk.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Objects;

namespace Engine.Canvas;

/// <summary>Finds the topmost object under the pointer.</summary>
internal static class HitTest
{
    public static SceneObject? Find(Screen screen, Vector2 pixel)
    {
        SceneObject? found = null;
        var best = (int.MinValue, 0, 0, 0);
        foreach (var sheet in screen.Canvases)
        {
            if (!sheet.IsOwnSheet)
            {
                continue;
            }

            var order = OrderOf(sheet);
            // Only a hit raises the bar, so a high canvas that is missed doesn't hide lower ones.
            // On equal order the later canvas wins.
            if (order.CompareTo(best) >= 0 && Find(sheet, pixel) is { } hit)
            {
                (found, best) = (hit, order);
            }
        }

        return found;
    }

    // Screen canvases are above everything that cameras draw; in the world, groups are sorted before their contents.
    private static (int Screen, int Layer, int Order, int Inner) OrderOf(UiCanvas sheet)
    {
        if (sheet.Root.Mode == CanvasMode.Screen)
        {
            return (1, sheet.SortingLayer, sheet.SortingOrder, 0);
        }

        SortingGroup? group = null;
        for (var above = sheet.Root.IgnoresSortingGroups ? null : sheet.Object; above != null; above = above.Parent)
        {
            // The climb goes on to the root, so the outermost group decides. With layer 2 and
            // order 5, a sheet of order 9 gets (0, 2, 5, 9).
            group = above.Get<SortingGroup>() ?? group;
        }

        return group == null ? (0, sheet.SortingLayer, sheet.SortingOrder, 0) : (0, group.SortingLayer, group.SortingOrder, sheet.SortingOrder);
    }

    public static SceneObject? Find(UiCanvas sheet, Vector2 pixel)
    {
        // A matrix without an inverse, such as one scaled to zero, can't be hit. Groups on the
        // sheet's own object are left to the walk below.
        if (!Matrix3x2.Invert(sheet.ToPixels, out var toWorld) || !CanvasGroup.Allow(sheet.Object.Parent, static group => group.BlocksRaycasts))
        {
            return null;
        }

        return Find(sheet.Object, sheet, Vector2.Transform(pixel, toWorld));
    }

    private static SceneObject? Find(SceneObject one, UiCanvas sheet, Vector2 point)
    {
        if (!one.IsActive || one.Transform is not RectTransform rect)
        {
            return null;
        }

        var isTarget = false;
        Mask? mask = null;
        var components = one.Components;
        for (var index = 0; index < components.Count; index++)
        {
            switch (components[index])
            {
                case CanvasGroup { IsEnabled: true, BlocksRaycasts: false }:
                case UiCanvas { OverridesSorting: true } canvas when canvas != sheet:
                    // Drops the whole subtree, even if an earlier component made this object a
                    // target.
                    return null;
                case Mask { IsEnabled: true } found:
                    mask = found;
                    break;
                case Graphic { IsEnabled: true, IsRaycastTarget: true }:
                case IPointerTarget when components[index].IsEnabled:
                    isTarget = true;
                    break;
            }
        }

        // Whatever a mask shows beyond its edges takes presses, too.
        if (mask == null || rect.Contains(point, mask.Overhang))
        {
            // Later siblings win overlaps. Without a mask, children are hit even outside this
            // rectangle.
            for (var index = one.Children.Count - 1; index >= 0; index--)
            {
                if (Find(one.Children[index], sheet, point) is { } hit)
                {
                    return hit;
                }
            }
        }

        return isTarget && rect.Contains(point) ? one : null;
    }
}
