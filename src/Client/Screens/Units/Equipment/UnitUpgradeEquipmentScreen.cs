/*
 * Fills the window when its model arrives: the title names the rarity of the model's target step,
 * and the rows cover all parameters, with the model itself passed as the progress from the current
 * step to the next.
 */
using Client.Framework.Widgets;
using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>Celebrates a unit's next equipment step and shows what it changes.</summary>
public sealed class UnitUpgradeEquipmentScreen : BaseWindow<UnitUpgradeEquipmentModel>
{
    private readonly StaticContainerHandler _equipmentUpgradeContainer = null!;
    private readonly UnitItemView _itemView = null!;
    private readonly LogicTextComponent _title = null!;

    protected override void OnIniting(UnitUpgradeEquipmentModel model)
    {
        var unit = _itemView.SetStatic(model.Id).Data;
        _title.SetArgs(unit.GetEquipmentRarity(model.UpgradeValue.Value).Title);
        UnitStatView.Fill(_equipmentUpgradeContainer, UnitStatView.AllParams, model.Id, model.Param, model);
    }
}
