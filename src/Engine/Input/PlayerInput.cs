using System.Numerics;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Input;

/// <summary>
/// Brings what the player does to what he does it to. All events of a frame are handled in their order, against what the last frame
/// showed: a press and its release within one frame are a click.
/// </summary>
public sealed class PlayerInput
{
    // At the design height, in pixels: a hand is never quite still.
    private const float DragWay = 10;

    private readonly GameLoop _loop;
    private readonly HashSet<Key> _keys = [];
    private readonly List<SceneObject> _hovered = [];
    private readonly PointerData _resting = new();
    private CurrentPress? _press;
    private SceneObject? _lastClicked;
    private bool _isDown;
    private bool _wentDown;

    internal PlayerInput(GameLoop loop)
    {
        _loop = loop;
        loop.OnInput(HandleEvents);
    }

    /// <summary>All that happened, but for keys and texts that something on a canvas took.</summary>
    public event Action<InputEvent>? Unused;

    /// <summary>Raised when a button or toggle is clicked, by pointer or key, before it acts.</summary>
    public event Action<ClickControl>? ControlClicked;

    /// <summary>The window fills it, a test does so by hand.</summary>
    public InputQueue Queue { get; } = new();

    public IDesktop Desktop { get; set; } = new NoDesktop();

    /// <summary>Pixels of the screen from its upper left corner.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>Whether the primary button is down, or was so for a moment since the last frame: whoever only looks misses no tap.</summary>
    public bool IsPressed => _isDown || _wentDown;

    /// <summary>Whether any button or key went down in this frame.</summary>
    public bool WasAnythingPressed { get; private set; }

    public Selectable? Focused { get; private set; }

    public bool IsDown(Key key) => _keys.Contains(key);

    public void Focus(Selectable? control)
    {
        if (control == Focused)
        {
            return;
        }

        var last = Focused;
        Focused = control;
        last?.SetFocus(false);
        control?.SetFocus(true);
    }

    /// <summary>The topmost thing on a canvas at a pixel.</summary>
    public SceneObject? HitAt(Vector2 pixel) => HitTest.Find(_loop.Screen, pixel);

    internal void Forget(Selectable control)
    {
        if (Focused == control)
        {
            Focus(null);
        }
    }

    private void HandleEvents()
    {
        WasAnythingPressed = _wentDown = false;
        while (Queue.TryTake(out var next))
        {
            HandleGuarded(next);
        }

        // Things move under a resting pointer too.
        _resting.Position = Position;
        Hover(_resting);
    }

    private void HandleGuarded(InputEvent next) => EngineLog.Guard(() => Handle(next));

    private void Handle(InputEvent next)
    {
        switch (next)
        {
            case PointerMoved moved:
                Move(new Vector2(moved.X, moved.Y));
                break;
            case PointerPressed pressed:
                WasAnythingPressed = true;
                if (pressed.Button == PointerButton.Primary)
                {
                    _isDown = _wentDown = true;
                }

                Move(new Vector2(pressed.X, pressed.Y));
                Press(pressed);
                break;
            case PointerReleased released:
                _isDown &= released.Button != PointerButton.Primary;
                Move(new Vector2(released.X, released.Y));
                Release(released.Button);
                break;
            case WheelTurned wheel:
                Move(new Vector2(wheel.X, wheel.Y));
                Turn(wheel);
                break;
            case PointerLeft:
                Position = new Vector2(-1, -1);
                break;
            case FocusChanged { HasFocus: false }:
                _isDown = _wentDown = false;
                _keys.Clear();
                Cancel();
                break;
            case Resized resized:
                _loop.Screen.Size = new Vector2(resized.Width, resized.Height);
                break;
            case KeyPressed key:
                WasAnythingPressed |= !key.IsRepeated;
                _keys.Add(key.Key);
                HandleKey(key);
                return;
            case KeyReleased key:
                _keys.Remove(key.Key);
                break;
            case TextTyped or TextComposed:
                SendKey(Focused?.Object, next);
                return;
        }

        Unused?.Invoke(next);
    }

    private void Move(Vector2 position)
    {
        var way = position - Position;
        Position = position;
        if (_press is not { } press || way == default)
        {
            return;
        }

        (press.Pointer.Position, press.Pointer.Delta) = (position, way);
        if (!press.IsDragging && (position - press.Pointer.PressPosition).Length() > DragWay * Math.Max(1, _loop.Screen.Size.Y / UiCanvas.DesignSize.Y))
        {
            BeginDrag(press);
        }

        if (press.Dragged is { IsDestroyed: false } dragged)
        {
            dragged.ForEach<IDrag>(handler => handler.OnDrag(press.Pointer));
        }
    }

    private void BeginDrag(CurrentPress press)
    {
        press.IsDragging = true;
        press.Dragged = DragHandler(press.Pointer.Hit, press.Pointer.Position - press.Pointer.PressPosition);
        if (press.Dragged == null)
        {
            return;
        }

        press.Dragged.ForEach<IBeginDrag>(handler => handler.OnBeginDrag(press.Pointer));
        // What was pressed is let go when something around it moves instead; a control that is dragged itself stays pressed.
        if (press.Pressed != press.Dragged)
        {
            LetGo(press);
            press.Clicked = null;
        }
    }

