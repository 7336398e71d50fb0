using Base;
using Client.Framework.Widgets;
using Client.Screens.Units;
using Systems.Common;

namespace Client.Screens.Meta;

/// <summary>The information on a unit and the shards of its next star.</summary>
public sealed class InfoUnitDialog : InfoDialog<InfoUnitModel>
{
    private readonly UnitItemView _itemView = null!;
    private readonly LogicTextComponent _shards = null!;
    private readonly DisposableList _unitSubscriptions = [];

    protected override void ShowSubject(InfoUnitModel model)
    {
        ShowUnit(model.Id);
        // The first shard creates a record for the unit, and joining replaces it.
        Disposable.Add(Handler.Units.Units.Changes.Subscribe(_ => ShowUnit(model.Id)));
    }

    protected override void OnDisposing()
    {
        base.OnDisposing();
        _unitSubscriptions.Dispose();
    }

    private void ShowUnit(int unitId)
    {
        _unitSubscriptions.Dispose();
        _itemView.SetData(unitId);
        if (_itemView.Data.Data is { } data)
        {
            _unitSubscriptions.Add(data.Shards.Subscribe(ShowShards));
        }
        else
        {
            ShowShards(0);
        }
    }

    private void ShowShards(int count)
    {
        _shards.SetNumberArgs(count);
        ShowMissing((_itemView.Data.NextRarity?.Shards ?? 0) - count);
    }
}
