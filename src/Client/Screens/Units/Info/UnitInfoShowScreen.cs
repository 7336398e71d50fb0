using Client.Framework.Windows;

namespace Client.Screens.Units;

public sealed class UnitInfoShowModel : UnitWindowModel<UnitInfoShowModel>;

/// <summary>A traveller and the familiar on a stage.</summary>
public sealed class UnitInfoShowScreen : BaseWindow<UnitInfoShowModel>
{
    private readonly UnitItemView _unit = null!;

    protected override void OnIniting(UnitInfoShowModel model) => _unit.SetStatic(model.Id);
}
