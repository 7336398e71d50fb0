using System.Numerics;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>A vertical drum: the current item is in front, and the others recede symmetrically before and after it.</summary>
public sealed class BarabanScroller : Component
{
    private readonly SwipeDetector _swipe = null!;

    // For the last of the far items, the neighbour and the current item: x is added to the position, y to the scale.
    private readonly Vector2 _top = default;
    private readonly Vector2 _prev = default;
    private readonly Vector2 _current = default;

    /// <summary>The position and scale of the first item while it is far from the current one.</summary>
    private readonly float _nullPosition = 0;
    private readonly float _nullSize = 1;

    /// <summary>Seconds per step.</summary>
    private readonly float _maxTime = 0.25f;
    private readonly int _currentSorting = 30;

    private UiCanvas[] _layers = [];
    private Move[] _moves = [];
    private float _secondsLeft;

    public int CurrentIndex { get; private set; }

    public void Init(int startIndex, IEnumerable<IItemView> items)
    {
        _layers = [.. items.Select(item => item.gameObject.Get<UiCanvas>() ?? item.gameObject.Add<UiCanvas>())];
        Array.ForEach(_layers, layer => layer.OverridesSorting = true);
        TurnTo(Math.Clamp(startIndex, 0, Math.Max(0, _layers.Length - 1)));
        _secondsLeft = 0;
        Apply(1);
    }

    public void StepUp() => StepTo(CurrentIndex - 1);

    public void StepDown() => StepTo(CurrentIndex + 1);

    /// <summary>Turns to an item; an index outside the drum is ignored.</summary>
    public void StepTo(int index)
    {
        if (index >= 0 && index < _layers.Length)
        {
            TurnTo(index);
        }
    }

    protected override void OnCreated() => _swipe.OnSwipeStep += OnSwipeStep;

    protected override void OnDestroyed() => _swipe.OnSwipeStep -= OnSwipeStep;

    protected override void OnUpdate()
    {
        if (_secondsLeft > 0)
        {
            _secondsLeft = Math.Max(0, _secondsLeft - Object.Loop.Time.Delta);
            Apply(1 - (_secondsLeft / _maxTime));
        }
    }

    private void OnSwipeStep(bool isUp) => StepTo(CurrentIndex + (isUp ? -1 : 1));

    private void TurnTo(int index)
    {
        CurrentIndex = index;
        _secondsLeft = _maxTime;
        _moves = [.. _layers.Select((layer, item) => new Move(
            layer,
            new Vector2(layer.Rect.AnchoredPosition.Y, layer.Rect.LocalScale.X),
            new Vector2(_nullPosition, _nullSize) + OffsetOf(item),
            _currentSorting - Math.Abs(item - index)))];
    }

    private Vector2 OffsetOf(int item)
    {
        if (item <= CurrentIndex)
        {
            return OffsetBefore(item, CurrentIndex);
        }

        var last = _layers.Length - 1;
        var mirrored = OffsetBefore(last - item, last - CurrentIndex);
        // A single far item takes the position that the nearest of several would have.
        var position = item > CurrentIndex + 1 && last - CurrentIndex < 3 ? _top.X : mirrored.X;
        return mirrored with { X = (2 * _current.X) - position };
    }

    private Vector2 OffsetBefore(int item, int current) => (current - item) switch
    {
        0 => _current,
        1 => _prev,
        _ => current >= 3 ? _top * item / (current - 2) : default,
    };

    private void Apply(float part)
    {
        foreach (var (layer, from, to, order) in _moves.Where(move => !move.Layer.IsDestroyed))
        {
            var now = Vector2.Lerp(from, to, part);
            layer.Rect.AnchoredPosition = layer.Rect.AnchoredPosition with { Y = now.X };
            layer.Rect.LocalScale = new Vector3(now.Y, now.Y, 1);
            if (part > 0.5f)
            {
                layer.SortingOrder = order;
            }
        }
    }

    /// <summary>In both vectors x is the position and y the scale.</summary>
    private readonly record struct Move(UiCanvas Layer, Vector2 From, Vector2 To, int Order);
}
