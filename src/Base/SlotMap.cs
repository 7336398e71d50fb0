/*
 * Implements a hash map with chained buckets over one slot array, so that enumeration order
 * depends only on the sequence of additions, removals and clears, not on hash codes. Buckets hold
 * the index of the first slot in a chain, and Slot.Next links the rest. Lookups go through Find;
 * the indexer adds a missing key through Add, which reuses a freed slot or calls Grow when the
 * array is full. Both ways of enumerating walk the slots from 0 to _used, skip free ones, and
 * compare versions to detect changes.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Base;

/// <summary>
/// A map that enumerates in slot order: a new key takes the most recently freed slot, or else the next unused one. <see cref="Clear"/>
/// discards the freed slots. Hashes of the player state depend on this order.
/// </summary>
public sealed class SlotMap<TKey, TValue> : IReadOnlyDictionary<TKey, TValue>
    where TKey : notnull
{
    private const int None = -1;

    private int[] _buckets = [];
    private Slot[] _slots = [];
    /// <summary>
    /// The number of slots handed out since the last Clear, freed ones included; slots from here on
    /// are untouched.
    /// </summary>
    private int _used;
    /// <summary>
    /// Head of the chain of freed slots, last freed first.
    /// </summary>
    private int _freed = None;
    /// <summary>
    /// Changes whenever a key is added or removed or the map is cleared, which invalidates running
    /// enumerations.
    /// </summary>
    private int _version;

    public int Count { get; private set; }

    public IEnumerable<TKey> Keys
    {
        get
        {
            foreach (var entry in this)
            {
                yield return entry.Key;
            }
        }
    }

    public IEnumerable<TValue> Values
    {
        get
        {
            foreach (var entry in this)
            {
                yield return entry.Value;
            }
        }
    }

    public TValue this[TKey key]
    {
        get => Find(key) is var index and not None ? _slots[index].Value : throw new KeyNotFoundException($"No entry has the key {key}");
        set
        {
            var index = Find(key);
            if (index == None)
            {
                Add(key, value);
            }
            else
            {
                // The version stays the same, so values may be replaced during an enumeration.
                _slots[index].Value = value;
            }
        }
    }

    public bool ContainsKey(TKey key) => Find(key) != None;

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        var index = Find(key);
        value = index == None ? default : _slots[index].Value;
        return index != None;
    }

    public bool Remove(TKey key) => Remove(key, out _);

    public bool Remove(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        value = default;
        if (Count == 0)
        {
            return false;
        }

        // The link refers to the place that holds the current index, either the bucket or the
        // previous slot's Next, so unlinking is the same write for the first slot and for later
        // ones.
        ref var link = ref _buckets[Bucket(key)];
        while (link != None)
        {
            ref var slot = ref _slots[link];
            if (!EqualityComparer<TKey>.Default.Equals(slot.Key, key))
            {
                link = ref slot.Next;
                continue;
            }

            value = slot.Value;
            // The index must be saved before the link is overwritten, and the slot's Next must be
            // read before the slot is reset. Example: with A, B and C in slots 0, 1 and 2,
            // removing A and then B frees 0 and then 1; adding D and E fills 1 and then 0, so
            // enumeration gives E, D, C.
            var index = link;
            link = slot.Next;
            slot = new Slot { Next = _freed };
            _freed = index;
            Count--;
            _version++;
            return true;
        }

        return false;
    }

    public void Clear()
    {
        Array.Fill(_buckets, None);
        Array.Clear(_slots, 0, _used);
        (Count, _used, _freed) = (0, 0, None);
        _version++;
    }

    public Enumerator GetEnumerator() => new(this);

    /// <summary>Advances an enumeration for a caller that stores only the position. Start with the default position.</summary>
    public bool MoveNext(ref SlotPlace place, out KeyValuePair<TKey, TValue> entry)
    {
        // Position 0 means that no slot has been visited yet, so the version is taken now rather
        // than when the caller created the position.
        if (place.Next == 0)
        {
            place.Version = _version;
        }

        CheckVersion(place.Version);
        while (place.Next < _used)
        {
            ref var slot = ref _slots[place.Next++];
            if (slot.IsTaken)
            {
                entry = new(slot.Key, slot.Value);
                return true;
            }
        }

        entry = default;
        return false;
    }

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// The bucket count is a power of two, so the mask gives a valid index even for a negative
    /// hash: with 4 buckets, 13 gives 1 and -1 gives 3.
    /// </summary>
    private int Bucket(TKey key) => key.GetHashCode() & (_buckets.Length - 1);

    private int Find(TKey key)
    {
        // Before the first addition there are no buckets to index.
        if (Count == 0)
        {
            return None;
        }

        var index = _buckets[Bucket(key)];
        while (index != None && !EqualityComparer<TKey>.Default.Equals(_slots[index].Key, key))
        {
            index = _slots[index].Next;
        }

        return index;
    }

    private void Add(TKey key, TValue value)
    {
        var index = _freed;
        if (index != None)
        {
            _freed = _slots[index].Next;
        }
        else
        {
            if (_used == _slots.Length)
            {
                Grow();
            }

            index = _used++;
        }

        // Taken only after Grow, which replaces the bucket array. The new slot becomes the head of
        // its chain.
        ref var bucket = ref _buckets[Bucket(key)];
        _slots[index] = new Slot { Key = key, Value = value, Next = bucket, IsTaken = true };
        bucket = index;
        Count++;
        _version++;
    }

    private void CheckVersion(int version)
    {
        if (version != _version)
        {
            throw new InvalidOperationException("The map was modified during enumeration");
        }
    }

    // Only called while every slot is taken.
    private void Grow()
    {
        // Capacity runs 4, 8, 16 and so on, which keeps the mask in Bucket valid. Slots keep their
        // indexes, so growth does not alter the enumeration order; only the chains are rebuilt.
        Array.Resize(ref _slots, Math.Max(4, _slots.Length * 2));
        _buckets = new int[_slots.Length];
        Array.Fill(_buckets, None);
        for (var index = 0; index < _used; index++)
        {
            ref var bucket = ref _buckets[Bucket(_slots[index].Key)];
            _slots[index].Next = bucket;
            bucket = index;
        }
    }

    private struct Slot
    {
        public TKey Key;
        public TValue Value;

        /// <summary>The next slot in the same bucket or, for a free slot, the previously freed one.</summary>
        public int Next;

        /// <summary>
        /// Needed because a freed slot holds a default key, which may equal a real one such as 0.
        /// </summary>
        public bool IsTaken;
    }

    /// <summary>Throws on the next step if a key has been added or removed.</summary>
    public struct Enumerator(SlotMap<TKey, TValue> map) : IEnumerator<KeyValuePair<TKey, TValue>>
    {
        private readonly int _version = map._version;
        private int _index = None;

        public readonly KeyValuePair<TKey, TValue> Current => new(map._slots[_index].Key, map._slots[_index].Value);

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            map.CheckVersion(_version);
            while (++_index < map._used)
            {
                if (map._slots[_index].IsTaken)
                {
                    return true;
                }
            }

            return false;
        }

        /// <summary>
        /// Rewinds the position but keeps the version, so a changed map still throws.
        /// </summary>
        public void Reset() => _index = None;

        public readonly void Dispose()
        {
        }
    }
}

/// <summary>A position in an enumeration of a <see cref="SlotMap{TKey,TValue}"/>.</summary>
public struct SlotPlace
{
    internal int Next;
    internal int Version;
}
