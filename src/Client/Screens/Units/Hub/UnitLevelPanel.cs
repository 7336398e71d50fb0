/*
 * Binds the level label and the experience bar to one unit. Both a gain of experience and a new
 * level lead to UpdateBar, because the level decides which record the bar is measured against.
 */
using Base;
using Client.Framework.Widgets;
using Engine.Canvas;
using RiziVuder.Logic.State;

namespace Client.Screens.Units;

/// <summary>The hub's level and experience bar.</summary>
public sealed class UnitLevelPanel : BaseElement
{
    private readonly LogicTextComponent _levelCount = null!;
    private readonly Bar _expBar = null!;
    private readonly LogicTextComponent _expText = null!;
    private readonly ViewInitNotification? _counter = null;

    public void SetData(int unitId)
    {
        Dispose();
        var unit = Handler.UnitsModel.Get(unitId).Data!;
        var maxLevel = Handler.Player.Level.Value;
        DisposableList.Add(unit.Exp.Subscribe(_ => UpdateBar(unit)));
        DisposableList.Add(unit.Level.Subscribe(level =>
        {
            UpdateBar(unit);
            _levelCount.SetArgs(level, maxLevel);
        }));
        _counter?.Init(nameof(CounterNodeId.Unit), $"{unitId}", nameof(CounterNodeId.Level));
    }

    /// <summary>
    /// Measures experience against the next level's ExpMin: 30 of 120 gives 0.25, and a missing
    /// record or an ExpMin of zero gives a full bar. The missing record is tested first, so the top
    /// label wins over the waiting one when the unit has also reached the player's level.
    /// </summary>
    private void UpdateBar(IUnitDataClient unit)
    {
        var next = Handler.UnitStatic.UnitLevels.Values.FirstOrDefault(level => level.Level == unit.Level.Value + 1);
        _expBar.Value = next is { ExpMin: > 0 } ? (float)unit.Exp.Value / next.ExpMin : 1;
        if (next == null)
        {
            _expText.SetLabel("hall_exp_top");
        }
        else if (unit.Level.Value >= Handler.Player.Level.Value)
        {
            _expText.SetLabel("units_experience_waits");
        }
        else
        {
            _expText.SetLabel("units_experience");
            _expText.SetArgs(unit.Exp.Value, next.ExpMin);
        }
    }
}
