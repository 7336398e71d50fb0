using System.Buffers.Text;
using System.Numerics;
using Base;

namespace TurnBasedLogic.Core.Collections;

/// <summary>The entries of one JSON object, in order. For duplicate keys, including "7" and "07", the later value wins.</summary>
public sealed class StaticMap<TKey, T>
    where TKey : notnull
{
    private T[] _values = new T[2];

    private StaticMap()
    {
    }

    public StaticKeys<TKey> Keys { get; private init; } = new();

    public ReadOnlySpan<T> Values => _values.AsSpan(0, Keys.Count);

    /// <summary>Returns null for a JSON null.</summary>
    public static StaticMap<TKey, T>? Read(JsonReader reader, Func<JsonReader, T> readValue)
    {
        if (reader.ReadNull())
        {
            return null;
        }

        var map = new StaticMap<TKey, T>();
        reader.BeginObject();
        while (reader.NextMember())
        {
            var index = map.Keys.Add(ReadKey(reader));
            if (index == map._values.Length)
            {
                Array.Resize(ref map._values, index * 2);
            }

            map._values[index] = readValue(reader);
        }

        return map;
    }

    /// <summary>Returns a map with the same keys and replaced values.</summary>
    internal StaticMap<TKey, T> With(Func<TKey, T, T> replace) =>
        new() { Keys = Keys, _values = [.. Enumerable.Range(0, Keys.Count).Select(index => replace(Keys[index], _values[index]))] };

    private static TKey ReadKey(JsonReader reader)
    {
        if (typeof(TKey) == typeof(int) && Utf8Parser.TryParse(reader.Name, out int number, out var length) && length == reader.Name.Length)
        {
            return (TKey)(object)number;
        }

        try
        {
            return StaticKeys<TKey>.Parse(reader.NameText);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            throw reader.Error("the key is not a number");
        }
    }
}

/// <summary>Ordered keys with hash lookup, shared by a record and all its views.</summary>
public sealed class StaticKeys<TKey>
    where TKey : notnull
{
    // A linear search of so few keys is faster than hashing, and most maps are scripts with two or three entries.
    private const int MostWithoutHash = 8;

    private TKey[] _keys = new TKey[2];
    private int[]? _slots;

    public int Count { get; private set; }

    public TKey this[int index] => _keys[index];

    /// <summary>Turns the name of a JSON object's member into a key.</summary>
    public static TKey Parse(string key)
    {
        if (typeof(TKey) == typeof(int))
        {
            return (TKey)(object)int.Parse(key);
        }

        if (typeof(TKey) == typeof(long))
        {
            return (TKey)(object)long.Parse(key);
        }

        return key is TKey text ? text : throw new NotSupportedException("No supproted Key");
    }

    /// <summary>Returns the key's index, or -1.</summary>
    public int Find(TKey key)
    {
        if (_slots != null)
        {
            return _slots[Slot(key)] - 1;
        }

        for (var index = 0; index < Count; index++)
        {
            if (EqualityComparer<TKey>.Default.Equals(_keys[index], key))
            {
                return index;
            }
        }

        return -1;
    }

    /// <summary>Returns the key's index, appending the key if it is new.</summary>
    internal int Add(TKey key)
    {
        var known = Find(key);
        if (known >= 0)
        {
            return known;
        }

        if (Count == _keys.Length)
        {
            Array.Resize(ref _keys, Count * 2);
        }

        _keys[Count++] = key;
        if (_slots != null && Count * 2 <= _slots.Length)
        {
            _slots[Slot(key)] = Count;
        }
        else if (Count > MostWithoutHash)
        {
            // A power of two, so that finding a slot needs no division.
            _slots = new int[BitOperations.RoundUpToPowerOf2((uint)Count * 3)];
            for (var index = 0; index < Count; index++)
            {
                _slots[Slot(_keys[index])] = index + 1;
            }
        }

        return Count - 1;
    }

    /// <summary>Returns the key's slot, or the free slot where it would go.</summary>
    private int Slot(TKey key)
    {
        var slots = _slots!;
        var last = slots.Length - 1;
        var slot = (int)((uint)key.GetHashCode() * 0x9E3779B1UL >> 16) & last;
        while (slots[slot] != 0 && !EqualityComparer<TKey>.Default.Equals(_keys[slots[slot] - 1], key))
        {
            slot = (slot + 1) & last;
        }

        return slot;
    }
}
