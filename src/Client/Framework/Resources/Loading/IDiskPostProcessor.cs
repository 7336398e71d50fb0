using Engine.Assets;

namespace Systems.Resource;

/// <summary>Looks at a file when it has come and when it lies in the cache. What it throws fails the load.</summary>
public interface IDiskPostProcessor
{
    void PostProcessDownload(string? id, string? md5, string tempPath);

    void PostProcessSave(string? id, string path);
}

/// <summary>Looks at bytes that have come. What it throws fails the load.</summary>
public interface IMemPostProcessor
{
    void PostProcessDownload(string? id, string? md5, byte[] bytes);
}

/// <summary>Looks at a bundle out of which something is taken. What it throws fails the load.</summary>
public interface IBundlePostProcessor
{
    void ProcessLoadBundle(string? id, Bundle bundle);
}

/// <summary>Turns the content of a file into what was asked for.</summary>
public interface IFilePostProcessor
{
    T ProcessLoadFile<T>(string? id, byte[] bytes)
        where T : class;
}
