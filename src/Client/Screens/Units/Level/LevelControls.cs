using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using RiziVuder.Data;

namespace Client.Screens.Units;

/// <summary>The price and the parameter rows that follow a step control over a unit's level.</summary>
public class LevelControls : BaseElement
{
    private readonly UpgradeProgressComponent _levelProgress = null!;
    private readonly PriceComponent _priceComponent = null!;
    private readonly StaticContainerHandler _levelUpgradeContainer = null!;
    private readonly StateTransitionContainer _state = null!;
    private Action<int>? _callback;

    public enum State
    {
        Progress = 0,
        Max = 1,
    }

    public UpgradeProgressComponent Progress => _levelProgress;

    public static State GetState(int level, int max) => level >= max ? State.Max : State.Progress;

    /// <param name="callback">Gets the number of levels to buy.</param>
    public void Bind(int unitId, IEnumerable<string> paramTypes, State state, Action<int>? callback)
    {
        DisposableList.Dispose();
        _callback = callback;
        DisposableList.Add(_levelProgress.UpgradeValue.Subscribe(UpdateCost));
        _state.SetState(state);
        UnitStatView.Fill(_levelUpgradeContainer, paramTypes, unitId, UpgradeType.UnitLevel, _levelProgress);
    }

    /// <summary>The step to a level costs the prices of that level's record.</summary>
    public void UpdateCost(int target)
    {
        var current = _levelProgress.CurrentValue;
        var prices = Enumerable.Range(current + 1, Math.Max(0, target - current))
            .SelectMany(level => Handler.UnitStatic.UnitLevels.Values.FirstOrDefault(step => step.Level == level)?.Prices.Values ?? []);
        _priceComponent.SetData(prices, current < target, OnApply);
    }

    public void OnApply() => _callback?.Invoke(_levelProgress.UpgradeValue.Value - _levelProgress.CurrentValue);
}
