/*
 * Tracks which things are new or seen and keeps the counter tree in line with that record.
 * CounterManager checks the sets of NotificationSaver, changes the tree, updates the sets and then
 * saves, in that order. On construction the stored ids are replayed into an empty tree, which
 * gives the counts without storing them.
 */
using Base;
using Systems.Common;
using Systems.Contracts;

namespace Systems.Counters.Core;

public static class CounterCreator
{
    public static INotificationBuilder Builder => new NotificationBuilder();

    public static ICounterManager CreateManager(ILocalStorageProvider storage, string idsClear, string idsNew) =>
        new CounterManager(storage, idsClear, idsNew);

    public sealed class NotificationBuilder : INotificationBuilder
    {
        private string _current = "";

        public INotificationBuilder AddNode(string node)
        {
            // Changes this builder and returns it, while ids built earlier keep their text.
            _current += "." + node;
            return this;
        }

        public ICounterId Build() => new CounterId(_current);
    }
}

public sealed class CounterId : ICounterId
{
    public CounterId(string id)
    {
        StringId = id;
        Nodes = id.Split('.');
    }

    public CounterId(IEnumerable<string> nodes)
    {
        Nodes = [.. nodes];
        StringId = string.Join('.', Nodes);
    }

    public IReadOnlyList<string> Nodes { get; }

    public string StringId { get; }
}

public sealed class CounterManager : ICounterManager
{
    private readonly NotificationSaver _saver;
    private readonly NotificationTree _tree = new();

    public CounterManager(ILocalStorageProvider storage, string idsClear, string idsNew)
    {
        _saver = new(storage, idsClear, idsNew);
        // New ids count 1 each. The copy is needed because Restore may remove ids from the set.
        _saver.New.ToList().ForEach(id => Restore(id, 1));
        _saver.Seen.ToList().ForEach(id => Restore(id, 0));
    }

    public IObservableValue<int> GetNotification(ICounterId id) => _tree.FindOrCreate(id).Count;

    public void SetNewObject(ICounterId id)
    {
        // An id in either set is skipped, so one thing cannot add 1 twice.
        if (!_saver.New.Contains(id.StringId) && !_saver.Seen.Contains(id.StringId))
        {
            _tree.SetObject(id, 1);
            _saver.New.Add(id.StringId);
            _saver.Save();
        }
    }

    public void SetOldObject(ICounterId id)
    {
        if (_saver.New.Contains(id.StringId) && !_saver.Seen.Contains(id.StringId))
        {
            // Takes back the 1 that SetNewObject or Restore added, on the leaf and on the nodes
            // above it.
            _tree.SetObject(id, -1);
            _saver.MarkSeen(id.StringId);
            _saver.Save();
        }
    }

    public void RefreshObject(ICounterId id)
    {
        // Leaves New alone, so a thing that is still new keeps its count.
        _saver.Seen.Remove(id.StringId);
        _saver.Save();
    }

    /// <summary>
    /// FindLeaf refuses a node with children, whose number comes from below. From 5 to 2 it passes
    /// -3 up the path.
    /// </summary>
    public void SetCount(ICounterId id, int count) => _tree.Add(id, count - _tree.FindLeaf(id).Count.Value);

    public void ClearNotify(ICounterId id)
    {
        var node = _tree.FindOrCreate(id);
        var leaves = node.Leaves().ToList();
        leaves.ForEach(leaf => _tree.Add(leaf.NotifyId, -leaf.Count.Value));
        // Plain numbers are filtered out here, so they are set to 0 but not recorded as seen.
        var objects = leaves.Prepend(node).Where(leaf => leaf.IsObject).ToList();
        objects.ForEach(leaf => _saver.MarkSeen(leaf.NotifyId.StringId));
        if (objects.Count > 0)
        {
            _saver.Save();
        }
    }

    private void Restore(string id, int count)
    {
        try
        {
            // Throws if the tree already holds nodes below this id; the id is then dropped and the
            // remaining ones are still restored.
            _tree.SetObject(new CounterId(id), count);
        }
        // An id that is a prefix of another cannot be in the same tree.
        catch (InvalidOperationException fault)
        {
            _saver.Forget(id);
            ErrorHandler.HandleError(ErrorHandler.Create($"The stored counter '{id}' does not fit: {fault.Message}"));
        }
    }
}

/// <summary>Stores which items are new and which the player has seen.</summary>
public sealed class NotificationSaver(ILocalStorageProvider storageProvider, string idsClear, string idsNew)
{
    public HashSet<string> New { get; } = Load(storageProvider, idsNew);

    public HashSet<string> Seen { get; } = Load(storageProvider, idsClear);

    /// <summary>
    /// Moves the id so that it is not in both sets; the caller has to save.
    /// </summary>
    public void MarkSeen(string id)
    {
        New.Remove(id);
        Seen.Add(id);
    }

    public void Forget(string id)
    {
        New.Remove(id);
        Seen.Remove(id);
    }

    public void Save()
    {
        // Writes both lists in full, as arrays, the form in which Load reads them.
        storageProvider.SaveData(New.ToArray(), idsNew);
        storageProvider.SaveData(Seen.ToArray(), idsClear);
    }

    /// <summary>
    /// OfType drops null entries, and a missing list becomes an empty set.
    /// </summary>
    private static HashSet<string> Load(ILocalStorageProvider storage, string ids) => [.. (storage.LoadData<string?[]>(ids) ?? []).OfType<string>()];
}
