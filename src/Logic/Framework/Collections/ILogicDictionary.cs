using System.Diagnostics.CodeAnalysis;
using Base;

namespace TurnBasedLogic.Core.Collections;

/// <summary>A map of the player state as the rules see it, in the real context and in the sandbox alike.</summary>
public interface ILogicDictionary<TK, TV> : IEnumerable<KeyValuePair<TK, TV>>
{
    TV this[TK key] { get; set; }

    bool ContainsKey(TK key);

    bool Remove(TK key);

    bool TryGetValue(TK key, [MaybeNullWhen(false)] out TV value);

    int Count { get; }

    void Clear();

    /// <summary>Rules iterate over maps constantly, so a foreach over this interface does not allocate.</summary>
    new Enumerator GetEnumerator();

    /// <inheritdoc cref="SlotMap{TKey,TValue}.MoveNext"/>
    bool MoveNext(ref SlotPlace place, out KeyValuePair<TK, TV> entry);

    struct Enumerator(ILogicDictionary<TK, TV> map)
    {
        private SlotPlace _place;
        private KeyValuePair<TK, TV> _current;

        public readonly KeyValuePair<TK, TV> Current => _current;

        public bool MoveNext() => map.MoveNext(ref _place, out _current);
    }
}

public static class LogicDictionaryExtensions
{
    /// <summary>Returns a counter's value. A missing counter is first stored as 0, which is journaled as a separate change.</summary>
    public static TV GetOrCreate<TK, TV>(this ILogicDictionary<TK, TV> counters, TK key)
        where TV : struct
    {
        if (!counters.ContainsKey(key))
        {
            counters[key] = default;
        }

        return counters[key];
    }

    /// <summary>Returns a snapshot of the entries, for loops that add or remove entries.</summary>
    public static KeyValuePair<TK, TV>[] ToArray<TK, TV>(this ILogicDictionary<TK, TV> map)
    {
        var (entries, count) = (new KeyValuePair<TK, TV>[map.Count], 0);
        foreach (var entry in map)
        {
            entries[count++] = entry;
        }

        return entries;
    }
}
