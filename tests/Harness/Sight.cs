using System.Numerics;
using System.Text.RegularExpressions;
using Client.Scenes;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;

namespace Harness;

/// <summary>What a player can see and reach in the current frame. Points are pixels of the screen.</summary>
public sealed partial class Sight(GameLoop loop)
{
    // The middle first, then a grid around it: a control counts as covered only if all of these are.
    private static readonly float[] Shares = [0.5f, 0.3f, 0.7f, 0.12f, 0.88f];

    /// <summary>All active objects, in the order of their trees.</summary>
    public List<SceneObject> Objects
    {
        get
        {
            var found = new List<SceneObject>();
            foreach (var root in loop.Scenes.All.Append(loop.Scenes.Lasting).Distinct().SelectMany(scene => scene.Roots))
            {
                CollectActive(root, found);
            }

            return found;
        }
    }

    public IEnumerable<TextLabel> Labels => Objects.Select(LabelOf).OfType<TextLabel>().Where(label => IsVisible(label.Object));

    public IEnumerable<string> Texts => Labels.Select(PlainText);

    /// <summary>The label's text without markup, with all white space as single blanks.</summary>
    public static string PlainText(TextLabel label) => Normalize(label.HasTags ? Tags().Replace(label.Text, "") : label.Text);

    /// <summary>
    /// Finds active objects by id or by text, ignoring case for texts. "a/b" is b inside a, and a text that ends in "*" is a beginning.
    /// </summary>
    public List<SceneObject> Find(string name)
    {
        var objects = Objects;
        var found = objects.FindAll(one => Matches(one, name));
        if (found.Count > 0 || !name.Contains('/'))
        {
            return found;
        }

        var steps = name.Split('/');
        return objects.FindAll(one => Matches(one, steps[^1]) && IsInside(one, steps.AsSpan(..^1)));
    }

    /// <summary>Whether the object is active, not faded out, and at least partly inside the screen and all masks around it.</summary>
    public bool IsVisible(SceneObject one) => one.IsActiveInHierarchy && AlphaOf(one) > 0.05f && PointsOf(one).Any(point => IsUnclipped(one, point));

    /// <summary>Returns a point at which a press reaches the object's control, or null and the reason why there is none.</summary>
    public Vector2? FindPressPoint(SceneObject one, out string obstacle)
    {
        var control = ControlOf(one);
        obstacle = !IsVisible(one) ? "is not visible"
            : control == null ? "takes no clicks"
            : control.Get<Selectable>() is { IsUsable: false } ? "is disabled"
            : "";
        if (obstacle != "")
        {
            return null;
        }

        // A press meant for a collider must not land on the interface; any other must land on the control itself.
        var wanted = control!.Get<Collider>() == null ? control : null;
        foreach (var point in PointsOf(control).Where(point => IsUnclipped(control, point)))
        {
            var hit = loop.Input.HitAt(point) ?? FindThingOver(control, point);
            if (wanted == null ? hit == null || IsAround(control, hit) || IsAround(hit, control) : HandlerOf(hit) == wanted)
            {
                return point;
            }

            obstacle = obstacle == "" ? (hit == null ? "takes no pointer" : $"is covered by {Describe(hit)}") : obstacle;
        }

        obstacle = obstacle == "" ? "is off screen" : obstacle;
        return null;
    }

    /// <summary>The middle of a rectangle or collider, or else the object's position as the main camera shows it.</summary>
    public Vector2 CenterOf(SceneObject one) => PointsOf(one).FirstOrDefault();

    public static string PathOf(SceneObject one) => one.Parent == null ? one.Name : $"{PathOf(one.Parent)}/{one.Name}";

    /// <summary>The path and the picture, because most pictures have no id.</summary>
    public static string Describe(SceneObject one) => one.Get<Image>()?.Picture is { } picture ? $"{PathOf(one)} ({picture.Name})" : PathOf(one);

    private static void CollectActive(SceneObject one, List<SceneObject> found)
    {
        if (!one.IsActive)
        {
            return;
        }

        found.Add(one);
        for (var index = 0; index < one.Children.Count; index++)
        {
            CollectActive(one.Children[index], found);
        }
    }

