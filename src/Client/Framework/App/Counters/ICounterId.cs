namespace Systems.Counters;

/// <summary>The path of a counter in the tree.</summary>
public interface ICounterId
{
    IReadOnlyList<string> Nodes { get; }

    /// <summary>The node names joined with dots.</summary>
    string StringId { get; }
}

/// <summary>Builds an id from names that contain no dots.</summary>
public interface INotificationBuilder
{
    INotificationBuilder AddNode(string node);

    ICounterId Build();
}
