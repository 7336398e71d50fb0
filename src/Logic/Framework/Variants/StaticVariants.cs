using TurnBasedLogic.Core.Collections;

namespace TurnBasedLogic.Core;

/// <summary>Helpers that the generated records use to register and merge their variants.</summary>
public static class StaticVariants
{
    public const string DefaultTest = "default";
    public const string RootPath = "root";

    /// <summary>Returns the record of the first active test at the path, or the default one.</summary>
    public static T Choose<T>(this IStaticVariantsStorage storage, string path) => (T)storage.GetMapObject(path)[storage.GetTestId(path)];

    /// <summary>Returns the record of the first active test at the path, or null if none has one there.</summary>
    public static T? Find<T>(this IStaticVariantsStorage storage, string path)
        where T : class => storage.HasNext(path) ? (T?)storage.GetMapObject(path).GetValueOrDefault(storage.GetTestId(path)) : null;

    /// <summary>Returns the default record at the path, merged with its variant.</summary>
    public static T Merged<T>(this IStaticVariantsStorage storage, string parentPath, string segment)
        where T : IStaticVariantRecord<T> => ((T)storage.GetMapObject($"{parentPath}.{segment}")[DefaultTest]).Merge(parentPath, storage);

    /// <summary>Returns the test's value unless it is zero, false or null, which is the value of a field that the test omits.</summary>
    public static T Pick<T>(T variant, T otherwise) => EqualityComparer<T>.Default.Equals(variant, default) ? otherwise : variant;

    public static void MapEntries<T>(StaticMap<int, T?>? records, string path, IStaticVariantsStorage storage)
        where T : class, IStaticInternalData
    {
        for (var index = 0; index < records?.Keys.Count; index++)
        {
            records.Values[index]?.Map(EntryPath(path, records.Keys[index]), storage);
        }
    }

    /// <summary>The keys are those of <paramref name="records"/>: a test changes entries but adds and removes none.</summary>
    public static StaticMap<int, T?>? MergeEntries<T>(StaticMap<int, T?>? records, string path, IStaticVariantsStorage storage)
        where T : class, IStaticVariantRecord<T> => records?.With((key, record) => record?.Merge(EntryPath(path, key), storage));

    private static string EntryPath(string path, int key) => $"{path}.map.{key}";
}
