using System.Numerics;
using Engine.Canvas;
using Engine.Input;
using Engine.Objects;

namespace Harness;

/// <summary>
/// Plays an off-screen game as a person does: through pointer events at screen positions, reading only what is visible.
/// A name is an object's id, a visible text, or the label of a text (which works in both languages); see <see cref="Sight.Find"/>.
/// </summary>
public sealed class TestPlayer(OffscreenGame game) : IDisposable
{
    private const double TimeoutSeconds = 20;

    public OffscreenGame Game => game;

    public Sight Sight => new(game.Loop);

    public Vector2 ScreenSize => game.Loop.Screen.Size;

    public Vector2 Pointer => game.Loop.Input.Position;

    /// <summary>All visible texts, also those that a dialog dims or covers.</summary>
    public IReadOnlyList<string> Texts => [.. Sight.Texts];

    /// <summary>Starts a game and waits for its start-up.</summary>
    public static TestPlayer Start(GameOptions? options = null) => new(OffscreenGame.Start(options));

    /// <summary>Starts a game without waiting, for what the loading window asks.</summary>
    public static TestPlayer Launch(GameOptions? options = null) => new(new OffscreenGame(options ?? new()));

    /// <summary>The visible objects with this name.</summary>
    public List<SceneObject> FindAll(string name) => FindActive(name).FindAll(Sight.IsVisible);

    public bool Sees(string name) => FindAll(name).Count > 0;

    /// <summary>Whether a control with this name is visible, enabled and not covered.</summary>
    public bool CanClick(string name) => PressPoints(FindActive(name)).Any();

    /// <summary>Where such a control can be pressed in this frame, or null.</summary>
    public Vector2? FindPressPoint(string name) => PressPoints(FindActive(name)).Cast<Vector2?>().FirstOrDefault();

    /// <summary>Waits for the object and returns the visible texts on and inside it, joined by blanks.</summary>
    public string TextOf(string name) => TextOf(WaitFor(name));

    public string TextOf(SceneObject one) =>
        string.Join(' ', one.GetAllInChildren<TextLabel>().Where(label => label.Text != "" && Sight.IsVisible(label.Object)).Select(Sight.PlainText));

    public void Wait(double seconds) => game.Run(seconds);

    public SceneObject WaitFor(string name, double seconds = TimeoutSeconds)
    {
        game.RunUntil(() => Sees(name), $"'{name}' to appear", seconds);
        return FindAll(name)[0];
    }

    public void WaitUntilGone(string name, double seconds = TimeoutSeconds) => game.RunUntil(() => !Sees(name), $"'{name}' to disappear", seconds);

    public void WaitUntil(Func<bool> isDone, string what, double seconds = TimeoutSeconds) => game.RunUntil(isDone, what, seconds);

    /// <summary>Waits until such a control can be pressed and has stopped flying in, and returns where to press.</summary>
    /// <param name="index">Which of several, counting only those that can be pressed.</param>
    public Vector2 PointOf(string name, int index = 0, double seconds = TimeoutSeconds) => WaitForPoint(() => FindActive(name), name, index, seconds);

    public Vector2 PointOf(SceneObject one, double seconds = TimeoutSeconds) => WaitForPoint(() => one.IsDestroyed ? [] : [one], Sight.PathOf(one), 0, seconds);

    public void Click(string name, int index = 0, double seconds = TimeoutSeconds) => ClickAt(PointOf(name, index, seconds));

    public void Click(SceneObject one) => ClickAt(PointOf(one));

    /// <summary>Presses and releases at a pixel, whatever is there. Takes two frames.</summary>
    public void ClickAt(Vector2 point)
    {
        Press(point);
        Release();
    }

    public void Hold(string name, double seconds) => HoldAt(PointOf(name), seconds);

    public void HoldAt(Vector2 point, double seconds)
    {
        Press(point);
        game.Run(seconds);
        Release();
    }

