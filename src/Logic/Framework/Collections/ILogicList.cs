namespace TurnBasedLogic.Core.Collections;

/// <summary>A list of the player state as the rules see it, in the real context and in the sandbox alike.</summary>
public interface ILogicList<T> : IEnumerable<T>
{
    T this[int index] { get; set; }

    void Insert(int index, T item);

    void Add(T item);

    bool Remove(T item);

    bool Contains(T item);

    int IndexOf(T item);

    int Count { get; }

    void Clear();
}
