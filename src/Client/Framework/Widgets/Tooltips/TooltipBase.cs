using Client.Framework.Windows;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>A tooltip bubble with a tail. It holds a text or an instance of a content template.</summary>
public sealed class TooltipBase : Component
{
    private const float ScreenMargin = 12;

    private readonly RectTransform _tailTop = null!;
    private readonly RectTransform _tailLeft = null!;
    private readonly RectTransform _tailRight = null!;
    private readonly RectTransform _tailBottom = null!;
    private readonly TextLabel _text = null!;
    private SceneObject? _content;
    private (RectTransform Pivot, UiCanvas Container, UpdatePlacementData Data) _placement;
    private Place _place;

    /// <summary>Raised after the bubble has been moved fully into view.</summary>
    public event Action? PositionCorrected;

    public bool CloseForbidden { get; set; }

    /// <summary>True from <see cref="Close"/> until the end of the frame, when the bubble is destroyed.</summary>
    public bool IsClosing { get; private set; }

    public RectTransform? Tail { get; private set; }

    public Action? OnClose { get; private set; }

    public RectTransform Rect => (RectTransform)Transform;

    public void InitWithText(string? text, TextParams textParams, RectTransform pivot, UiCanvas container, UpdatePlacementData placement)
    {
        _text.Text = text ?? "";
        _text.Align = textParams.TextOptions;
        if (textParams.IsEnable)
        {
            _text.Font = textParams.FontAsset;
            _text.FontSize = textParams.Size;
        }

        _text.Object.Get<LayoutElement>()?.MaxWidth = textParams.TextWidth;
        _placement = (pivot, container, placement);
        UpdatePosition();
    }

    public void InitWithPrefab(IElementsManager manager, Template content, RectTransform pivot, UiCanvas container, UpdatePlacementData placement)
    {
        _text.Object.SetActive(false);
        _content = content.Create(Object);
        _content.SetActive(true);
        manager.InjectWidgetsLast(_content);
        _placement = (pivot, container, placement);
    }

    /// <summary>Places the bubble for its current size; call it after the content has been filled.</summary>
    public void UpdatePosition()
    {
        var (pivot, container, data) = _placement;
        UiCanvas.RebuildLayout(Rect);
        SetPlace(PlacementUtility.GetNormalizePlace(data.Place, pivot, container, data.MinRequiredVerticalSpace));
        PlacementUtility.SetPosition(Rect, pivot, container, data, SetPlace, clearance: Tail!.Height + ScreenMargin);
        PlacementUtility.CorrectPosition(Rect, container, _place, Tail, ScreenMargin);
        PositionCorrected?.Invoke();
    }

    public T? GetTooltipBehaviour<T>()
        where T : class => _content?.Get<T>();

    public void SubscribeOnClose(Action action) => OnClose = action;

    /// <summary>Destroys the bubble at the end of the frame.</summary>
    public void Close()
    {
        if (CloseForbidden || IsClosing || IsDestroyed)
        {
            return;
        }

        IsClosing = true;
        Object.Loop.Start(DestroyAtEndOfFrame(), Object);
        OnClose?.Invoke();
    }

    private IEnumerator<Wait?> DestroyAtEndOfFrame()
    {
        yield return Wait.EndOfFrame;
        Object.Destroy();
    }

    private void SetPlace(Place place)
    {
        _place = place;
        Tail = PlacementUtility.GetTailPlace(place) switch
        {
            Place.Right => _tailLeft,
            Place.Bottom => _tailTop,
            Place.Left => _tailRight,
            _ => _tailBottom,
        };
        foreach (var tail in new[] { _tailTop, _tailLeft, _tailRight, _tailBottom })
        {
            tail.Object.SetActive(tail == Tail);
        }

        // An earlier placement may have shifted it along the edge.
        var position = Tail.AnchoredPosition;
        Tail.AnchoredPosition = Tail == _tailTop || Tail == _tailBottom ? position with { X = 0 } : position with { Y = 0 };
    }
}
