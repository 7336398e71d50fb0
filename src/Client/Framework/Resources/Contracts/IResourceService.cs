using Base;

namespace Client.Framework.Resources;

/// <summary>Where the game gets its pictures, sounds, templates and scenes from, by name.</summary>
public interface IResourceService
{
    /// <summary>Calls back with nothing when there is no such thing.</summary>
    void LoadResource<T>(string name, Action<T?> callback, int? customPriority = null)
        where T : class;

    /// <param name="isNeed">Reports what is missing.</param>
    T? GetSync<T>(string? name, bool isNeed = true)
        where T : class;

    void UnloadResource<T>(string id, T resource)
        where T : class;

    /// <summary>Decides what is kept at hand.</summary>
    ResourceLogic Downloader { get; }

    /// <summary>Some bundles must still be fetched.</summary>
    IObservableValue<bool> NeedViewDownload { get; }

    /// <summary>Whether some were missing when the game started.</summary>
    bool IsSendSession { get; }

    /// <summary>Bytes that have come in this pass.</summary>
    IObservableValue<long> CompleteSize { get; }

    /// <summary>Bytes of all bundles.</summary>
    long DownloadSize { get; }

    /// <summary>Fetches what is missing. The callback comes at the end, whether all has arrived or not.</summary>
    /// <param name="needed">The player waits for it.</param>
    void DownloadAll(bool needed, Action? callback = null);
}