    internal static TextLabel? LabelOf(SceneObject one) => one.Get<TextLabel>() is { IsEnabled: true, Text.Length: > 0, Color.Alpha: > 0 } label ? label : null;

    private static bool Matches(SceneObject one, string name) => one.Name == name || (LabelOf(one) is { } label && (name.EndsWith('*')
        ? PlainText(label).StartsWith(name[..^1], StringComparison.OrdinalIgnoreCase)
        : PlainText(label).Equals(Normalize(name), StringComparison.OrdinalIgnoreCase)));

    private static bool IsInside(SceneObject one, ReadOnlySpan<string> outer)
    {
        for (var above = one.Parent; above != null && outer.Length > 0; above = above.Parent)
        {
            outer = above.Name == outer[^1] ? outer[..^1] : outer;
        }

        return outer.Length == 0;
    }

    internal static bool IsAround(SceneObject outer, SceneObject? inner) => inner != null && (inner == outer || IsAround(outer, inner.Parent));

    private static bool TakesPresses(SceneObject one) => one.Get<IPointerClick>() != null || one.Get<IPointerDown>() != null;

    internal static SceneObject? HandlerOf(SceneObject? one) => one == null || TakesPresses(one) ? one : HandlerOf(one.Parent);

    /// <summary>The thing of a room that takes a press meant for another one, or its name plate.</summary>
    private static SceneObject? FindThingOver(SceneObject control, Vector2 point)
    {
        // While the stage is being built, its input isn't ready.
        var target = control.Get<TapActivation>() == null || !StageWalker.IsOnStage ? null : IIC.Get<IInputController>().TargetAt(point);
        return target == null || target.Parent == control.Parent ? null : target;
    }

    // A label stands for the control around it; any other object first for a control on or inside itself.
    private static SceneObject? ControlOf(SceneObject one)
    {
        var inside = new List<SceneObject>();
        CollectActive(one, inside);
        return inside.Find(part => TakesPresses(part) || part.Get<Collider>() is { IsEnabled: true }) ?? HandlerOf(one);
    }

    internal static float AlphaOf(SceneObject? one) => one switch
    {
        null => 1,
        _ when one.Get<UiCanvas>() is { IsEnabled: false } => 0,
        _ when one.Get<CanvasGroup>() is { IsEnabled: true } group => group.Alpha * AlphaOf(one.Parent),
        _ => AlphaOf(one.Parent),
    };

    private static string Normalize(string text) => Blanks().Replace(text, " ").Trim();

    private bool IsUnclipped(SceneObject one, Vector2 point)
    {
        for (var above = one.Parent; above != null; above = above.Parent)
        {
            if (above.Get<Mask>() is { IsEnabled: true } && above.Transform is RectTransform rect && !rect.Box.Contains(UiCanvas.ToLocal(rect, point)))
            {
                return false;
            }
        }

        return new Box(Vector2.Zero, loop.Screen.Size).Contains(point);
    }

    private IEnumerable<Vector2> PointsOf(SceneObject one)
    {
        var canvas = one.GetInParents<UiCanvas>();
        if (one.Get<Collider>() is { } collider)
        {
            return Grid(collider.Bounds).Where(collider.Contains).Select(point => WorldToScreen(canvas, point));
        }

        return one.Transform is RectTransform rect && canvas != null
            ? Grid(rect.Box).Select(point => UiCanvas.ToScreen(rect, point))
            : [WorldToScreen(canvas, new Vector2(one.Transform.Position.X, one.Transform.Position.Y))];
    }

    private Vector2 WorldToScreen(UiCanvas? canvas, Vector2 point)
    {
        if (canvas != null && Matrix4x4.Invert(canvas.Rect.WorldMatrix, out var toCanvas))
        {
            return UiCanvas.ToScreen(canvas.Rect, Vector2.Transform(point, toCanvas));
        }

        Camera? camera = loop.Screen.MainCamera ?? loop.Screen.Cameras.FirstOrDefault();
        return camera?.WorldToScreen(new Vector3(point, 0)) ?? new Vector2(-1, -1);
    }

    private static IEnumerable<Vector2> Grid(Box box) => Shares.SelectMany(y => Shares.Select(x => box.Min + (box.Size * new Vector2(x, y))));

    [GeneratedRegex("<[^<>]*>")]
    private static partial Regex Tags();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Blanks();
}
