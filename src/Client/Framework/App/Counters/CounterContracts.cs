using Base;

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

/// <summary>Counts what is new in the game. Each menu entry shows the sum of everything below it.</summary>
public interface ICounterManager
{
    IObservableValue<int> GetNotification(ICounterId id);

    /// <summary>The player has seen everything at and below the id.</summary>
    void ClearNotify(ICounterId id);

    /// <summary>Does nothing for what is new already, and for what the player has seen.</summary>
    void SetNewObject(ICounterId id);

    void SetOldObject(ICounterId id);

    /// <summary>Forgets that the player has seen it, so that it can be new again.</summary>
    void RefreshObject(ICounterId id);

    /// <summary>A plain number; it is not stored.</summary>
    void SetCount(ICounterId id, int count);
}
