using System.Numerics;
using Base;
using Client.Framework.App;
using Client.Framework.Windows;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;
using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>Opens a tooltip bubble next to its control: one with the content template <c>prefab</c>, or else one with a text.</summary>
public abstract class TooltipCreator : Component, IInjecteble
{
    private const string DefaultBubble = "Gui/Tooltips/TooltipBase";

    private readonly Template? _prefab = null;
    private readonly Template? _tooltipPrefab = null;
    private readonly SceneObject? _customContainer = null;
    private readonly bool _noOverrideSorting = false;
    private readonly int _textWidth = 460;
    private readonly TextParams _textParams = new();
    private readonly TooltipHideController.Mode _hideMode = TooltipHideController.Mode.HideOutside;
    private readonly Place _place = Place.Auto;
    private readonly Vector2 _offset = default;
    private readonly float _minRequiredVerticalSpace = 0;
    private readonly bool _mirrored = false;

    private IElementsManager _elements = null!;
    private string? _bubbleText;
    private Action<TooltipBase>? _onTooltipCreated;
    private IDisposable? _subscription;
    private TooltipBase? _tooltip;

    /// <summary>Raised with true when the open bubble closes.</summary>
    public event Action<TooltipBase, bool>? OnTooltipHide;

    public bool IsOpen => _tooltip is { IsDestroyed: false, IsClosing: false };

    /// <summary>The rectangle that the bubble points at.</summary>
    protected abstract RectTransform Pivot { get; }

    private UiCanvas Canvas => Object.GetInParents<UiCanvas>()!.Root;

    private UpdatePlacementData Placement => new(_offset, _place, _mirrored, _minRequiredVerticalSpace);

    [Inject]
    public void Init(IElementsManager manager) => _elements = manager;

    /// <summary>Opens the bubble, or closes the open one.</summary>
    public void OnButtonClick()
    {
        if (IsOpen)
        {
            Close();
        }
        else
        {
            Open();
        }
    }

    public void SetText(string? text)
    {
        _bubbleText = text;
        _textParams.TextWidth = _textWidth;
    }

    /// <summary>An open text bubble follows the changes.</summary>
    public void SetReactiveText(IObservable<string?> text)
    {
        _subscription?.Dispose();
        _subscription = text.Subscribe(value =>
        {
            SetText(value);
            if (_prefab == null && IsOpen)
            {
                _tooltip!.InitWithText(value, _textParams, Pivot, Canvas, Placement);
            }
        });
    }

    /// <summary>Every bubble that opens from now on hands this data to its content.</summary>
    public void SetData<TTooltip, TData>(TData data)
        where TTooltip : class, ITooltipBehaviour<TData> => _onTooltipCreated = tooltip =>
    {
        var content = tooltip.GetTooltipBehaviour<TTooltip>() ?? throw new InvalidOperationException($"The tooltip of '{Object}' has no {typeof(TTooltip).Name}");
        content.Init(data, Close);
        tooltip.Object.Get<TooltipHideController>()!.SetAnimated(tooltip.GetTooltipBehaviour<ITooltipAnimated>()?.EndAnimation);
    };

    /// <summary>Every bubble that opens from now on hands the <see cref="ItemView"/> of its content to the callback.</summary>
    public void InitWithContainer(Action<ItemView> callback) => _onTooltipCreated = tooltip => callback(tooltip.GetTooltipBehaviour<ItemView>()!);

    /// <summary>Closes the open bubble, with its animation.</summary>
    public void Close()
    {
        if (IsOpen)
        {
            _tooltip!.Object.Get<TooltipHideController>()!.Close();
        }
    }

    /// <summary>Destroys the open bubble immediately, without raising <see cref="OnTooltipHide"/>.</summary>
    public void Hide() => _tooltip?.Object.Destroy();

    public void Unsubscribe()
    {
        OnTooltipHide = null;
        _onTooltipCreated = null;
    }

    /// <summary>Tries out the bubble's content, so that its first opening costs no late frame.</summary>
    public void Prepare() => _prefab?.TryOut(Object);

    protected override void OnDisabled() => Hide();

    protected override void OnDestroyed() => _subscription?.Dispose();

    private void Open()
    {
        var tooltip = _tooltip = (_tooltipPrefab ?? Object.Loop.Assets.Get<Template>(DefaultBubble)).Create<TooltipBase>(Canvas.Object);
        if (_prefab != null)
        {
            tooltip.InitWithPrefab(_elements, _prefab, Pivot, Canvas, Placement);
        }
        else
        {
            tooltip.InitWithText(_bubbleText, _textParams, Pivot, Canvas, Placement);
        }

        tooltip.SubscribeOnClose(() => OnTooltipHide?.Invoke(tooltip, true));
        tooltip.Object.Get<TooltipHideController>()!.Init(_hideMode, tooltip.Close, Object.Get<Button>()?.Rect);
        _onTooltipCreated?.Invoke(tooltip);
        tooltip.UpdatePosition();
        if (_customContainer != null)
        {
            tooltip.Object.SetParent(_customContainer);
        }

        if (!_noOverrideSorting)
        {
            tooltip.Object.Add(new UiCanvas { OverridesSorting = true, SortingOrder = WindowLayers.Above(Object) });
        }
    }
}

/// <summary>Opens its bubble when the button on the same object is clicked.</summary>
public sealed class ButtonTooltipCreator : TooltipCreator
{
    protected override RectTransform Pivot => (RectTransform)Transform;

    protected override void OnEnabled() => Object.Get<Button>()!.Click.Add(OnButtonClick);

    protected override void OnDisabled()
    {
        Object.Get<Button>()?.Click.Remove(OnButtonClick);
        base.OnDisabled();
    }
}

/// <summary>Opens its bubble when code asks for it.</summary>
public sealed class SetTooltipCreator : TooltipCreator
{
    protected override RectTransform Pivot => (RectTransform)Transform;

    /// <summary>Opens the bubble, or closes the open one.</summary>
    public void Show() => OnButtonClick();
}
