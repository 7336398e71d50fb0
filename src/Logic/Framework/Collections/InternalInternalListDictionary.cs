using Base;

namespace TurnBasedLogic.Core.Collections;

/// <summary>A journaled map of journaled lists. The lists share one data id, so their change strings don't include the key.</summary>
public sealed class InternalInternalListDictionary<TK, TV, TM, TC> : InternalLogicDictionary<TK, InternalLogicList<TV, TM, TC>, ILogicList<TM>, ILogicList<TM>>
    where TK : notnull
    where TV : class, TM, TC
    where TM : class
    where TC : class
{
    private readonly KeyProperties<TK, IObservableList<TC>?> _propertiesList;

    public InternalInternalListDictionary() =>
        _propertiesList = new(id => _source.TryGetValue(id, out var list) ? list.Interface : null);

    public new SlotMap<string, TV[]> Source
    {
        get
        {
            var source = new SlotMap<string, TV[]>();
            foreach (var (key, list) in base.Source)
            {
                source[key] = [.. list.Cast<TV>()];
            }

            return source;
        }
    }

    public void Init(string root, ChangeStorage storage, IReadOnlyDictionary<string, TV[]> internalDict)
    {
        var lists = new SlotMap<string, InternalLogicList<TV, TM, TC>>();
        foreach (var (key, records) in internalDict)
        {
            var list = new InternalLogicList<TV, TM, TC>();
            list.Init(root, storage, [.. records]);
            lists[key] = list;
        }

        Init(root, storage, lists);
    }

    /// <summary>Returns the client's view of one key's list; it keeps showing that list if the key is assigned another one.</summary>
    public new ObservableValue<IObservableList<TC>?> GetProperty(TK id) => _propertiesList[id];
}
