/*
 * Lets the player pick a whole number between two bounds. The buttons and the slider all end in
 * Choose, which stores the value, redraws the label and the buttons, and then moves the slider to
 * match. Init has to run first, because it sets the bounds that the other methods read.
 */
using Base;
using Client.Framework.Windows.States;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>The step control: chooses a target value between two bounds with two buttons and a slider.</summary>
public sealed class UpgradeProgressComponent : Component, IUpgradeProgress
{
    private readonly Button _minus = null!;
    private readonly Button _plus = null!;
    private readonly TextLabel _minText = null!;
    private readonly TextLabel _maxText = null!;
    private readonly TextLabel _currentText = null!;
    private readonly Slider _scrollbar = null!;

    /// <summary>"Enable" or "Disable", and in a second group "Moved" or "Unmoved".</summary>
    private readonly StateTransitionContainer? _state = null;

    private readonly ObservableValue<int> _upgradeValue = new(0);
    private int _min;
    private int _max;

    public int CurrentValue { get; private set; }

    public IObservableValue<int> UpgradeValue => _upgradeValue;

    public void Init(int current, int min, int max)
    {
        _min = min;
        // An upper bound below the lower one is lifted to it: bounds 12 and 10 become 12 and 12,
        // which turns off the slider and both buttons.
        _max = Math.Max(min, max);
        _minText.Text = $"{_min}";
        _maxText.Text = $"{_max}";
        // Set before Choose, because Refresh compares the choice with it to pick "Moved" or
        // "Unmoved".
        CurrentValue = current;
        _scrollbar.Interactable = _min < _max;
        _scrollbar.Step = _min < _max ? 1f / (_max - _min) : 0;
        Choose(current);
    }

    public void Refresh()
    {
        _currentText.Text = $"{_upgradeValue.Value}";
        _plus.Interactable = _upgradeValue.Value < _max;
        _minus.Interactable = _upgradeValue.Value > _min;
        _state?.SetState(_plus.Interactable || _minus.Interactable ? "Enable" : "Disable");
        _state?.SetState(_upgradeValue.Value == CurrentValue ? "Unmoved" : "Moved");
    }

    /// <summary>
    /// Equal bounds would divide zero by zero, so the slider then stands at its end. Otherwise this
    /// is the inverse of OnValueChanged: with bounds 3 and 7, value 4 gives 0.25, and 0.25 gives 4
    /// again.
    /// </summary>
    public void UpdateScrollbar() => _scrollbar.SetWithoutNotify(_max == _min ? 1 : (float)(_upgradeValue.Value - _min) / (_max - _min));

    /// <param name="position">From 0 at the lower bound to 1 at the upper one.</param>
    public void OnValueChanged(float position) => Choose(_min + (int)MathF.Round((_max - _min) * position));

    protected override void OnCreated()
    {
        // Nothing clamps the new value here; Refresh keeps it in range by turning the button off
        // at its bound.
        _plus.Click.Add(() => Choose(_upgradeValue.Value + 1));
        _minus.Click.Add(() => Choose(_upgradeValue.Value - 1));
        _scrollbar.Changed.Add(OnValueChanged);
    }

    private void Choose(int value)
    {
        _upgradeValue.Value = value;
        Refresh();
        UpdateScrollbar();
    }
}
