using Base;
using Engine.Loop;

namespace Systems.Resource.Core.Client;

/// <summary>Serves things of one kind by name.</summary>
public interface ILoadedResourceProvider
{
    bool HasResource(string name);

    /// <summary>Whether it can be had at once.</summary>
    bool HasSyncLoad(string name);

    void UnloadResource(string id);
}

public interface ILoadedResourceProvider<T> : ILoadedResourceProvider, IDisposable
    where T : class
{
    /// <summary>Stands in for what cannot be had.</summary>
    T? DefaultResource { get; }

    T? LoadSync(string name);

    /// <summary>Holds nothing, or a preview, until the thing has come.</summary>
    IObservableValue<T?> LoadAsync(string name, int? customPriority = null);

    /// <summary>Calls back at once when the thing is at hand, and with nothing when it cannot be had.</summary>
    void LoadResource(string name, bool cached, Action<T?> callback, int? customPriority = null);
}

/// <summary>A provider that can also serve what is in bundles.</summary>
public interface IBundleStorageProvider
{
    /// <param name="cached">Loads all of it right away.</param>
    IEnumerator<Wait?> AddBundle(BundleInfo bundleInfo, bool cached);

    /// <summary>Learns other names from a list that lies in a bundle.</summary>
    /// <param name="needed">Fails without that list.</param>
    IEnumerator<Wait?> AddBundleStorage(string name, bool needed);
}

/// <summary>All providers. Of several for one kind, the first counts that knows the name.</summary>
public interface IResourceProviders : IDisposable
{
    ILoadedResourceProvider<T>? GetProvider<T>(string resourceName)
        where T : class;

    ILoadedResourceProvider? GetProvider(Type resourceType, string resourceName);

    TProvider SetProvider<TProvider, T>(TProvider provider)
        where TProvider : class, ILoadedResourceProvider<T>
        where T : class;

    void RemoveProvider<T>(Type providerType)
        where T : class;

    TProvider? GetProvider<TProvider, T>()
        where TProvider : class, ILoadedResourceProvider<T>
        where T : class;
}
