/*
 * Exposes a unit's stars, level and equipment as observables and forwards upgrades to the base
 * model's commands. Call SetData first, as it chooses the unit that the other members read.
 */
using Base;

namespace Client.Screens.Units;

/// <summary>A general model of one unit's progress. It has no view.</summary>
public sealed class UnitInfoModel : UnitWindowModel<UnitInfoModel>
{
    private readonly ObservableValue<int> _upgradeValue = new(0);

    public UnitScreenType Type { get; private set; }

    public IObservableValue<int> UpgradeValue => _upgradeValue;

    public IObservableValue<int> Stars => Unit.Stars;

    public IObservableValue<int> Level => Unit.Level;

    public IObservableValue<int> EquipmentStars => Unit.EquipmentStars;

    public int CurrentValue => Stars.Value;

    public void SetData(int id, UnitScreenType type)
    {
        // Must come first, because CurrentValue below reads the chosen unit's stars.
        SetData(id);
        Type = type;
        // Three stars give 4. The value does not follow later star changes; it is set again only
        // by the next SetData.
        _upgradeValue.Value = CurrentValue + 1;
    }

    public void UpgradeStars() => Commands.UnitUpgrateRarity(Id);

    public void UpgradeLevel(int count) => RaiseLevel(count);
}
