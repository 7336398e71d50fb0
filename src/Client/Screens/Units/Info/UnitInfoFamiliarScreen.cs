/*
 * Fills the familiar's window once, on initialising, from the unit id in its model: the static
 * card, and one row for each ability id that the handler lists for the familiar.
 */
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;

namespace Client.Screens.Units;

/// <summary>
/// Inherits SetData and Id; the hub sets the id while showing the window, and the screen reads it
/// in OnIniting.
/// </summary>
public sealed class UnitInfoFamiliarModel : UnitWindowModel<UnitInfoFamiliarModel>;

/// <summary>A traveller's familiar and the abilities that it helps with.</summary>
public sealed class UnitInfoFamiliarScreen : BaseWindow<UnitInfoFamiliarModel>
{
    private readonly UnitItemView _unit = null!;
    private readonly StaticContainerHandler _container = null!;
    private ViewDataHandler _handler = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(UnitInfoFamiliarModel model)
    {
        _unit.SetStatic(model.Id);
        _container.SetData(
            _handler.GetFamiliarAbilities(model.Id).Select(_handler.GetAbility),
            (ability, slot) => slot.GetItemComponent<StatViewComponent>().SetData(ability.Title, ability.Description, ability.OrvanId));
    }
}
