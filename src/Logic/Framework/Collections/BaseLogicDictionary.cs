using System.Globalization;
using System.Text;
using Base;

namespace TurnBasedLogic.Core.Collections;

public abstract class BaseLogicDictionary
{
    /// <summary>Reads a key as JSON holds it: a number, the name of an enumeration's member, or the text itself.</summary>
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

/// <summary>The entries of a journaled map, its data id and its journal.</summary>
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

    /// <summary>A new map to be saved, in the order of the entries.</summary>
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

    public bool ContainsKey(TK key) => _source.ContainsKey(key);

    /// <summary>Part of the text of the record that owns the map, and so of the state's hash.</summary>
    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var (key, value) in _source)
        {
            text.Append(text.Length == 0 ? "(" : ",(").Append(ChangeText.Of(key)).Append(':').Append(ChangeText.Of(value)).Append(')');
        }

        return text.ToString();
    }
}
