using Client.Framework.Widgets;
using Client.Framework.Windows;

namespace Client.Screens.Units;

/// <summary>Celebrates a unit's next star and shows what it changes.</summary>
public sealed class UnitUpgradeStarsScreen : BaseWindow<UnitUpgradeStarsModel>
{
    private const int StarCount = 5;

    private readonly StaticContainerHandler _starUpgradeContainer = null!;
    private readonly UnitItemView _itemView = null!;
    private readonly StarsComponent _stars = null!;

    /// <summary>Shows the new star large, over its place in the row.</summary>
    private readonly SimpleStarsComponent _newStar = null!;

    private UnitUpgradeStarsModel _model = null!;

    /// <summary>Not for a window that the hub opened: the hub commits the star itself.</summary>
    public void UpgradeStars() => _model.UpgradeStars();

    protected override void OnIniting(UnitUpgradeStarsModel model)
    {
        _model = model;
        _stars.SetData(StarCount, model.UpgradeValue.Value, StarsComponent.State.Yellow);
        _newStar.SetData(model.UpgradeValue.Value);
        _itemView.SetStatic(model.Id);
        UnitStatView.Fill(_starUpgradeContainer, UnitStatView.AllParams, model.Id, model.Param, model);
    }
}
