/*
 * Keeps one ChestItemModel for each held chest in step with the inventory, and keeps the possible
 * drops of each chest kind apart from them. Changes to the collection add, replace or remove
 * models, while ChestProgress is spread over all models by ApplyProgress. The held chests go by
 * chest number, but the drops by item id, so the two kinds of key must not be mixed.
 */
using Base;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using Systems.Common;

namespace Client.Models;

/// <summary>Owns the models of the held chests, and locks the others while one chest's lock is being picked.</summary>
public sealed class ChestsModel : IChestsModel, IDisposable
{
    private readonly Dictionary<int, ChestItemModel> _chests;
    private readonly DisposableList _subscriptions = [];
    private readonly ModelHelper _helper;
    private Dictionary<int, IReadOnlyList<DropEntry>> _possibleDrops = [];

    public ChestsModel(ModelHelper helper)
    {
        _helper = helper;
        var inventory = helper.State.InventoryState;
        _chests = inventory.Chests.Keys.Where(IsKnown).ToDictionary(id => id, id => new ChestItemModel(id, helper));
        _subscriptions.Add(inventory.Chests.Changes.Subscribe(OnChestsChanged));
        // Fills the drops at once, since GetPossibleDrop throws for an id that is not in the
        // table.
        RefreshDrops();
        _subscriptions.Add(inventory.ChestProgress.Subscribe(ApplyProgress));
    }

    public IEnumerable<int> Chests => _chests.Values.OrderBy(chest => chest.State.Value).Select(chest => chest.Id);

    public IChestModel Get(int chestId) => _chests[chestId];

    /// <summary>What a chest can hold depends on the player's progress.</summary>
    public void RefreshDrops() => _possibleDrops = _helper.Static.InventoryStatic.Inventories.Values
        .Where(item => item.ItemType == InventoryType.Chest)
        .ToDictionary(item => item.Id, item => _helper.PreviewDrop(item.Impact));

    public IEnumerable<int> GetForItem(int id, DropType dropType)
    {
        var matches = _helper.MatchDrop(id, dropType);
        return _possibleDrops.Where(kind => kind.Value.Any(matches)).Select(kind => kind.Key);
    }

    public IReadOnlyList<DropEntry> GetPossibleDrop(int itemId) => _possibleDrops[itemId];

    public void Dispose()
    {
        _subscriptions.Dispose();
        foreach (var chest in _chests.Values)
        {
            chest.Dispose();
        }

        _chests.Clear();
    }

    // A saved chest can be of a kind that newer design data lack.
    private bool IsKnown(int chestId) => _helper.Static.InventoryStatic.Inventories.ContainsKey(_helper.State.InventoryState.Chests[chestId].ItemId);

    private void OnChestsChanged(DictionaryChange<int, IChestDataClient> change)
    {
        // A replaced chest loses its old model here and gets a new one below. An added chest has
        // none to remove.
        if (_chests.Remove(change.Key, out var gone))
        {
            // Must come before Dispose: the badge subscription is still alive then and clears the
            // badge on Open.
            gone.SetState(ChestState.Open);
            gone.Dispose();
        }

        if (change.Kind is CollectionChangeKind.Add or CollectionChangeKind.Replace && IsKnown(change.Key))
        {
            _chests[change.Key] = new ChestItemModel(change.Key, _helper);
            // The new model knows nothing of the other chests. If chest 3 is being picked and
            // chest 7 arrives as Close, this turns 7 into Locked.
            ApplyProgress(_helper.State.InventoryState.ChestProgress.Value);
        }
    }

    /// <summary>
    /// Only Close and Locked are swapped here. Hacked and AvailableOpen chests stay usable during
    /// picking, and a chest leaves Progress through its own NeedHack subscription.
    /// </summary>
    private void ApplyProgress(IChestProgressClient? progress)
    {
        foreach (var chest in _chests.Values)
        {
            if (chest.Id == progress?.Id)
            {
                chest.SetProgress(progress.FinishTime);
            }
            else if (chest.State.Value is ChestState.Close or ChestState.Locked)
            {
                chest.SetState(progress == null ? ChestState.Close : ChestState.Locked);
            }
        }
    }
}
