using Base;

namespace Systems.Counters;

/// <summary>Counts what is new in the game. Each menu entry shows the sum of everything below it.</summary>
public interface ICounterManager
{
    IObservableValue<int> GetNotification(ICounterId id);

    /// <summary>Marks everything at and below the id as seen.</summary>
    void ClearNotify(ICounterId id);

    /// <summary>Marks the item as new, unless it is already new or has been seen.</summary>
    void SetNewObject(ICounterId id);

    void SetOldObject(ICounterId id);

    /// <summary>Forgets that the player has seen it, so that it can be new again.</summary>
    void RefreshObject(ICounterId id);

    /// <summary>A plain number; it is not stored.</summary>
    void SetCount(ICounterId id, int count);
}