    private void Press(PointerPressed pressed)
    {
        // A second button does not take the pointer from the first.
        if (_press != null)
        {
            return;
        }

        var hit = HitAt(Position);
        var pointer = new PointerData { Button = pressed.Button, Clicks = pressed.Clicks, PressPosition = Position, Position = Position, Hit = hit };
        _press = new CurrentPress(pointer) { Pressed = Handler<IPointerDown>(hit), Clicked = Handler<IPointerClick>(hit) };
        // The first click of a double click may have opened or closed a window; the second is not meant for what lies there now.
        var previous = _lastClicked;
        _lastClicked = _press.Clicked;
        if (pressed.Clicks == 2 && previous != null && _press.Clicked is { } target && !IsSame(previous, target))
        {
            _press.Clicked = null;
        }

        Hover(pointer);
        // Only fields keep the keys after a click: a button must not be pressed again by a key that means something else in the game.
        Focus(Handler<IKeyHandler>(hit)?.Get<TextField>() is { IsUsable: true } field ? field : null);
        _press.Pressed?.ForEach<IPointerDown>(handler => handler.OnPointerDown(pointer));
    }

    internal void RaiseControlClicked(ClickControl control) => ControlClicked?.Invoke(control);

    private void Release(PointerButton button)
    {
        if (_press is not { } press || press.Pointer.Button != button)
        {
            return;
        }

        _press = null;
        press.Pointer.Position = Position;
        var hit = HitAt(Position);
        LetGo(press);
        if (press.Clicked is { } pressed && Handler<IPointerClick>(hit) is { } clicked && IsSame(pressed, clicked))
        {
            clicked.ForEach<IPointerClick>(handler => handler.OnPointerClick(press.Pointer));
        }

        EndDrag(press);
    }

    private void Cancel()
    {
        if (_press is not { } press)
        {
            return;
        }

        _press = null;
        LetGo(press);
        EndDrag(press);
    }

    private static void EndDrag(CurrentPress press)
    {
        if (press.Dragged is { IsDestroyed: false } dragged)
        {
            dragged.ForEach<IEndDrag>(handler => handler.OnEndDrag(press.Pointer));
        }
    }

    private static void LetGo(CurrentPress press)
    {
        if (press.Pressed is { IsDestroyed: false } pressed)
        {
            Handler<IPointerUp>(pressed)?.ForEach<IPointerUp>(handler => handler.OnPointerUp(press.Pointer));
        }

        press.Pressed = null;
    }

    // A list that was filled again during the press has a new object in the same place: the player has clicked it all the same.
    private static bool IsSame(SceneObject pressed, SceneObject clicked) =>
        pressed == clicked || (pressed.IsDestroyed && pressed.Name == clicked.Name && pressed.Parent == clicked.Parent);

    private void Turn(WheelTurned wheel)
    {
        for (var one = HitAt(Position); one != null; one = one.Parent)
        {
            if (one.Get<IWheel>()?.OnWheel(new Vector2(wheel.Right, wheel.Up)) == true)
            {
                return;
            }
        }
    }

    private void Hover(PointerData pointer)
    {
        var hit = HitAt(Position);
        pointer.Hit = hit;
        for (var index = _hovered.Count - 1; index >= 0; index--)
        {
            var one = _hovered[index];
            if (!IsAbove(one, hit))
            {
                _hovered.RemoveAt(index);
                if (!one.IsDestroyed)
                {
                    Exit(one, pointer);
                }
            }
        }

        // What a drag only passes over is not meant.
        for (var one = _press is { IsDragging: true } ? null : hit; one != null; one = one.Parent)
        {
            if (!_hovered.Contains(one))
            {
                _hovered.Add(one);
                Enter(one, pointer);
            }
        }
    }

    // In methods of their own, so that a frame in which nothing happens makes no garbage.
    private static void Enter(SceneObject one, PointerData pointer) => one.ForEach<IPointerEnter>(handler => handler.OnPointerEnter(pointer));

    private static void Exit(SceneObject one, PointerData pointer) => one.ForEach<IPointerExit>(handler => handler.OnPointerExit(pointer));

    private static bool IsAbove(SceneObject one, SceneObject? other)
    {
        for (; other != null; other = other.Parent)
        {
            if (other == one)
            {
                return true;
            }
        }

        return false;
    }

    private void HandleKey(KeyPressed key)
    {
        if (SendKey(Focused?.Object, key) || FocusMoves.Handle(this, _loop, key))
        {
            return;
        }

        Unused?.Invoke(key);
    }

    private static bool SendKey(SceneObject? focused, InputEvent next) => focused?.Get<IKeyHandler>()?.OnKey(next) == true;

    // The nearest object from here upwards that wants such calls.
    private static SceneObject? Handler<T>(SceneObject? one)
        where T : class
    {
        while (one != null && one.Get<T>() == null)
        {
            one = one.Parent;
        }

        return one;
    }

    private static SceneObject? DragHandler(SceneObject? hit, Vector2 way)
    {
        for (var one = hit; one != null; one = one.Parent)
        {
            if ((one.Get<IDrag>() != null || one.Get<IBeginDrag>() != null) && one.Get<IDragFilter>()?.WantsDrag(way) != false)
            {
                return one;
            }
        }

        return null;
    }

    private sealed class CurrentPress(PointerData pointer)
    {
        public PointerData Pointer => pointer;

        public SceneObject? Pressed { get; set; }

        public SceneObject? Clicked { get; set; }

        public SceneObject? Dragged { get; set; }

        public bool IsDragging { get; set; }
    }

    private sealed class NoDesktop : IDesktop
    {
        public string Clipboard { get; set; } = "";

        public void StartTyping(float left, float top, float width, float height)
        {
        }

        public void StopTyping()
        {
        }

        public void OpenLink(string address)
        {
        }
    }
}
