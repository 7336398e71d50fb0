using System.Numerics;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Input;

/// <summary>
/// Dispatches input events to their targets. A frame's events are handled in order against what the last frame showed, so a press and
/// release within one frame count as a click.
/// </summary>
public sealed class PlayerInput
{
    // The drag threshold, in pixels at the design height; it tolerates small hand movements.
    private const float DragWay = 10;

    private readonly GameLoop _loop;
    private readonly HashSet<Key> _keys = [];
    private readonly List<SceneObject> _hovered = [];
    private readonly PointerData _resting = new();
    private readonly ClickIntent _intent;
    private Action? _pressing;
    private CurrentPress? _press;
    private bool _isDown;
    private bool _wentDown;

    internal PlayerInput(GameLoop loop)
    {
        _loop = loop;
        _intent = new ClickIntent(this, loop);
        loop.OnInput(HandleEvents);
    }

    /// <summary>Raised for every event except key and text events that a canvas control handled.</summary>
    public event Action<InputEvent>? Unused;

    /// <summary>
    /// Raised before a press is dispatched, for the newest subscriber first. A popup can close then and let the press reach what it was
    /// aimed at.
    /// </summary>
    public event Action? Pressing
    {
        add => _pressing = value + _pressing;
        remove => _pressing -= value;
    }

    /// <summary>Raised when a button or toggle is clicked, by pointer or key, before it acts.</summary>
    public event Action<ClickControl>? ControlClicked;

    /// <summary>Filled by the window, or directly by a test.</summary>
    public InputQueue Queue { get; } = new();

    public IDesktop Desktop { get; set; } = new NoDesktop();

    /// <summary>Pixels of the screen from its upper left corner.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>Whether the primary button is down or went down since the last frame, so polling code misses no tap.</summary>
    public bool IsPressed => _isDown || _wentDown;

    /// <summary>Whether any button or key went down in this frame.</summary>
    public bool WasAnythingPressed { get; private set; }

    /// <summary>Whether the last press followed quickly on another in the same place.</summary>
    public bool IsRepeatedClick { get; private set; }

    /// <inheritdoc cref="ClickIntent.HasBegunOnControl"/>
    public bool HasBegunOnControl => _intent.HasBegunOnControl;

    /// <inheritdoc cref="ClickIntent.PressSeconds"/>
    public double PressSeconds => _intent.PressSeconds;

    public Selectable? Focused { get; private set; }

    /// <summary>The object whose click is being handled, or null.</summary>
    public SceneObject? Clicking { get; private set; }

    /// <summary>How far the pointer may move during a click.</summary>
    internal float DragPixels => DragWay * Math.Max(1, _loop.Screen.Size.Y / UiCanvas.DesignSize.Y);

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
            _loop.Idle.OnInput();
            HandleGuarded(next);
        }

        // Objects can also move under a stationary pointer.
        _resting.Position = Position;
        Hover(_resting);
        _intent.Follow(_resting.Hit);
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
                IsRepeatedClick = pressed.Clicks > 1;
                if (pressed.Button == PointerButton.Primary)
                {
                    _isDown = _wentDown = true;
                }

                Move(new Vector2(pressed.X, pressed.Y));
                _pressing?.Invoke();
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
                if (!key.IsRepeated)
                {
                    WasAnythingPressed = true;
                    _intent.OnPress();
                }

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
        if (!press.IsDragging && (position - press.Pointer.PressPosition).Length() > DragPixels)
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
        // Release the pressed control when an ancestor is dragged instead; a control that is itself dragged stays pressed.
        if (press.Pressed != press.Dragged)
        {
            LetGo(press);
            press.Clicked = null;
        }
    }

    private void Press(PointerPressed pressed)
    {
        // Ignore a second button while the first is down.
        if (_press != null)
        {
            return;
        }

        var hit = HitAt(Position);
        var pointer = new PointerData { Button = pressed.Button, Clicks = pressed.Clicks, PressPosition = Position, Position = Position, Hit = hit };
        _press = new CurrentPress(pointer) { Pressed = Handler<IPointerDown>(hit), Clicked = _intent.FindTarget(pressed.Clicks, hit) };
        pointer.CouldPressControl = _press.Clicked is { } target && _intent.CanTake(target);
        Hover(pointer);
        // Only text fields keep focus after a click: a focused button would be pressed again by a key that means something else in the
        // game.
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
            Clicking = clicked;
            clicked.ForEach<IPointerClick>(handler => handler.OnPointerClick(press.Pointer));
            Clicking = null;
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

    // A list rebuilt during the press has a new object in the same place; that still counts as a click.
    internal static bool IsSame(SceneObject pressed, SceneObject clicked) =>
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

        // Objects that a drag merely passes over are not hovered.
        for (var one = _press is { IsDragging: true } ? null : hit; one != null; one = one.Parent)
        {
            if (!_hovered.Contains(one))
            {
                _hovered.Add(one);
                Enter(one, pointer);
            }
        }
    }

    // Separate methods, so an idle frame allocates nothing.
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

    // Returns the nearest object, from this one upwards, that has a handler of this type.
    internal static SceneObject? Handler<T>(SceneObject? one)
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
