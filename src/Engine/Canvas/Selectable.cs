using System.Numerics;
using Engine.Assets;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Canvas;

/// <summary>A control that can be pointed at, pressed, focused and disabled, and that shows it.</summary>
public class Selectable : Component, IReachable, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    private const float DownSeconds = 0.06f, UpSeconds = 0.14f, HoverSeconds = 0.1f, HoverLift = 2;

    private static readonly SKColor DisabledText = new(0xD6, 0xD8, 0xE4);

    private readonly Dictionary<Graphic, SKColor> _colors = [];
    private bool _isHovered;
    private bool _isPressed;
    private bool _isFocused;
    private float _sunk;
    private float _lifted;
    private Routine? _motion;
    private Picture? _normal;
    private Picture? _shown;
    private SceneObject? _frame;

    /// <inheritdoc/>
    public event Action? Reached;

    public bool Interactable
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = true;

    /// <summary>
    /// Whether the control ignores presses for half a second after it has appeared under a resting pointer, so that
    /// it isn't clicked by accident. It accepts them as soon as the pointer has moved.
    /// </summary>
    public bool NeedsAim { get; set; }

    /// <summary>Replaces the control's own picture while it is pressed.</summary>
    public Picture? Pressed { get; set; }

    public Picture? Disabled { get; set; }

    /// <summary>Replaces the control's own picture while it has the keyboard's focus.</summary>
    public Picture? Focused { get; set; }

    /// <summary>A frame around the control that has the keyboard's focus.</summary>
    public Picture? Focus { get; set; }

    /// <summary>How far the control's content moves down when it is pressed.</summary>
    public float Depth { get; set; } = 5;

    /// <summary>
    /// Whether the control and all its groups are interactable. A locked group does not change the control's look, because groups are
    /// locked only briefly.
    /// </summary>
    public bool IsUsable => Interactable && IsLive && CanvasGroup.Allow(Object, static group => group.Interactable);

    public bool IsFocused => _isFocused;

    public RectTransform Rect => (RectTransform)Transform;

    void IPointerEnter.OnPointerEnter(PointerData pointer)
    {
        Change(ref _isHovered, true);
        Reached?.Invoke();
    }

    void IPointerExit.OnPointerExit(PointerData pointer) => Change(ref _isHovered, false);

    void IPointerDown.OnPointerDown(PointerData pointer)
    {
        if (IsUsable)
        {
            Change(ref _isPressed, true);
            OnPressed(pointer);
        }
    }

    void IPointerUp.OnPointerUp(PointerData pointer) => Change(ref _isPressed, false);

    internal void SetFocus(bool isFocused)
    {
        Change(ref _isFocused, isFocused);
        OnFocused(isFocused);
        if (isFocused)
        {
            Reached?.Invoke();
        }
    }

    protected virtual void OnFocused(bool isFocused)
    {
    }

    protected virtual void OnPressed(PointerData pointer)
    {
    }

    protected internal override void OnCreated() => Show();

    protected internal override void OnEnabled() => Show();

    protected internal override void OnDisabled()
    {
        (_isHovered, _isPressed, _sunk, _lifted) = (false, false, 0, 0);
        _motion?.Stop();
        Nudge();
        Object.Loop.Input.Forget(this);
    }

    private void Change(ref bool state, bool value)
    {
        if (state != value)
        {
            state = value;
            Show();
        }
    }

    private void Show()
    {
        if (Object == null)
        {
            return;
        }

        if (Object.Get<Image>() is { } image)
        {
            // Code may have given it another picture meanwhile.
            _normal = image.Picture == _shown ? _normal : image.Picture;
            image.Shade = _isHovered && !_isPressed && Interactable ? Shade.Light : Shade.None;
            image.Picture = _shown = (!Interactable ? Disabled : _isPressed ? Pressed : _isFocused ? Focused : null) ?? _normal;
        }

        ShowFrame();
        ShowUse();
        if (IsLive && Goal() != (_sunk, _lifted) && _motion is not { IsRunning: true })
        {
            _motion = Object.Loop.Start(Move(), Object);
        }
    }

    // Texts turn pale and pictures fade on a control that cannot be used.
    private void ShowUse()
    {
        if (Interactable)
        {
            foreach (var (graphic, color) in _colors)
            {
                graphic.Color = color;
            }

            _colors.Clear();
            return;
        }

        if (Disabled == null || _colors.Count > 0)
        {
            return;
        }

        foreach (var graphic in Object.GetAllInChildren<Graphic>(includeInactive: true))
        {
            if (graphic.Object != Object)
            {
                _colors[graphic] = graphic.Color;
                graphic.Color = graphic is TextLabel ? DisabledText : graphic.Color.WithAlpha((byte)(graphic.Color.Alpha / 2));
            }
        }
    }

    private void ShowFrame()
    {
        if (_isFocused && _frame == null && Focus != null)
        {
            var rect = new RectTransform();
            _frame = new SceneObject("Focus", Object, rect);
            _frame.Add(new LayoutElement { IgnoresLayout = true });
            _frame.Add(new Image { Picture = Focus, IsRaycastTarget = false });
            rect.Stretch(-8, -8, -8, -8);
        }

        _frame?.SetActive(_isFocused);
    }

    private (float Sunk, float Lifted) Goal() => (_isPressed ? 1 : 0, _isHovered && !_isPressed && Interactable ? 1 : 0);

    private IEnumerator<Wait?> Move()
    {
        while (Goal() != (_sunk, _lifted))
        {
            var (sunk, lifted) = Goal();
            var seconds = Object.Loop.Time.RealDelta;
            _sunk = Approach(_sunk, sunk, seconds / (sunk > _sunk ? DownSeconds : UpSeconds));
            _lifted = Approach(_lifted, lifted, seconds / HoverSeconds);
            Nudge();
            yield return Wait.NextFrame;
        }
    }

    private static float Approach(float from, float to, float step) => from < to ? Math.Min(to, from + step) : Math.Max(to, from - step);

    private void Nudge()
    {
        // Overshoots slightly on release.
        var sunk = _isPressed ? _sunk : _sunk * ((1.7f * _sunk) - 0.7f);
        var own = new Vector2(0, HoverLift * _lifted);
        var inner = own - new Vector2(0, Depth * sunk);
        foreach (var graphic in Object.GetAllInChildren<Graphic>(includeInactive: true))
        {
            graphic.Nudge = graphic.Object == Object ? own : inner;
        }
    }
}
