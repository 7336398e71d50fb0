using System.Diagnostics.CodeAnalysis;

namespace TurnBasedLogic.Contracts.Collections;

/// <summary>The client's interface to a sandbox map, for previewing a change and reading its result.</summary>
public interface IEmulateClientDictionary<TK, TC>
{
    void Clear();

    int Count { get; }

    bool TryGetValue(TK key, [MaybeNullWhen(false)] out TC value);

    TC this[TK key] { get; set; }

    IReadOnlyCollection<TK> Keys { get; }
}

/// <summary>A list of the sandbox as the client sees it.</summary>
public interface IEmulateClientList<T>
{
    void Clear();

    int Count { get; }

    T? FirstOrDefault(Func<T, bool> predicate);

    IEnumerator<T> GetEnumerator();
}
