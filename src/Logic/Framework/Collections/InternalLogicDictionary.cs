using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Base;
using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core.Collections;

/// <summary>
/// A journaled map of state records: <typeparamref name="TV"/> is the record's class, <typeparamref name="TM"/> its interface for the
/// rules and <typeparamref name="TC"/> its interface for the client. A stored record's data id is derived from its key.
/// </summary>
public class InternalLogicDictionary<TK, TV, TM, TC> : BaseLogicDictionary<TK, TV>, ILogicDictionary<TK, TM>
    where TK : notnull
    where TV : class, TM, TC
    where TM : class
    where TC : class
{
    private readonly KeyProperties<TK, TC?> _properties;

    public InternalLogicDictionary() => _properties = new(id => _source.TryGetValue(id, out var record) ? record : null);

    /// <summary>The records as the client sees them.</summary>
    public ObservableDictionary<TK, TC> Interface { get; } = new();

    /// <summary>Every write is journaled, even if the key already holds that record.</summary>
    public TM this[TK key]
    {
        get => _source[key];
        set
        {
            var record = (TV)value;
            if (_storage != null && record is IInitStateData data)
            {
                data.PreSave();
                data.InitData($"{_dataId}.{ChangeText.Of(key)}", _storage);
            }

            Store(key, record);
        }
    }

    /// <summary>
    /// Called again whenever the owner gets a new data id. Records held at that time are also in <paramref name="internalDict"/> and get
    /// the new id twice; the server relies on this.
    /// </summary>
    public void Init(string root, ChangeStorage storage, IReadOnlyDictionary<string, TV> internalDict)
    {
        _isClient = storage.IsClient;
        _dataId = $"{root}.{_dataId}";
        foreach (var (key, record) in _source)
        {
            Bind(key, ChangeText.Of(key), record, storage);
        }

        foreach (var (keyText, record) in internalDict)
        {
            var key = GetKey<TK>(keyText);
            Bind(key, keyText, record, storage);
            _source[key] = record;
        }

        _storage = storage;
    }

    public bool TryGetValue(TK key, [MaybeNullWhen(false)] out TM value)
    {
        var isPresent = _source.TryGetValue(key, out var record);
        value = record;
        return isPresent;
    }

    /// <inheritdoc cref="StructLogicDictionary{TK,TM}.GetProperty"/>
    public ObservableValue<TC?> GetProperty(TK id) => _properties[id];

    ILogicDictionary<TK, TM>.Enumerator ILogicDictionary<TK, TM>.GetEnumerator() => new(this);

    public bool MoveNext(ref SlotPlace place, out KeyValuePair<TK, TM> entry)
    {
        var isPresent = _source.MoveNext(ref place, out var own);
        entry = new(own.Key, own.Value);
        return isPresent;
    }

    public IEnumerator<KeyValuePair<TK, TM>> GetEnumerator()
    {
        foreach (var (key, record) in _source)
        {
            yield return new(key, record);
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void Bind(TK key, string keyText, TV record, ChangeStorage storage)
    {
        if (record is IInitStateData data)
        {
            data.InitData($"{_dataId}.{keyText}", storage);
        }

        if (_isClient)
        {
            Interface[key] = record;
        }
    }

    private protected override void ApplyWrite(TK key, TV record, string change)
    {
        Logger.ApplyImmediately(change);
        try
        {
            _properties[key].Value = record;
        }
        finally
        {
            Interface[key] = record;
        }
    }

    private protected override void ApplyRemoval(TK key, string change)
    {
        Logger.ApplyImmediately(change);
        try
        {
            _properties[key].Value = null;
        }
        finally
        {
            Interface.Remove(key);
        }
    }

    // Per-key observables keep their last record until their key is written again.
    private protected override void ApplyClear(string change)
    {
        Logger.ApplyImmediately(change);
        Interface.Clear();
    }
}
