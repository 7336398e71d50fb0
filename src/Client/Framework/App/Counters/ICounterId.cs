namespace Systems.Counters;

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
