using Base;

namespace TurnBasedLogic.Core.Collections;

/// <summary>One observable value per key, created on first access.</summary>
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

    /// <summary>Observables returned earlier keep their values and are no longer updated.</summary>
    public void Clear() => _properties.Clear();
}
