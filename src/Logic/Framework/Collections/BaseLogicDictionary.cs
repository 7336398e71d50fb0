using System.Globalization;
using System.Text;
using Base;

namespace TurnBasedLogic.Core.Collections;

public abstract class BaseLogicDictionary
{
    /// <summary>Parses a JSON key: a number, an enum member's name or a plain string.</summary>
    protected static T GetKey<T>(string key)
    {
        if (typeof(T) == typeof(string))
        {
            return (T)(object)key;
        }

        if (typeof(T) == typeof(int))
        {
            return (T)(object)int.Parse(key, CultureInfo.InvariantCulture);
        }

        if (typeof(T) == typeof(long))
        {
            return (T)(object)long.Parse(key, CultureInfo.InvariantCulture);
        }

        return (T)Enum.Parse(typeof(T), key);
    }
}

/// <summary>
/// The entries, data id and journal of a journaled map. A write changes the entries immediately; the client's views update when the
/// journal is applied.
/// </summary>
public abstract class BaseLogicDictionary<TK, TV> : BaseLogicDictionary
    where TK : notnull
{
    private protected readonly SlotMap<TK, TV> _source = new();
    private protected string _dataId = "map";
    private protected ChangeStorage? _storage;
    private protected bool _isClient;

    private protected BaseLogicDictionary()
    {
    }

    public int Count => _source.Count;

    /// <summary>Returns a new map for saving, in entry order.</summary>
    public SlotMap<string, TV> Source
    {
        get
        {
            var source = new SlotMap<string, TV>();
            foreach (var (key, value) in _source)
            {
                source[ChangeText.Of(key)] = value;
            }

            return source;
        }
    }

    private protected virtual bool IsJournaled => _storage != null;

    public bool ContainsKey(TK key) => _source.ContainsKey(key);

    /// <summary>Journals the removal even if the key is absent.</summary>
    public bool Remove(TK key)
    {
        if (IsJournaled)
        {
            var change = string.Concat(_dataId, ".remove.", ChangeText.Of(key));
            Record(change, (key, change), static (map, removal) => map.ApplyRemoval(removal.key, removal.change));
        }

        return _source.Remove(key);
    }

    public void Clear()
    {
        if (_source.Count == 0)
        {
            return;
        }

        if (IsJournaled)
        {
            var change = _dataId + ".clear";
            Record(change, change, static (map, change) => map.ApplyClear(change));
        }

        _source.Clear();
    }

    /// <summary>Included in the owning record's string form, and therefore in the state's hash.</summary>
    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var (key, value) in _source)
        {
            text.Append(text.Length == 0 ? "(" : ",(").Append(ChangeText.Of(key)).Append(':').Append(ChangeText.Of(value)).Append(')');
        }

        return text.ToString();
    }

    private protected void Store(TK key, TV value)
    {
        if (IsJournaled)
        {
            var change = string.Concat([_dataId, ".set.", ChangeText.Of(key), ".", ChangeText.Of(value)]);
            Record(change, (key, value, change), static (map, write) => map.ApplyWrite(write.key, write.value, write.change));
        }

        _source[key] = value;
    }

    // In all three, a subscriber of one key that throws must not stop the other views or the sandbox from updating.
    private protected abstract void ApplyWrite(TK key, TV value, string change);

    private protected abstract void ApplyRemoval(TK key, string change);

    private protected abstract void ApplyClear(string change);

    private void Record<TWrite>(string change, TWrite write, Action<BaseLogicDictionary<TK, TV>, TWrite> apply)
    {
        if (_isClient)
        {
            _storage!.AddChange(this, change, write, apply);
        }
        else
        {
            _storage!.AddChange(this, change, null, null);
        }
    }
}
