/*
 * Keeps a tree of counters for new things, where a change to one leaf is also added to the nodes
 * above it. CounterManager turns each call into a change in NotificationTree and, for things that
 * are new or seen, into a move between the two id sets of NotificationSaver. Its constructor loads
 * both sets and rebuilds the tree from them, new ids with 1 and seen ids with 0. A path has to
 * exist before Add can change it, so the manager goes through FindOrCreate or FindLeaf first.
 */
using Base;
using Systems.Common;
using Systems.Contracts;

namespace Systems.Counters
{
    /// <summary>The place of a counter in the tree.</summary>
    public interface ICounterId
    {
        IReadOnlyList<string> Nodes { get; }

        /// <summary>The nodes with a point between them.</summary>
        string StringId { get; }
    }

    /// <summary>Puts an id together from names without points.</summary>
    public interface INotificationBuilder
    {
        INotificationBuilder AddNode(string node);

        ICounterId Build();
    }

    /// <summary>Counts what is new in the game. Each menu entry shows the sum of everything below it.</summary>
    public interface ICounterManager
    {
        IObservableValue<int> GetNotification(ICounterId id);

        /// <summary>The player has seen everything at and below the id.</summary>
        void ClearNotify(ICounterId id);

        /// <summary>Does nothing for what is new already, and for what the player has seen.</summary>
        void SetNewObject(ICounterId id);

        /// <summary>
        /// Turns a new thing into a seen one; an id that is not new at the moment is left alone.
        /// </summary>
        void SetOldObject(ICounterId id);

        /// <summary>Forgets that the player has seen it, so that it can be new again.</summary>
        void RefreshObject(ICounterId id);

        /// <summary>A plain number; it is not stored.</summary>
        void SetCount(ICounterId id, int count);
    }
}

namespace Systems.Counters.Core
{
    public static class CounterCreator
    {
        /// <summary>
        /// Each read gives a fresh builder, so two ids under construction do not mix their names.
        /// </summary>
        public static INotificationBuilder Builder => new NotificationBuilder();

        /// <summary>
        /// Takes the storage key of the seen list first and that of the new list second; swapped
        /// keys would restore seen things with a count of 1.
        /// </summary>
        public static ICounterManager CreateManager(ILocalStorageProvider storage, string idsClear, string idsNew) =>
            new CounterManager(storage, idsClear, idsNew);

        public sealed class NotificationBuilder : INotificationBuilder
        {
            private string _current = "";

            public INotificationBuilder AddNode(string node)
            {
                // The name is not escaped, so one with a point in it would become two nodes when
                // CounterId splits the text.
                _current += "." + node;
                return this;
            }

            public ICounterId Build() => new CounterId(_current);
        }
    }

    public sealed class CounterId : ICounterId
    {
        /// <summary>
        /// Splitting undoes the join of the other constructor: "shop.hats" gives the nodes shop and
        /// hats.
        /// </summary>
        public CounterId(string id) => (StringId, Nodes) = (id, id.Split('.'));

        public CounterId(IEnumerable<string> nodes)
        {
            // Copied before the join, so that a lazy sequence, such as the Append in NotifyId,
            // runs only once.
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
            // Loops over a copy, because Restore can take an id out of the set on the way.
            _saver.New.ToList().ForEach(id => Restore(id, 1));
            // A change of 0 still creates the node and marks it as an object.
            _saver.Seen.ToList().ForEach(id => Restore(id, 0));
        }

        /// <summary>
        /// An unknown id gets a counter at 0, so a view can ask for it before anything is counted.
        /// </summary>
        public IObservableValue<int> GetNotification(ICounterId id) => _tree.FindOrCreate(id).Count;

        public void SetNewObject(ICounterId id)
        {
            if (!_saver.New.Contains(id.StringId) && !_saver.Seen.Contains(id.StringId))
            {
                // The tree comes first: it throws for an id with nodes below it, and then nothing
                // has been recorded or stored.
                _tree.SetObject(id, 1);
                _saver.New.Add(id.StringId);
                _saver.Save();
            }
        }

        public void SetOldObject(ICounterId id)
        {
            // Only an id in New has its 1 in the tree; without this check a second call would take
            // the counts below 0.
            if (_saver.New.Contains(id.StringId) && !_saver.Seen.Contains(id.StringId))
            {
                _tree.SetObject(id, -1);
                _saver.MarkSeen(id.StringId);
                _saver.Save();
            }
        }

