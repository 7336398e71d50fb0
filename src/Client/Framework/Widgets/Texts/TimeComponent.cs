using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;

namespace Client.Framework.Widgets;

/// <summary>
/// A countdown by the wall clock, which also moves while the computer sleeps, with an optional progress bar and the cost of finishing it now.
/// </summary>
public sealed class TimeComponent : BaseWidgetComponent
{
    private readonly LogicTextComponent? _timer = null;
    private readonly LogicTextComponent? _completeCost = null;

    /// <summary>The fill of the progress bar.</summary>
    private readonly Image? _bar = null;

    /// <summary>Shown while the timer runs.</summary>
    private readonly SceneObject? _container = null;
    private readonly bool _loop = false;
    private readonly TemplateEvent _onFinishTime = new();

    private double _endTime;
    private float _duration;
    private bool _isRunning;
    private int? _shownSeconds;
    private Func<int, float>? _getSpeedCost;
    private Action? _finishTimeCallback;

    public void SetDuration(float duration, Action? finishTimeCallback = null) => SetTime(Model.CurrentTime, duration, finishTimeCallback);

    /// <param name="finishTime">Unix seconds.</param>
    public void SetFinishTime(long finishTime, Action? finishTimeCallback = null) => SetDuration(finishTime - Model.CurrentTime, finishTimeCallback);

    /// <summary>A timer that started more than its duration ago continues inside its current cycle.</summary>
    /// <param name="startTime">Unix seconds.</param>
    public void SetTime(long startTime, float duration, Action? finishTimeCallback = null)
    {
        _finishTimeCallback = finishTimeCallback;
        _duration = duration;
        _container?.SetActive(true);
        if (duration <= 0)
        {
            FinishTime();
            return;
        }

        double elapsed = Model.CurrentTime - startTime;
        if (elapsed > duration)
        {
            elapsed -= (Math.Ceiling(elapsed / duration) - 1) * duration;
        }

        _isRunning = true;
        _endTime = Model.ExactTime + duration - elapsed;
        _shownSeconds = null;
        Show(duration - elapsed);
    }

    /// <param name="getSpeedCost">Turns the whole seconds left into a cost.</param>
    public void SetSpeedCost(Func<int, float>? getSpeedCost)
    {
        _getSpeedCost = getSpeedCost;
        _shownSeconds = null;
    }

    public void FinishTime()
    {
        // Stopped first, because the callback may start the next countdown.
        _isRunning = false;
        _container?.SetActive(false);
        _finishTimeCallback?.Invoke();
        _onFinishTime.Invoke();
    }

    protected override void OnUpdate()
    {
        if (!_isRunning)
        {
            return;
        }

        var now = Model.ExactTime;
        // The clock may have been put back.
        _endTime = Math.Min(_endTime, now + _duration);
        if (_loop && now >= _endTime)
        {
            _endTime = now + _duration;
        }

        Show(Math.Max(0, _endTime - now));
        if (now >= _endTime)
        {
            FinishTime();
        }
    }

    private void Show(double secondsLeft)
    {
        _bar?.FillAmount = 1 - (float)(secondsLeft / _duration);
        var seconds = (int)secondsLeft;
        if (seconds == _shownSeconds)
        {
            return;
        }

        _shownSeconds = seconds;
        _timer?.SetTimeValue(seconds);
        if (_getSpeedCost != null)
        {
            _completeCost?.SetArgs(_getSpeedCost(seconds));
        }
    }
}
