namespace TurnBasedLogic.Core;

/// <summary>Holds every parsed record by its dotted path, once for the default data and once for each A/B test that has it.</summary>
public interface IStaticVariantsStorage
{
    /// <summary>The test whose records are currently being registered.</summary>
    string CurrentTestId { get; }

    /// <summary>Records <paramref name="objMap"/> at the path for <see cref="CurrentTestId"/>, replacing an earlier one.</summary>
    void Map(string pathId, object objMap);

    /// <summary>Returns the records at a path by test id. Throws if nothing was recorded there.</summary>
    IReadOnlyDictionary<string, object> GetMapObject(string id);

    /// <summary>Returns the first active test that has a record at the path, or "default".</summary>
    string GetTestId(string pathId);

    /// <summary>Whether anything was recorded at the path.</summary>
    bool HasNext(string p0);
}

public interface IAbTestSetter
{
    /// <summary>Sets the active tests, the most important first. Affects only views that are built afterwards; null changes nothing.</summary>
    void SetAbTest(IEnumerable<string>? tests);
}

/// <summary>A parsed record that can record itself and its children in a variant storage.</summary>
public interface IStaticInternalData
{
    void Map(string parentPath, IStaticVariantsStorage storage);
}

/// <summary>A parsed record that can be merged with its variants.</summary>
public interface IStaticVariantRecord<out T> : IStaticInternalData
{
    /// <summary>Returns a copy in which the first active test's values replace its own, unless they are zero, false or null.</summary>
    T Merge(string parentPath, IStaticVariantsStorage storage);
}

/// <summary>A view that can be filled from a variant storage.</summary>
public interface IStaticStorageData
{
    void InitVariants(string parentPath, IStaticVariantsStorage storage);
}
