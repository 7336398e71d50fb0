using Client.Framework.Windows;
using Client.Screens.Units;

namespace Client.Screens.Meta;

/// <summary>The view that introduces a traveller. It shows no progress, because the player may not own the traveller yet.</summary>
public sealed class NewUnitDialog : BaseWindow<NewUnitDialogModel>
{
    private readonly UnitItemView _unit = null!;

    protected override void OnIniting(NewUnitDialogModel model) => _unit.SetStatic(model.UnitId);
}
