using System.Numerics;
using Engine.Canvas;
using Engine.Loop;

namespace Engine.Input;

/// <summary>Moves the keyboard's focus: with Tab in the written order, with the arrows to the nearest control on that side.</summary>
internal static class FocusMoves
{
    public static bool Handle(PlayerInput input, GameLoop loop, KeyPressed key)
    {
        var way = key.Key switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => -Vector2.UnitY,
            Key.Down => Vector2.UnitY,
            _ => default,
        };
        if (way == default && key.Key != Key.Tab)
        {
            return false;
        }

        var all = Reachable(input, loop);
        var next = input.Focused is not { } last ? all.FirstOrDefault()
            : key.Key == Key.Tab ? Following(all, last, key.Modifiers.HasFlag(KeyModifiers.Shift) ? -1 : 1)
            : Nearest(all, last, way);
        if (next == null)
        {
            return false;
        }

        input.Focus(next);
        if (next.Object.Parent?.GetInParents<ScrollView>() is { } view)
        {
            view.ScrollTo(next.Rect);
        }

        return true;
    }

    // Controls covered by a window cannot be clicked, so they cannot be reached by keyboard either.
    private static List<Selectable> Reachable(PlayerInput input, GameLoop loop)
    {
        var all = new List<Selectable>();
        foreach (var canvas in loop.Screen.Canvases)
        {
            if (canvas.Root == canvas)
            {
                canvas.Object.GetAllInChildren(all);
            }
        }

        all.RemoveAll(control => control is not IKeyHandler || !control.IsUsable || !CanBeHit(input, control));
        return all;
    }

    private static bool CanBeHit(PlayerInput input, Selectable control)
    {
        // In a long list it may have to be scrolled into view first.
        var rect = control.Object.Parent?.GetInParents<ScrollView>()?.Rect ?? control.Rect;
        var hit = input.HitAt(Center(rect));
        while (hit != null && hit != rect.Object)
        {
            hit = hit.Parent;
        }

        return hit != null;
    }

    private static Selectable? Following(List<Selectable> all, Selectable last, int step)
    {
        var index = all.IndexOf(last);
        return all.Count == 0 ? null : all[((index < 0 ? 0 : index + step) + all.Count) % all.Count];
    }

    private static Selectable? Nearest(List<Selectable> all, Selectable last, Vector2 way)
    {
        var from = Center(last.Rect);
        return all
            .Select(control => (control, Way: Center(control.Rect) - from))
            .Where(one => one.control != last && Vector2.Dot(one.Way, way) > 1)
            // Sideways distance counts double, to prefer the next control in line.
            .OrderBy(one => Vector2.Dot(one.Way, way) + (2 * MathF.Abs((one.Way.X * way.Y) - (one.Way.Y * way.X))))
            .FirstOrDefault().control;
    }

    private static Vector2 Center(RectTransform rect) => UiCanvas.ToScreen(rect, rect.Box.Center);
}
