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
    /// <summary>Covers the screen behind the bubble.</summary>
    private readonly Button _outside = null!;
    private Mode _mode;
    private Action? _close;
    private AnimationData? _animation;
    private RectTransform? _opener;
    private long _openedFrame;
    private bool _isClosing;

    public enum Mode
    {
        /// <summary>Any key or pointer press closes the bubble.</summary>
        Hide = 0,
        HideOutside = 1,
        NoHide = 2,
    }

    /// <param name="opener">A control whose click closes the bubble itself; closing at the press would make that click reopen it.</param>
    public void Init(Mode mode, Action close, RectTransform? opener = null)
    {
        _mode = mode;
        _close = close;
        _opener = opener;
        _openedFrame = Object.Loop.Time.Frame;
        _outside.Object.SetActive(mode == Mode.HideOutside);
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

    protected override void OnUpdate()
    {
        var input = Object.Loop.Input;
        if (_mode == Mode.Hide && input.WasAnythingPressed && Object.Loop.Time.Frame > _openedFrame
            && !(input.IsPressed && _opener != null && _opener.Box.Contains(UiCanvas.ToLocal(_opener, input.Position))))
        {
            Close();
        }
    }

    private IEnumerator<Wait?> CloseLater(float seconds)
    {
        yield return Wait.Seconds(seconds);
        _close?.Invoke();
    }
}
