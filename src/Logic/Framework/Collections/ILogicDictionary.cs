using System.Diagnostics.CodeAnalysis;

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
}
