/*
 * Fills an ability window as it initialises: the model's ability id is resolved through the data
 * handler, the static view gets the ability itself, and the stats panel gets its actions together
 * with the unit id.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Units;

namespace Client.Screens.Meta;

/// <summary>The view that explains an ability.</summary>
public sealed class AbilityDialog : BaseWindow<AbilityDialogModel>
{
    private readonly AbilityStaticView _ability = new();
    private readonly AbilityStatsPanel _stats = null!;
    private ViewDataHandler _handler = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(AbilityDialogModel model)
    {
        var ability = _handler.GetAbility(model.AbilityId);
        _ability.SetData(ability);
        _stats.SetData(model.UnitId, ability.Actions);
    }
}
