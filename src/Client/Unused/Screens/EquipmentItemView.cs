using Client.Framework.Widgets;
using Client.Models;

namespace Client.Screens.Units;

/// <summary>A unit's current equipment step with the price of the next one.</summary>
public sealed class EquipmentItemView : BaseElement
{
    private readonly RarityStaticView _rarityView = new();
    private readonly PriceComponent _priceComponent = null!;

    /// <param name="equipmentId">Not used.</param>
    public void SetData(int unitId, int equipmentId, Action callback)
    {
        var unit = Handler.UnitsModel.Get(unitId);
        if (unit.Unit.EquipmentRarities.WithStars(unit.Data!.EquipmentStars.Value) is { } step)
        {
            _rarityView.SetData(step);
            _priceComponent.SetData(step.Prices, true, callback);
        }
    }
}