    public void Drag(string name, Vector2 by, double seconds = 0.3) => DragFrom(Sight.CenterOf(WaitFor(name)), by, seconds);

    public void DragFrom(Vector2 point, Vector2 by, double seconds = 0.3)
    {
        Press(point);
        var frames = (int)Math.Max(1, seconds / OffscreenGame.FrameSeconds);
        for (var frame = 1; frame <= frames; frame++)
        {
            MoveTo(point + (by * frame / frames));
        }

        Release();
    }

    /// <summary>Turns the wheel over an object; positive notches are upwards.</summary>
    public void Wheel(string name, float notches) => WheelAt(Sight.CenterOf(WaitFor(name)), notches);

    public void WheelAt(Vector2 point, float notches) => Send(new WheelTurned(0, notches, point.X, point.Y));

    /// <summary>Turns the wheel over the list that holds the object until the object's middle is in view.</summary>
    public void ScrollTo(string name)
    {
        game.RunUntil(() => FindActive(name).Count > 0, $"'{name}' to exist");
        var item = FindActive(name)[0];
        var list = (item.GetInParents<IWheel>() as Component)?.Transform as RectTransform ?? throw game.Fail($"'{name}' is in nothing that scrolls");
        for (var turn = 0; !list.Box.Contains(UiCanvas.ToLocal(list, Sight.CenterOf(item))); turn++)
        {
            if (turn == 200)
            {
                throw game.Fail($"Scrolling does not bring '{name}' into view");
            }

            var offset = UiCanvas.ToLocal(list, Sight.CenterOf(item));
            WheelAt(Sight.CenterOf(list.Object), offset.Y > list.Box.Max.Y || offset.X < list.Box.Min.X ? 1 : -1);
            game.Run(0.1);
        }
    }

    public void MoveTo(Vector2 point) => Send(new PointerMoved(point.X, point.Y));

    public void Press(Vector2 point) => Send(new PointerPressed(PointerButton.Primary, point.X, point.Y));

    public void Release() => Send(new PointerReleased(PointerButton.Primary, Pointer.X, Pointer.Y));

    /// <summary>Types into the text field that was clicked last.</summary>
    public void Type(string text) => Send(new TextTyped(text));

    public void Screenshot(string path, int width = 1280) => game.Screenshot(path, width);

    /// <inheritdoc cref="Screenshots.Filmstrip"/>
    public void Filmstrip(string path, int frames = 12, double secondsBetween = 0.15, int columns = 3, int width = 640) =>
        game.Filmstrip(path, frames, secondsBetween, columns, width);

    public void Dispose() => game.Dispose();

    private void Send(InputEvent input)
    {
        game.Loop.Input.Queue.Add(input);
        game.Step();
    }

    private List<SceneObject> FindActive(string name)
    {
        var found = Sight.Find(name);
        var last = name.LastIndexOf('/') + 1;
        return found.Count == 0 && game.Content.Texts.Find(name[last..]) is { } text ? Sight.Find(name[..last] + text) : found;
    }

    private IEnumerable<Vector2> PressPoints(List<SceneObject> objects) =>
        objects.Select(one => Sight.FindPressPoint(one, out _)).OfType<Vector2>().Distinct();

    private Vector2 WaitForPoint(Func<List<SceneObject>> find, string name, int index, double seconds)
    {
        Vector2? last = null;
        if (game.TryRunUntil(IsSteady, seconds))
        {
            return last!.Value;
        }

        var obstacles = find().Select(one => Sight.FindPressPoint(one, out var obstacle) == null ? obstacle : "keeps moving, or there are too few").Distinct();
        throw game.Fail($"Cannot click '{name}': it {string.Join("; another ", obstacles.DefaultIfEmpty("does not exist"))}");

        bool IsSteady()
        {
            var before = last;
            last = PressPoints(find()).Cast<Vector2?>().ElementAtOrDefault(index);
            return before != null && last != null && Vector2.Distance(before.Value, last.Value) < 2;
        }
    }
}
