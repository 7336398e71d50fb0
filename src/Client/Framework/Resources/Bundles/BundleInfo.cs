namespace Systems.Resource;

/// <summary>A bundle's entry in the manifest.</summary>
public sealed class BundleInfo
{
    public string? Id;

    /// <summary>Relative to the bundles' base URL in the manifest; absolute once the storage has registered it.</summary>
    public string? Url;

    public int Version;

    /// <summary>Empty when it is not checked. If it is not null, even if empty, the cache names the file by its full URL.</summary>
    public string? Md5 = "";

    public string[] Resources = [];

    /// <summary>The sprites of each atlas.</summary>
    public Dictionary<string, string[]>? Atlases = [];

    public long Size;

    public bool AtlasesSpecify => Atlases != null;

    public override string ToString() =>
        $"Id = {Id}, Url = {Url}, Version = {Version}, Md5 = {Md5}, Size = {Size}, Resources = {string.Join(", ", Resources)}";
}

/// <summary>A file that can be fetched.</summary>
public readonly record struct ResourceInfoData(string? Id, string? Url, long TotalBytes, string? Md5)
{
    public ResourceInfoData(BundleInfo bundle) : this(bundle.Id, bundle.Url, bundle.Size, bundle.Md5)
    {
    }
}
