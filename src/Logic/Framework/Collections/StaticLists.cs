using System.Collections;

namespace TurnBasedLogic.Core.Collections;

/// <summary>A design data list: set once, then read-only.</summary>
public abstract class BaseStaticList<T> : IReadOnlyList<T>
{
    private protected IReadOnlyList<T> _source = [];

    public int Count => _source.Count;

    public T this[int index] => _source[index];

    public IEnumerator<T> GetEnumerator() => _source.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>A list of numbers or enum members.</summary>
public sealed class ValueStaticList<T> : BaseStaticList<T>
{
    public void InitSingle(IReadOnlyList<T>? value) => _source = value ?? [];
}

/// <summary>A list of records, each of which initializes itself.</summary>
public sealed class ReferenceStaticList<TInternal, T> : BaseStaticList<T>
    where TInternal : class, T
{
    public void InitSingle(IReadOnlyList<T>? value)
    {
        _source = value ?? [];
        foreach (var element in _source)
        {
            (element as IStaticSingleData<T>)?.InitSingle(element);
        }
    }
}
