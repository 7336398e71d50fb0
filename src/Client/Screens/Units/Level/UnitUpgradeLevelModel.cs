using Base;

namespace Client.Screens.Units;

/// <summary>The window model for buying a unit's levels.</summary>
public sealed class UnitUpgradeLevelModel : UnitWindowModel<UnitUpgradeLevelModel>
{
    public IObservableValue<int> Level => Unit.Level;

    public void UpgradeLevel(int count) => RaiseLevel(count);
}