        public void RefreshObject(ICounterId id)
        {
            // No count changes here, as a seen thing adds 0; the next SetNewObject adds its 1
            // again.
            _saver.Seen.Remove(id.StringId);
            _saver.Save();
        }

        /// <summary>
        /// Passes on the difference, so the nodes above stay in step: a leaf at 3 set to 5 adds 2
        /// along its path. FindLeaf runs before Add and creates a missing path.
        /// </summary>
        public void SetCount(ICounterId id, int count) => _tree.Add(id, count - _tree.FindLeaf(id).Count.Value);

        public void ClearNotify(ICounterId id)
        {
            var node = _tree.FindOrCreate(id);
            var leaves = node.Leaves().ToList();
            // Takes each leaf's count off its whole path: leaves at 1 and 4 below a node at 5
            // leave all three at 0.
            leaves.ForEach(leaf => _tree.Add(leaf.NotifyId, -leaf.Count.Value));
            // The node itself may be an object that was given children later. If it is a leaf it
            // is listed twice, which does no harm in a set.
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
                _tree.SetObject(new CounterId(id), count);
            }
            // Two ids of which one is the beginning of the other do not fit into one tree.
            catch (InvalidOperationException fault)
            {
                // Changes only the sets in memory; the stored lists follow at the next Save.
                _saver.Forget(id);
                ErrorHandler.HandleError(ErrorHandler.Create($"The stored counter '{id}' does not fit: {fault.Message}"));
            }
        }
    }

    public sealed class NotificationBaseNode(string id, NotificationBaseNode? parent)
    {
        public string Id => id;

        public NotificationBaseNode? Parent => parent;

        /// <summary>Reaches this node from the root.</summary>
        public CounterId NotifyId { get; } = new(parent == null ? [] : parent.Parent == null ? [id] : parent.NotifyId.Nodes.Append(id));

        public ObservableValue<int> Count { get; } = new(0);

        /// <summary>Stands for a thing of the game, not for a plain number.</summary>
        public bool IsObject { get; set; }

        public Dictionary<string, NotificationBaseNode> Childs { get; } = [];

        public bool IsFinished => Childs.Count == 0;

        public IEnumerable<NotificationBaseNode> Leaves() => IsFinished ? [this] : Childs.Values.SelectMany(child => child.Leaves());
    }

    public sealed class NotificationTree
    {
        public NotificationBaseNode Root { get; } = new("root", null);

        public NotificationBaseNode FindOrCreate(ICounterId id)
        {
            var node = Root;
            foreach (var name in id.Nodes)
            {
                if (!node.Childs.TryGetValue(name, out var child))
                {
                    node.Childs[name] = child = new(name, node);
                }

                node = child;
            }

            return node;
        }

        /// <summary>
        /// A node just created has no children and so passes as a leaf.
        /// </summary>
        public NotificationBaseNode FindLeaf(ICounterId id) =>
            FindOrCreate(id) is { IsFinished: true } leaf ? leaf : throw new InvalidOperationException("Attempting to set a value for a summing counter");

        public void SetObject(ICounterId id, int change)
        {
            FindLeaf(id).IsObject = true;
            Add(id, change);
        }

        /// <summary>Changes every counter on the way.</summary>
        public void Add(ICounterId id, int change)
        {
            var node = Root;
            foreach (var name in id.Nodes)
            {
                // Steps down before adding, so the root's own count stays untouched.
                node = node.Childs.GetValueOrDefault(name) ?? throw new KeyNotFoundException("Unknow id = " + id.StringId);
                node.Count.Value += change;
            }
        }
    }

    /// <summary>Keeps what is new, and what the player has seen.</summary>
    public sealed class NotificationSaver(ILocalStorageProvider storageProvider, string idsClear, string idsNew)
    {
        /// <summary>
        /// A missing list gives an empty set, and repeated ids are merged.
        /// </summary>
        public HashSet<string> New { get; } = [.. storageProvider.LoadData<string[]>(idsNew) ?? []];

        public HashSet<string> Seen { get; } = [.. storageProvider.LoadData<string[]>(idsClear) ?? []];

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
            storageProvider.SaveData(New.ToArray(), idsNew);
            storageProvider.SaveData(Seen.ToArray(), idsClear);
        }
    }
}
