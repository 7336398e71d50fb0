/*
 * Turns resource lists into lookup tables from name to location. Links builds a new table from
 * lists at hand, while Add loads one list through the resource system and merges it into the
 * caller's table, so its names appear there only once the load has finished.
 */
using Engine.Loop;

namespace Systems.Resource.Core.Client;

/// <summary>Lists that map resource names to locations.</summary>
internal static class StorageList
{
    /// <summary>Of several entries for one name, the last wins.</summary>
    public static Dictionary<string, string> Links(params IEnumerable<ResourcesStorage?> lists)
    {
        var links = new Dictionary<string, string>();
        foreach (var list in lists)
        {
            AddTo(links, list);
        }

        return links;
    }

    public static IEnumerator<Wait?> Add(IResourceSystem system, string name, bool needed, Dictionary<string, string> links)
    {
        var record = system.LoadAssetAsyncDisk<ResourcesStorage>(name, 0);
        yield return Wait.For(record);
        if (record.Resource != null)
        {
            AddTo(links, record.Resource);
        }
        else if (needed)
        {
            throw new IOException("Failed to download content");
        }
        else
        {
            LogUtility.Warning($"The list {name} could not be loaded: {record.Error?.Message}", LogSystemType.SystemResources);
        }
    }

    private static void AddTo(Dictionary<string, string> links, ResourcesStorage? list)
    {
        // A null list adds nothing, so providers without packaged content get an empty table.
        foreach (var entry in list?.Resources ?? [])
        {
            links[entry.Id] = entry.Link;
        }
    }
}
