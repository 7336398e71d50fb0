using Base;
using RiziVuder.Data;

namespace Client.Screens.Units;

/// <summary>The window model of a unit's next star. The hub commits the star when the window closes.</summary>
public sealed class UnitUpgradeStarsModel : UnitWindowModel<UnitUpgradeStarsModel>, IUpgradeProgress
{
    private readonly ObservableValue<int> _upgradeValue = new(0);

    public int CurrentValue { get; private set; }

    public IObservableValue<int> UpgradeValue => _upgradeValue;

    public UpgradeType Param => UpgradeType.UnitRarity;

    public override void SetData(int id)
    {
        base.SetData(id);
        CurrentValue = Unit.Stars.Value;
        _upgradeValue.Value = CurrentValue + 1;
    }

    public void UpgradeStars() => Commands.UnitUpgrateRarity(Id);
}
