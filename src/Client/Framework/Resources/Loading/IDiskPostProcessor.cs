using Engine.Assets;

namespace Systems.Resource;

/// <summary>Inspects a file after download and once it is in the cache. An exception fails the load.</summary>
public interface IDiskPostProcessor
{
    void PostProcessDownload(string? id, string? md5, string tempPath);

    void PostProcessSave(string? id, string path);
}

/// <summary>Inspects downloaded bytes. An exception fails the load.</summary>
public interface IMemPostProcessor
{
    void PostProcessDownload(string? id, string? md5, byte[] bytes);
}

/// <summary>Inspects a bundle from which an asset is loaded. An exception fails the load.</summary>
public interface IBundlePostProcessor
{
    void ProcessLoadBundle(string? id, Bundle bundle);
}

/// <summary>Turns the content of a file into the requested type.</summary>
public interface IFilePostProcessor
{
    T ProcessLoadFile<T>(string? id, byte[] bytes)
        where T : class;
}
