namespace Systems.Resource.Core;

public interface IBundleSettings
{
    bool IsLowBundles { get; }

    /// <summary>Whether the version of a bundle is a part of its file's name on the server.</summary>
    bool UseVersions { get; }
}

/// <summary>The bundles of the current content.</summary>
public interface IBundleStorage
{
    void Init(BundleInfo[] manifestData, BundleInfo[] embededManifest, string basePath);

    IEnumerable<BundleInfo> GetAllBundleInfo();

    BundleInfo? GetBundleInfo(string id);

    /// <summary>Returns an empty entry for a name that is in no bundle.</summary>
    BundleInfo GetBundleInfoForResource(string resourceName);

    bool HasBundleInfoForName(string resName);

    bool IsCachedBundle(string id);

    bool IsCachedFile(ResourceInfoData data);

    /// <summary>Overrides the URLs of some bundles; they are used unchanged.</summary>
    void UpdateBundle(IReadOnlyDictionary<string, string> urls);
}

public interface IResourceInfoStorage
{
    ResourceInfoData GetResourceInfo(string id);

    ResourceInfoData GetResourceInfoForResource(string resourceName);
}
