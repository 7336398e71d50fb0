using Base;

namespace TurnBasedLogic.Core.Collections;

/// <summary>
/// A journaled list: <typeparamref name="TV"/> is the stored type and <typeparamref name="TC"/> the client's type. It modifies the list
/// instance that its owner saves.
/// </summary>
public abstract class BaseLogicList<TV, TC>
{
    private protected List<TV> _source = [];
    private protected string _dataId = "list";

    /// <summary>Set before the first write.</summary>
    private protected ChangeStorage _storage = null!;
    private protected bool _isClient;

    private protected BaseLogicList()
    {
    }

    /// <summary>The elements as the client sees them; updated when the journal is applied.</summary>
    public ObservableList<TC> Interface { get; set; } = new();

    public int Count => _source.Count;

    /// <summary>Included in the owning record's string form, and therefore in the state's hash.</summary>
    public override string ToString() => string.Join(',', _source.Select(ChangeText.Of));

    private protected void Bind(string root, ChangeStorage storage, List<TV> json)
    {
        _storage = storage;
        _isClient = storage.IsClient;
        _source = json;
        _dataId = $"{root}.{_dataId}";
    }

    /// <summary>Called first, so that an invalid write is never journaled.</summary>
    private protected static void CheckIndex(int index, int last)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(index, last);
    }

    private protected void AddElement(TV element, TC shown)
    {
        var change = $"{_dataId}.insert.{Count}:{ChangeText.Of(element)}";
        Record(change, shown, static (mirror, shown) => mirror.Add(shown));
        _source.Add(element);
    }

    private protected void InsertElement(int index, TV element, TC shown)
    {
        var change = $"{_dataId}.insert.{index}:{ChangeText.Of(element)}";
        Record(change, (index, shown), static (mirror, insert) => mirror.Insert(insert.index, insert.shown));
        _source.Insert(index, element);
    }

    private protected void SetElement(int index, TV element, TC shown)
    {
        var change = $"{_dataId}.set.{index}:{ChangeText.Of(element)}";
        Record(change, (index, shown), static (mirror, set) => mirror[set.index] = set.shown);
        _source[index] = element;
    }

    /// <summary>Journals the removal even if the element is absent, in which case <paramref name="index"/> is -1.</summary>
    private protected bool RemoveElement(int index, TC? shown)
    {
        Record($"{_dataId}.remove.{index}", shown, static (mirror, shown) => mirror.Remove(shown!));
        if (index < 0)
        {
            return false;
        }

        _source.RemoveAt(index);
        return true;
    }

    private protected void ClearElements(string change)
    {
        if (Count == 0)
        {
            return;
        }

        Record(_dataId + change, 0, static (mirror, _) => mirror.Clear());
        _source.Clear();
    }

    private void Record<TWrite>(string change, TWrite write, Action<ObservableList<TC>, TWrite> apply)
    {
        if (!_isClient)
        {
            _storage.AddChange(this, change, null, null);
            return;
        }

        _storage.AddChange(this, change, (change, write, apply), static (list, update) =>
        {
            Logger.ApplyImmediately(update.change);
            update.apply(list.Interface, update.write);
        });
    }
}
