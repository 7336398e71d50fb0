namespace Systems.Resource;

/// <summary>What the manifest says of one bundle.</summary>
public sealed class BundleInfo
{
    public string? Id;

    /// <summary>In the manifest from the bundles' base address on; the whole address once the storage knows it.</summary>
    public string? Url;

    public int Version;

    /// <summary>Empty when nobody checks it. The cache names files that have one, even an empty one, by their whole address.</summary>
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
