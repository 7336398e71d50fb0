/*
 * Holds the counters as nodes under one root, reached by the names of an id. NotificationTree
 * creates nodes on demand, lets values be set only on leaves, and has Add carry each change down
 * the path from the root.
 */
using Base;

namespace Systems.Counters.Core;

public sealed class NotificationBaseNode(string id, NotificationBaseNode? parent)
{
    public string Id => id;

    public NotificationBaseNode? Parent => parent;

    /// <summary>The path from the root to this node.</summary>
    public CounterId NotifyId { get; } = new(parent == null ? [] : parent.Parent == null ? [id] : parent.NotifyId.Nodes.Append(id));

    public ObservableValue<int> Count { get; } = new(0);

    /// <summary>Whether it represents a game object rather than a plain count.</summary>
    public bool IsObject { get; set; }

    public Dictionary<string, NotificationBaseNode> Childs { get; } = [];

    public bool IsFinished => Childs.Count == 0;

    /// <summary>
    /// A node without children returns itself; otherwise the search goes down lazily through all
    /// branches.
    /// </summary>
    public IEnumerable<NotificationBaseNode> Leaves() => IsFinished ? [this] : Childs.Values.SelectMany(child => child.Leaves());
}

public sealed class NotificationTree
{
    public NotificationBaseNode Root { get; } = new("root", null);

    /// <summary>
    /// Asking for an id below a leaf gives that leaf a child, and FindLeaf then rejects it.
    /// </summary>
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

    public NotificationBaseNode FindLeaf(ICounterId id) =>
        FindOrCreate(id) is { IsFinished: true } leaf ? leaf : throw new InvalidOperationException("Attempting to set a value for a summing counter");

    public void SetObject(ICounterId id, int change)
    {
        // Must run before Add, because it also creates the path that Add expects.
        FindLeaf(id).IsObject = true;
        Add(id, change);
    }

    /// <summary>Changes every counter on the path.</summary>
    public void Add(ICounterId id, int change)
    {
        var node = Root;
        foreach (var name in id.Nodes)
        {
            node = node.Childs.GetValueOrDefault(name) ?? throw new KeyNotFoundException("Unknow id = " + id.StringId);
            // For shop.hats and a change of 1, shop and hats both rise by 1.
            node.Count.Value += change;
        }
    }
}
