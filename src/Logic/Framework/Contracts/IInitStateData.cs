using TurnBasedLogic.Core;

namespace TurnBasedLogic.Contracts;

/// <summary>A state record that gets its data id and journal from its container.</summary>
public interface IInitStateData
{
    /// <summary>Each call prepends <paramref name="rootId"/> to the record's data id.</summary>
    void InitData(string rootId, ChangeStorage storage);

    /// <summary>Copies the record's collections into the fields that are saved.</summary>
    void PreSave();
}

/// <summary>A sandbox record that can be filled from <typeparamref name="TSource"/>.</summary>
public interface IInitStateData<in TSource>
{
    void InitData(TSource data, ChangeStorage storage);
}
