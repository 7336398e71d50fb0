/*
 * Fills the window once from the model's unit id, with a static card and a row for each parameter
 * in UnitStatView.AllParams.
 */
using Client.Framework.Widgets;
using Client.Framework.Windows;

namespace Client.Screens.Units;

public sealed class UnitInfoStatsModel : UnitWindowModel<UnitInfoStatsModel>;

/// <summary>The four parameters of a traveller and what they mean.</summary>
public sealed class UnitInfoStatsScreen : BaseWindow<UnitInfoStatsModel>
{
    private readonly UnitItemView _itemView = null!;
    private readonly StaticContainerHandler _statsContainer = null!;

    protected override void OnIniting(UnitInfoStatsModel model)
    {
        _itemView.SetStatic(model.Id);
        // This overload passes no upgrade progress, so the rows show current values without a
        // preview.
        _statsContainer.SetData(UnitStatView.AllParams, (param, slot) => slot.GetItemComponent<UnitStatView>().SetData(model.Id, param));
    }
}
