using System.Numerics;
using Engine.Animation;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>The closing animation of a tooltip.</summary>
public sealed class AnimationData
{
    public Animator? Animator { get; init; }

    public string TriggerName { get; init; } = "";

    /// <summary>Seconds from the trigger until the bubble closes.</summary>
    public float Delay { get; init; }
}

/// <summary>Tooltip content that plays a closing animation.</summary>
public interface ITooltipAnimated
{
    AnimationData? EndAnimation { get; }
}

/// <summary>Decides which presses close a bubble, and plays its closing animation.</summary>
public sealed class TooltipHideController : Component
{
    /// <summary>Covers the screen behind the bubble while the opener is pressed.</summary>
    private readonly Button _outside = null!;

    /// <summary>What this hides, if that is not its own object.</summary>
    private readonly List<SceneObject> _contents = [];
    private Mode _mode;
    private Action? _close;
    private AnimationData? _animation;
    private RectTransform? _opener;
    private long _openedFrame;
    private Vector2 _screenSize;
    private bool _wasPressed;
    private bool _isClosing;

    public enum Mode
    {
        /// <summary>Any key or pointer press closes the bubble.</summary>
        Hide = 0,

        /// <summary>Any pointer press closes the bubble, except on a control inside it. A press elsewhere also does what it was aimed at.</summary>
        HideOutside = 1,
        NoHide = 2,
    }

    /// <param name="opener">A control whose click closes the bubble itself; closing at the press would make that click reopen it.</param>
    public void Init(Mode mode, Action close, RectTransform? opener = null)
    {
        _mode = mode;
        _close = close;
        _opener = opener ?? _opener;
        _openedFrame = Object.Loop.Time.Frame;
    }

    public void SetAnimated(AnimationData? data) => _animation = data;

    public void Close()
    {
        if (_animation?.Animator is not { } animator)
        {
            _close?.Invoke();
        }
        else if (!_isClosing)
        {
            _isClosing = true;
            animator.SetTrigger(_animation.TriggerName);
            Object.Loop.Start(CloseLater(_animation.Delay), Object);
        }
    }

    protected override void OnCreated() => _outside.Click.Add(Close);

    protected override void OnEnabled()
    {
        _wasPressed = false;
        _opener = Object.Loop.Input.Clicking?.Transform as RectTransform;
        _screenSize = Object.Loop.Screen.Size;
        _outside.Object.SetActive(false);
        Object.Loop.Input.Pressing += OnPressing;
    }

    protected override void OnDisabled() => Object.Loop.Input.Pressing -= OnPressing;

    protected override void OnUpdate()
    {
        if (Object.Loop.Screen.Size != _screenSize)
        {
            // What the bubble points at has moved.
            Close();
            return;
        }

        var input = Object.Loop.Input;
        if (_wasPressed || (_mode == Mode.Hide && input.WasAnythingPressed && Object.Loop.Time.Frame > _openedFrame && !(input.IsPressed && IsOnOpener)))
        {
            _wasPressed = false;
            Close();
        }
    }

    private bool IsOnOpener => _opener is { Object.IsDestroyed: false } && _opener.Box.Contains(UiCanvas.ToLocal(_opener, Object.Loop.Input.Position));

    private void OnPressing()
    {
        if (_mode != Mode.HideOutside)
        {
            return;
        }

        // The opener's own click would open the bubble again, so the cover takes it.
        _outside.Object.SetActive(IsOnOpener);
        if (IsOnOpener)
        {
            return;
        }

        var hit = Object.Loop.Input.HitAt(Object.Loop.Input.Position);
        if (!IsContent(hit))
        {
            Close();
        }
        else if (!IsControl(hit))
        {
            // Not yet, or the press would hit what lies under the bubble.
            _wasPressed = true;
        }
    }

    private bool IsContent(SceneObject? hit) => hit != null && (hit == Object || _contents.Contains(hit) || IsContent(hit.Parent));

    private bool IsControl(SceneObject? hit) => hit != null && hit != Object && !_contents.Contains(hit) && (hit.Get<IPointerClick>() != null || IsControl(hit.Parent));

    private IEnumerator<Wait?> CloseLater(float seconds)
    {
        yield return Wait.Seconds(seconds);
        _close?.Invoke();
    }
}
