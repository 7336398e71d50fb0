using Base;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Client.Internal.State;

/// <summary>
/// A record of the real state; its fields are saved. A write changes the field immediately, adds a change string to the journal and
/// updates the client's view when the journal is applied.
/// </summary>
public abstract class JournaledRecord(string dataId) : IJsonReadable, IJsonWritable
{
    /// <summary>Null until the record is attached to a state; until then, writes are not journaled.</summary>
    protected ChangeStorage? _storage;

    /// <summary>The record's path in change strings.</summary>
    public string DataId { get; protected set; } = dataId;

    /// <summary>Copies the record's maps into the fields that are saved.</summary>
    public abstract void PreSave();

    public abstract void ReadMembers(JsonReader reader);

    public abstract void WriteMembers(JsonWriter writer);

    /// <summary>An unchanged value is not journaled. Data objects are compared by reference, not by content.</summary>
    protected void Set<TRecord, T>(TRecord record, ref T field, T value, string key, Action<TRecord, T> show)
        where TRecord : JournaledRecord
    {
        if (!EqualityComparer<T>.Default.Equals(field, value))
        {
            SetAlways(record, ref field, value, key, show);
        }
    }

    protected void SetAlways<TRecord, T>(TRecord record, ref T field, T value, string key, Action<TRecord, T> show)
        where TRecord : JournaledRecord
    {
        field = value;
        if (_storage == null)
        {
            return;
        }

        var change = Describe(key, value);
        _storage.AddChange(record, change, (value, change, show), static (record, write) =>
        {
            Logger.ApplyImmediately(write.change);
            write.show(record, write.value);
        });
    }

    /// <summary>Every write of a record is journaled, even if the field already holds that record.</summary>
    protected void SetRecord<TRecord, T>(TRecord record, ref T? field, T? value, string key, Action<TRecord, T?> show)
        where TRecord : JournaledRecord
        where T : JournaledRecord, IInitStateData
    {
        if (_storage != null)
        {
            value?.PreSave();
            value?.InitData(DataId, _storage);
        }

        field = value;
        _storage?.AddChange(record, Describe(key, value), (value, show), static (record, write) => write.show(record, write.value));
    }

    private string Describe<T>(string key, T value) => string.Concat([DataId, ".", key, ".", ChangeText.Of(value)]);
}

/// <summary>A record inside an area or inside another record.</summary>
public abstract class JournaledElement(string dataId) : JournaledRecord(dataId), IInitStateData
{
    public void InitData(string rootId, ChangeStorage storage)
    {
        DataId = $"{rootId}.{DataId}";
        _storage = storage;
        Bind(storage);
    }

    /// <summary>Initializes the client's view from the current values and passes the new data id to all children.</summary>
    protected abstract void Bind(ChangeStorage storage);
}
