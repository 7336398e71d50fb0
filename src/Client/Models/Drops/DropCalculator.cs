/*
 * Feeds the live player state into the gain recording of BaseDropCalculator. The constructor takes
 * a first baseline and then subscribes to experience, scorers, items and each unit's shards; from
 * then on, every write is compared with the last known value. RefreshStage restarts the count
 * without touching the subscriptions.
 */
using Base;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using Systems.Common;

namespace Client.Models;

/// <summary>Records the player's real gains as the state changes.</summary>
public sealed class DropCalculator : BaseDropCalculator
{
    private readonly IStateData _data;
    private readonly DisposableList _subscriptions = [];
    private int _startExp;

    public DropCalculator(IStateData data)
    {
        _data = data;
        // Must precede the subscriptions: UpdateScorer ignores any money that the baseline lacks,
        // and experience is counted from _startExp. With a start of 100, a value of 130 gives 30.
        RefreshStage();
        _subscriptions.Add(data.PlayerState.Exp.Subscribe(exp => Exp = exp - _startExp));
        _subscriptions.Add(data.ScorersState.Values.SubscribeToWrites(UpdateScorer));
        _subscriptions.Add(data.InventoryState.Inventories.SubscribeToWrites(UpdateItem));
        foreach (var unit in data.UnitsState.Units)
        {
            FollowShards(unit);
        }

        _subscriptions.Add(data.UnitsState.Units.Changes.Subscribe(change =>
        {
            if (change.Kind == CollectionChangeKind.Add)
            {
                // A unit that joins after the baseline has no entry in it, so its shards count
                // from 0.
                FollowShards(change.Value);
            }
        }));
    }

    public override void RefreshStage()
    {
        _startExp = _data.PlayerState.Exp.Value;
        var scorers = _data.ScorersState;
        // Moneys come from the design data, so that one without a balance still gets an entry of
        // 0.
        SetBaseline(
        [
            .. scorers.StaticStatic.Moneys.Values.Select(
                money => new DropEntry(money.ScorerId, DropType.Money, (int)scorers.Values.GetValueOrDefault(money.ScorerId))),
            .. _data.InventoryState.Inventories.Select(item => new DropEntry(item.Key, DropType.Inventory, item.Value)),
            .. _data.UnitsState.Units.Select(unit => new DropEntry(unit.Id, DropType.Shard, unit.Shards.Value)),
        ]);
    }

    public override void Dispose() => _subscriptions.Dispose();

    private void FollowShards(IUnitDataClient unit) => _subscriptions.Add(unit.Shards.Subscribe(shards => UpdateShard(unit.Id, shards)));
}
