using Base;

namespace TurnBasedLogic.Core.Collections;

/// <summary>One observable value per key, made when it is first asked for.</summary>
internal sealed class KeyProperties<TK, T>(Func<TK, T> getCurrent)
    where TK : notnull
{
    private readonly Dictionary<TK, ObservableValue<T>> _properties = [];

    public ObservableValue<T> this[TK id]
    {
        get
        {
            if (!_properties.TryGetValue(id, out var property))
            {
                property = new(getCurrent(id));
                _properties[id] = property;
            }

            return property;
        }
    }

    /// <summary>Values handed out before keep what they show and follow nothing any more.</summary>
    public void Clear() => _properties.Clear();
}
