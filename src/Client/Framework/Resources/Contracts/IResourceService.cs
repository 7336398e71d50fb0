using Base;

namespace Client.Framework.Resources;

/// <summary>Where the game gets its pictures, sounds, templates and scenes from, by name.</summary>
public interface IResourceService
{
    /// <summary>Calls back with null when there is no such resource.</summary>
    void LoadResource<T>(string name, Action<T?> callback, int? customPriority = null)
        where T : class;

    /// <param name="isNeed">Whether to report a missing resource.</param>
    T? GetSync<T>(string? name, bool isNeed = true)
        where T : class;

    void UnloadResource<T>(string id, T resource)
        where T : class;

    /// <summary>Decides which resources are kept in memory.</summary>
    ResourceLogic Downloader { get; }

    /// <summary>Whether some bundles still have to be downloaded.</summary>
    IObservableValue<bool> NeedViewDownload { get; }

    /// <summary>Whether some were missing when the game started.</summary>
    bool IsSendSession { get; }

    /// <summary>Bytes downloaded in this pass.</summary>
    IObservableValue<long> CompleteSize { get; }

    /// <summary>Bytes of all bundles.</summary>
    long DownloadSize { get; }

    /// <summary>Downloads the missing bundles and then calls back, whether or not all succeeded.</summary>
    /// <param name="needed">The player waits for it.</param>
    void DownloadAll(bool needed, Action? callback = null);
}
