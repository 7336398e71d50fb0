using TurnBasedLogic.Core;

namespace TurnBasedLogic.Contracts;

/// <summary>A state record that takes its data id and its journal from the place where it is stored.</summary>
public interface IInitStateData
{
    /// <summary>Each call puts <paramref name="rootId"/> in front of the record's data id.</summary>
    void InitData(string rootId, ChangeStorage storage);

    /// <summary>Copies the record's collections into the fields that are saved.</summary>
    void PreSave();
}

/// <summary>A sandbox record that can be filled from <typeparamref name="TSource"/>.</summary>
public interface IInitStateData<in TSource>
{
    void InitData(TSource data, ChangeStorage storage);
}
