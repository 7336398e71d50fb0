/*
 * Supplies a small state record, Note, and its preview twin, SandboxNote, for testing change
 * tracking and rollback. A write to Note takes effect in the model at once, but its client view
 * follows only when the storage applies the change. A write to SandboxNote registers a back action
 * first, so that the storage can restore the old value. SandboxNote needs one of its InitData
 * methods to run before the first write, because its setter relies on the storage.
 */
using Base;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace Logic.Tests.Framework;

/// <summary>A minimal state record: a field, a map, and interfaces for the rules, the views and the sandbox.</summary>
public interface INote
{
    int Size { get; set; }

    ILogicDictionary<int, int> Marks { get; }
}

public interface INoteClient
{
    IObservableValue<int> Size { get; }

    IObservableDictionary<int, int> Marks { get; }
}

public interface INoteEmulate
{
    int Size { get; }
}

public sealed class Note : INote, INoteClient, IInitStateData
{
    private readonly StructLogicDictionary<int, int> _marks = new(saveChanges: true);
    private readonly ObservableValue<int> _shownSize = new(0);
    private IReadOnlyDictionary<string, int> _savedMarks = new Dictionary<string, int>();
    private ChangeStorage? _storage;
    private int _size;

    public string DataId { get; private set; } = "note";

    public int Size
    {
        get => _size;
        set
        {
            _size = value;
            _storage?.AddChange(this, $"{DataId}.size.{value}", value, static (note, value) => note._shownSize.Value = value);
        }
    }

    public ILogicDictionary<int, int> Marks => _marks;

    IObservableValue<int> INoteClient.Size => _shownSize;

    IObservableDictionary<int, int> INoteClient.Marks => _marks.Interface;

    /// <summary>
    /// The prefix is added before the map gets its id: root turns note into root.note and the map
    /// into root.note.marks. A second call would prefix DataId again.
    /// </summary>
    public void InitData(string rootId, ChangeStorage storage)
    {
        _storage = storage;
        DataId = $"{rootId}.{DataId}";
        _shownSize.Value = _size;
        _marks.Init(DataId + ".marks", storage, _savedMarks);
    }

    public void PreSave() => _savedMarks = _marks.Source;

    public override string ToString() => $"{_size}{_marks}";
}

public sealed class SandboxNote : INote, INoteEmulate, IInitStateData<INoteClient>, IInitStateData<INote>
{
    private readonly ValueEmulateDictionary<int, int> _marks = new();
    private ChangeStorage _storage = null!;
    private int _size;

    public int Size
    {
        get => _size;
        set
        {
            // The old value has to be captured before the field is overwritten, or a rollback
            // would restore the new one.
            _storage.AddBackAction(this, _size, static (note, old) => note._size = old);
            _size = value;
        }
    }

    public ILogicDictionary<int, int> Marks => _marks;

    public void InitData(INoteClient data, ChangeStorage storage)
    {
        _storage = storage;
        // Writes the field and not the property, so values arriving from the client view register
        // no back action.
        data.Size.Subscribe(size => _size = size);
        _marks.Init(data.Marks, storage);
    }

    public void InitData(INote data, ChangeStorage storage)
    {
        _storage = storage;
        _size = data.Size;
        _marks.Init(data.Marks, storage);
    }
}
