using Client.Framework.Windows.States;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>A badge. It is visible, or in its "more" state, while its count is above the minimum.</summary>
public class ViewCounter : Component
{
    private readonly int _minValue = 0;
    private readonly TextLabel? _counterText = null;
    private readonly string _format = "{0}";
    private readonly StateTransitionContainer? _state = null;
    private readonly List<State> _states = [];

    public enum StateCounter
    {
        MoreMinValue = 0,
        LessMinValue = 1,
    }

    public int Value { get; private set; }

    public virtual void SetFormatValue(int value)
    {
        Value = value;
        _counterText?.Text = string.Format(_format, value);
        if (_state == null)
        {
            Object.SetActive(value > _minValue);
            return;
        }

        var counterState = value > _minValue ? StateCounter.MoreMinValue : StateCounter.LessMinValue;
        _state.SetState(_states.Last(state => state.CounterState == counterState).TransactionState);
    }

    /// <summary>Names the visual state for one side of the minimum.</summary>
    public sealed class State
    {
        public StateCounter CounterState { get; init; }

        public string TransactionState { get; init; } = "";
    }
}
