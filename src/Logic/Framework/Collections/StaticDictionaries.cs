using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;
using Base;

namespace TurnBasedLogic.Core.Collections;

/// <summary>A collection of the design data: filled once from what the content holds, then only read.</summary>
public abstract class BaseStaticDictionary<TKey, TValue> : IReadOnlyDictionary<TKey, TValue>
    where TKey : notnull
{
    private protected static readonly SlotMap<TKey, TValue> Empty = new();

    private protected SlotMap<TKey, TValue> _source = Empty;
    private TValue[]? _inContentOrder;
    private TValue[]? _inKeyOrder;

    /// <summary>The values, ready for rules that run through them again and again.</summary>
    internal TValue[] InContentOrder => _inContentOrder ??= [.. Values];

    /// <inheritdoc cref="InContentOrder"/>
    internal TValue[] InKeyOrder => _inKeyOrder ??= [.. _source.OrderBy(entry => entry.Key).Select(entry => entry.Value)];

    public int Count => _source.Count;

    public IEnumerable<TKey> Keys => _source.Keys;

    public IEnumerable<TValue> Values => _source.Values;

    public TValue this[TKey key] => _source[key];

    /// <summary>Turns the key of a JSON object into the collection's own.</summary>
    public static TKey GetKey(string key)
    {
        if (typeof(TKey) == typeof(int))
        {
            var number = int.Parse(key, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
            return Unsafe.As<int, TKey>(ref number);
        }

        if (typeof(TKey) == typeof(long))
        {
            var number = long.Parse(key, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
            return Unsafe.As<long, TKey>(ref number);
        }

        return key is TKey text ? text : throw new NotSupportedException("No supproted Key");
    }

    public bool ContainsKey(TKey key) => _source.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _source.TryGetValue(key, out value);

    public SlotMap<TKey, TValue>.Enumerator GetEnumerator() => _source.GetEnumerator();

    private protected void Clear() => (_source, _inContentOrder, _inKeyOrder) = (Empty, null, null);

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>Numbers or enumeration members by their id.</summary>
public sealed class ValueStaticDictionary<TKey, TValue> : BaseStaticDictionary<TKey, TValue>
    where TKey : notnull
{
    public void InitSingle(SlotMap<string, TValue>? dict)
    {
        Clear();
        if (dict is not { Count: > 0 })
        {
            return;
        }

        _source = new();
        foreach (var (key, value) in dict)
        {
            _source[GetKey(key)] = value;
        }
    }
}

/// <summary>Records by their id: for each one a view <typeparamref name="TS"/>, shown as <typeparamref name="TValue"/>.</summary>
public sealed class ReferenceStaticDictionary<TKey, TS, TValue> : BaseStaticDictionary<TKey, TValue>
    where TKey : notnull
    where TS : class, TValue, new()
{
    public void InitSingle<TRecord>(SlotMap<string, TRecord>? dict)
    {
        Clear();
        if (dict is not { Count: > 0 })
        {
            return;
        }

        _source = new();
        foreach (var (key, record) in dict)
        {
            var view = new TS();
            (view as IStaticSingleData<TRecord>)?.InitSingle(record);
            _source[GetKey(key)] = view;
        }
    }
}

internal static class StaticDictionaryExtensions
{
    /// <summary>The values as the content lists them, without the garbage of an enumerator.</summary>
    public static TValue[] InContentOrder<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> data)
        where TKey : notnull => ((BaseStaticDictionary<TKey, TValue>)data).InContentOrder;

    /// <summary>The values in ascending order of their keys.</summary>
    public static TValue[] InKeyOrder<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> data)
        where TKey : notnull => ((BaseStaticDictionary<TKey, TValue>)data).InKeyOrder;
}
