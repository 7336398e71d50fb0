using Base;
using RiziVuder.Data;

namespace Client.Screens.Units;

/// <summary>The window model of a unit's next equipment step. The hub commits the step when the window has closed.</summary>
public sealed class UnitUpgradeEquipmentModel : UnitWindowModel<UnitUpgradeEquipmentModel>, IUpgradeProgress
{
    private readonly ObservableValue<int> _upgradeValue = new(0);

    public int CurrentValue => Unit.EquipmentStars.Value;

    public IObservableValue<int> UpgradeValue => _upgradeValue;

    public UpgradeType Param => UpgradeType.EquipmentRarity;

    public override void SetData(int id)
    {
        base.SetData(id);
        _upgradeValue.Value = CurrentValue + 1;
    }
}
