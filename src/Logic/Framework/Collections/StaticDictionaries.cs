using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace TurnBasedLogic.Core.Collections;

/// <summary>A design data collection: filled once from the content, then read-only.</summary>
public abstract class BaseStaticDictionary<TKey, TValue> : IReadOnlyDictionary<TKey, TValue>
    where TKey : notnull
{
    private static readonly StaticKeys<TKey> NoKeys = new();

    private StaticKeys<TKey> _keys = NoKeys;
    private TValue[] _values = [];
    private TValue[]? _inKeyOrder;

    /// <summary>The values as an array, for rules that iterate over them often.</summary>
    internal TValue[] InContentOrder => _values;

    /// <inheritdoc cref="InContentOrder"/>
    internal TValue[] InKeyOrder => _inKeyOrder ??= [.. this.OrderBy(entry => entry.Key).Select(entry => entry.Value)];

    public int Count => _keys.Count;

    public IEnumerable<TKey> Keys => Enumerable.Range(0, Count).Select(index => _keys[index]);

    public IEnumerable<TValue> Values => _values;

    public TValue this[TKey key] => TryGetValue(key, out var value) ? value : throw new KeyNotFoundException($"The design data has no entry with the key {key}");

    /// <summary>Turns the name of a JSON object's member into the collection's key.</summary>
    public static TKey GetKey(string key) => StaticKeys<TKey>.Parse(key);

    public bool ContainsKey(TKey key) => _keys.Find(key) >= 0;

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        var index = _keys.Find(key);
        value = index < 0 ? default : _values[index];
        return index >= 0;
    }

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator()
    {
        for (var index = 0; index < _values.Length; index++)
        {
            yield return new(_keys[index], _values[index]);
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private protected void Fill(StaticKeys<TKey>? keys, TValue[] values) => (_keys, _values, _inKeyOrder) = (keys ?? NoKeys, values, null);
}

/// <summary>Numbers or enum members by id.</summary>
public sealed class ValueStaticDictionary<TKey, TValue> : BaseStaticDictionary<TKey, TValue>
    where TKey : notnull
{
    public static readonly ValueStaticDictionary<TKey, TValue> Empty = new();

    public void InitSingle(StaticMap<TKey, TValue>? dict) => Fill(dict?.Keys, dict == null ? [] : dict.Values.ToArray());
}

/// <summary>Records by id: each has a view of class <typeparamref name="TS"/>, exposed as <typeparamref name="TValue"/>.</summary>
public sealed class ReferenceStaticDictionary<TKey, TS, TValue> : BaseStaticDictionary<TKey, TValue>
    where TKey : notnull
    where TS : class, TValue, new()
{
    public static readonly ReferenceStaticDictionary<TKey, TS, TValue> Empty = new();

    public void InitSingle<TRecord>(StaticMap<TKey, TRecord>? dict)
    {
        if (dict == null)
        {
            Fill(null, []);
            return;
        }

        var records = dict.Values;
        var views = new TValue[records.Length];
        for (var index = 0; index < views.Length; index++)
        {
            var view = new TS();
            (view as IStaticSingleData<TRecord>)?.InitSingle(records[index]);
            views[index] = view;
        }

        Fill(dict.Keys, views);
    }
}

internal static class StaticDictionaryExtensions
{
    /// <summary>Returns the values in content order without allocating an enumerator.</summary>
    public static TValue[] InContentOrder<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> data)
        where TKey : notnull => ((BaseStaticDictionary<TKey, TValue>)data).InContentOrder;

    /// <summary>The values in ascending order of their keys.</summary>
    public static TValue[] InKeyOrder<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> data)
        where TKey : notnull => ((BaseStaticDictionary<TKey, TValue>)data).InKeyOrder;
}
