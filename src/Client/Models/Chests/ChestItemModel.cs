/*
 * Combines two sources into one chest state: the chest's own NeedHack flag, followed here, and the
 * picking progress, which ChestsModel pushes in through SetProgress and SetState. Each state
 * change passes through the badge subscription, so callers set only the state. Disposing ends both
 * subscriptions.
 */
using Base;
using Client.Framework.Widgets;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Models;

/// <summary>Follows one held chest, and lights its badge while the player can do something with it.</summary>
public sealed class ChestItemModel : IChestModel, IDisposable
{
    private readonly ObservableValue<ChestState> _state = new(ChestState.AvailableOpen);
    private readonly ObservableValue<long> _time = new(0);
    private readonly DisposableList _subscriptions = [];

    public ChestItemModel(int id, ModelHelper helper)
    {
        Id = id;
        var chest = helper.State.InventoryState.Chests[id];
        Static = helper.Static.InventoryStatic.Inventories[chest.ItemId];
        MaxTime = (int)helper.Formula.Calculate(Static.Time);
        // A time of 0 or less means no lock: NeedHack is not followed, and the state stays at the
        // initial AvailableOpen.
        if (MaxTime > 0)
        {
            _subscriptions.Add(chest.NeedHack.Subscribe(needsHack => SetState(needsHack ? ChestState.Close : ChestState.Hacked)));
        }

        // Progress, Locked and Open clear the badge, as the player can't act on those.
        _subscriptions.Add(_state.Subscribe(state => helper.SetBadge(
            state is ChestState.Hacked or ChestState.Close or ChestState.AvailableOpen, CounterNodeId.ShopContainer, CounterNodeId.Chest, id)));
    }

    public int Id { get; }

    public IObservableValue<long> Time => _time;

    public IInventory Static { get; }

    public IObservableValue<ChestState> State => _state;

    public int MaxTime { get; }

    public IReadOnlyList<DropEntry> PossibleDrop => [];

    public void SetProgress(long finishTime)
    {
        SetState(ChestState.Progress);
        _time.Value = finishTime;
    }

    public void SetState(ChestState state) => _state.Value = state;

    public void Dispose() => _subscriptions.Dispose();
}
