using System.Numerics;
using Engine.Objects;
using Engine.Templates;

namespace Engine.Canvas;

/// <summary>Scrolls its content under a mask of its own size: by dragging, by the wheel, by a scrollbar or from code.</summary>
public sealed class ScrollView : Component, IBeginDrag, IDrag, IDragFilter, IEndDrag, IWheel, IPointerDown
{
    private const float WheelStep = 90, Friction = 6, Spring = 14, Stretchy = 0.4f;

    private Vector2 _speed;
    private Vector2? _goal;
    private bool _isDragged;
    private Vector2 _shownSize;
    private Vector2 _shownPlace = new(float.NaN);

    public RectTransform? Content { get; set; }

    public bool IsHorizontal { get; set; }

    public bool IsVertical { get; set; } = true;

    public Scrollbar? VerticalBar { get; set; }

    /// <summary>Raised whenever the content moved, with <see cref="NormalizedPosition"/>.</summary>
    public TemplateEvent<Vector2> Moved { get; } = new();

    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>(0, 0) shows the lower left end of the content, (1, 1) the upper right.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var (room, place) = (Room, Place);
            return new Vector2(room.X > 0 ? place.X / room.X : 0, room.Y > 0 ? 1 - (place.Y / room.Y) : 1);
        }

        set
        {
            // Include content that was added in this frame.
            UiCanvas.SettleLayout(Rect);
            Follow(value);
        }
    }

    // How far the content can be moved.
    private Vector2 Room => Content == null ? default : Vector2.Max(Vector2.Zero, Content.Size - Rect.Size);

    // How far the content's upper left corner lies outside, to the left and above.
    private Vector2 Place
    {
        get => Content == null ? default : -Corner(Content);
        set
        {
            var change = value - Place;
            if (Content != null && change != default)
            {
                Content.AnchoredPosition += new Vector2(IsHorizontal ? -change.X : 0, IsVertical ? change.Y : 0);
            }
        }
    }

    /// <summary>Scrolls a part of the content into view, immediately or animated.</summary>
    public void ScrollTo(RectTransform target, bool glides = true)
    {
        if (Content == null)
        {
            return;
        }

        UiCanvas.RebuildLayout(Rect);
        var (place, corner) = (Place, Corner(target));
        var goal = Vector2.Min(place + corner, Vector2.Max(place, place + corner + target.Size - Rect.Size));
        goal = Vector2.Clamp(goal, Vector2.Zero, Room);
        _speed = default;
        if (glides)
        {
            _goal = goal;
        }
        else
        {
            (_goal, Place) = (null, goal);
        }
    }

    // A press stops inertial scrolling.
    void IPointerDown.OnPointerDown(PointerData pointer) => (_speed, _goal) = (default, null);

    void IBeginDrag.OnBeginDrag(PointerData pointer) => (_isDragged, _speed, _goal) = (true, default, null);

    void IDrag.OnDrag(PointerData pointer)
    {
        var way = UiCanvas.ToLocal(Rect, pointer.Position) - UiCanvas.ToLocal(Rect, pointer.Position - pointer.Delta);
        var move = new Vector2(-way.X, way.Y);
        var (place, room) = (Place, Room);
        // Beyond its ends the content follows only a part of the way.
        move.X *= place.X + move.X < 0 || place.X + move.X > room.X ? Stretchy : 1;
        move.Y *= place.Y + move.Y < 0 || place.Y + move.Y > room.Y ? Stretchy : 1;
        Place = place + move;
        var seconds = Math.Max(0.004f, Object.Loop.Time.RealDelta);
        _speed = Vector2.Lerp(_speed, move / seconds, 0.5f);
    }

    // Filtering by direction lets a horizontal list be nested in a vertical one.
    bool IDragFilter.WantsDrag(Vector2 way) => MathF.Abs(way.X) > MathF.Abs(way.Y) ? IsHorizontal : IsVertical;

    void IEndDrag.OnEndDrag(PointerData pointer) => _isDragged = false;

    bool IWheel.OnWheel(Vector2 notches)
    {
        var room = Room;
        var move = new Vector2(notches.X, -notches.Y) * WheelStep;
        if (!IsVertical && IsHorizontal && move.X == 0)
        {
            move = new Vector2(move.Y, 0);
        }

        var from = _goal ?? Place;
        var goal = Vector2.Clamp(from + (move * new Vector2(IsHorizontal ? 1 : 0, IsVertical ? 1 : 0)), Vector2.Zero, room);
        if (goal == from)
        {
            return room != default && _goal != null;
        }

        (_goal, _speed) = (goal, default);
        return true;
    }

    protected internal override void OnStarted()
    {
        VerticalBar?.Changed.Add(value => Follow(new Vector2(NormalizedPosition.X, value)));
    }

    protected internal override void OnLateUpdate()
    {
        if (Content == null)
        {
            return;
        }

        Glide(Object.Loop.Time.RealDelta);
        var place = Place;
        if (_shownPlace == place && _shownSize == Content.Size)
        {
            return;
        }

        (_shownPlace, _shownSize) = (place, Content.Size);
        Show(VerticalBar, Rect.Height / Math.Max(1, Content.Height), NormalizedPosition.Y);
        Moved.Invoke(NormalizedPosition);
    }

    private static void Show(Scrollbar? bar, float size, float value)
    {
        if (bar != null)
        {
            bar.Object.SetActive(size < 0.999f);
            bar.Size = Math.Max(0.08f, size);
            bar.SetWithoutNotify(value);
        }
    }

    private void Follow(Vector2 position)
    {
        (_speed, _goal) = (default, null);
        Place = new Vector2(position.X, 1 - position.Y) * Room;
    }

    private void Glide(float seconds)
    {
        var place = Place;
        if (_goal is { } goal)
        {
            var next = Vector2.Lerp(place, goal, 1 - MathF.Exp(-Spring * seconds));
            Place = (goal - next).Length() < 0.5f ? goal : next;
            _goal = (goal - next).Length() < 0.5f ? null : goal;
            return;
        }

        if (_isDragged || seconds <= 0)
        {
            return;
        }

        var inside = Vector2.Clamp(place, Vector2.Zero, Room);
        if (inside != place)
        {
            var next = Vector2.Lerp(place, inside, 1 - MathF.Exp(-Spring * seconds));
            (Place, _speed) = ((inside - next).Length() < 0.5f ? inside : next, default);
        }
        else if (_speed != default)
        {
            Place = place + (_speed * seconds);
            _speed *= MathF.Exp(-Friction * seconds);
            _speed = _speed.Length() < 10 ? default : _speed;
        }
    }

    // The offset from this rectangle's upper left corner to that of another, to the right and down.
    private Vector2 Corner(RectTransform other)
    {
        var corner = Rect.ToLocal(other.ToWorld(new Vector3(other.Box.Min.X, other.Box.Max.Y, 0)));
        return new Vector2(corner.X - Rect.Box.Min.X, Rect.Box.Max.Y - corner.Y);
    }
}
