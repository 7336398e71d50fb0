using Base;
using RiziVuder.Data;

namespace Client.Screens.Units;

/// <summary>The level controls as an element for other views. The view that holds it sets the range of the step control.</summary>
public sealed class LevelUpgradePanel : LevelControls
{
    private static readonly string[] Params = [ParamType.UnitInitiative, ParamType.UnitStrength, ParamType.UnitHpMax];

    private IDisposable? _levelSubscription;
    private int _id;
    private Action<int>? _apply;

    public void SetUnit(int id, IObservableValue<int> level, Action<int> callback)
    {
        _id = id;
        _apply = callback;
        _levelSubscription?.Dispose();
        _levelSubscription = level.Subscribe(UpgradeLevelParams);
    }

    public void UpgradeLevelParams(int level) => Bind(_id, Params, GetState(level, Handler.UnitStatic.UnitLevels.Count), _apply);

    public override void Dispose()
    {
        base.Dispose();
        _levelSubscription?.Dispose();
    }
}
