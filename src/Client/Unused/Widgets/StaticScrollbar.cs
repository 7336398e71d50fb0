using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Joins a scroll view to a scrollbar whose handle has a fixed length. The bar is hidden while the content fits.</summary>
public sealed class StaticScrollbar : Component
{
    private readonly ScrollView _scrollRect = null!;
    private readonly Scrollbar _scrollbar = null!;

    /// <summary>The length of the handle, in units.</summary>
    private readonly float _sizeHandle = 64;
    private float _contentHeight = -1;

    /// <param name="x">1 is the top.</param>
    public void UpdatePosition(float x) => _scrollRect.NormalizedPosition = _scrollRect.NormalizedPosition with { Y = x };

    protected override void OnStarted()
    {
        _scrollRect.Moved.Add(position => _scrollbar.SetWithoutNotify(position.Y));
        _scrollbar.Changed.Add(UpdatePosition);
    }

    protected override void OnEnabled() => _scrollbar.Value = 1;

    protected override void OnUpdate()
    {
        var height = _scrollRect.Content!.Height;
        if (MathF.Abs(height - _contentHeight) < 0.1f)
        {
            return;
        }

        _contentHeight = height;
        _scrollbar.Object.SetActive(_scrollRect.Rect.Height < height);
        _scrollbar.Size = _sizeHandle / Math.Max(1, _scrollbar.Rect.Height);
    }
}
