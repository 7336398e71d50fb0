using Base;
using Client.Framework.Widgets;
using Client.Screens.Units;

namespace Client.Screens.Meta;

/// <summary>The information on a unit and the shards of its next star.</summary>
public sealed class InfoUnitDialog : InfoDialog<InfoUnitModel>
{
    private readonly UnitItemView _itemView = null!;
    private readonly LogicTextComponent _shards = null!;

    protected override float ShowSubject(InfoUnitModel model)
    {
        _itemView.SetData(model.Id);
        var unit = _itemView.Data;
        var shards = unit.Data?.Shards ?? new ObservableValue<int>(0);
        Disposable.Add(shards.Subscribe(count => _shards.SetNumberArgs(count)));
        return model.Type == InfoItemType.Needed ? unit.GetRarity((unit.Data?.Stars.Value ?? 0) + 1).Shards - shards.Value : 0;
    }
}
