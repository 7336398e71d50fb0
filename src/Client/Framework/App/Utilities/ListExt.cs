/// <summary>Helpers for lists without duplicates and for iterating over a list while it changes.</summary>
public static class ListExt
{
    public static void AddContains<T>(this IList<T> list, T item)
    {
        if (!list.Contains(item))
        {
            list.Add(item);
        }
    }

    public static void RemoveContains<T>(this IList<T> list, T item) => list.Remove(item);

    public static void MoveToTop<T>(this IList<T> list, T item)
    {
        list.Remove(item);
        list.Insert(0, item);
    }

    public static void MoveToBottom<T>(this IList<T> list, T item)
    {
        list.Remove(item);
        list.Add(item);
    }

    /// <summary>Also visits elements that the action appends.</summary>
    public static void SafeForEach<T>(this IList<T> list, Action<T> action) => list.SafeForEach([], action);

    public static void SafeForEach<T>(this IList<T> list, int excludedIndex, Action<T> action) => list.SafeForEach([excludedIndex], action);

    public static void SafeForEach<T>(this IList<T> list, IReadOnlyCollection<int> excludedIndexes, Action<T> action)
    {
        for (var index = 0; index < list.Count; index++)
        {
            if (!excludedIndexes.Contains(index))
            {
                action(list[index]);
            }
        }
    }

    /// <summary>Iterates from last to first; the action may remove the current element.</summary>
    public static void SafeForEachRevert<T>(this IList<T> list, Action<T> action)
    {
        for (var index = list.Count - 1; index >= 0; index--)
        {
            action(list[index]);
        }
    }
}
