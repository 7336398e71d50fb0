using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Scrolls through many ids with a fixed set of views.</summary>
public sealed class OptimizedScrollView : Component, IBaseScroller
{
    private readonly SimpleStaticContainerHandler _staticContainer = null!;
    private readonly RectTransform _container = null!;

    /// <summary>The container's height position at the start and at the end of one row.</summary>
    private readonly float _minHeight = 0;
    private readonly float _maxHeight = 0;
    private readonly int _countElementsInARow = 1;

    /// <summary>In rows: the whole part selects the ids, the fraction slides the views.</summary>
    public float Offset
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, Math.Max(0, _staticContainer.Count - 1) / _countElementsInARow);
            var row = (int)field;
            _container.AnchoredPosition = _container.AnchoredPosition with { Y = float.Lerp(_minHeight, _maxHeight, field - row) };
            _staticContainer.SetStartItem(row * _countElementsInARow);
        }
    }

    public void SetData(IReadOnlyList<IItemView> items, int startIndex) => Offset = 0;

    public void SetStartItem(int index)
    {
    }

    public void ScrollTo(int indexOf, Action<IItemView>? action)
    {
    }
}
