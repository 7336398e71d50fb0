using Base;
using Engine.Loop;

namespace Systems.Resource.Core.Client;

/// <summary>Provides resources of one type by name.</summary>
public interface ILoadedResourceProvider
{
    bool HasResource(string name);

    /// <summary>Whether the resource can be loaded synchronously.</summary>
    bool HasSyncLoad(string name);

    void UnloadResource(string id);
}

public interface ILoadedResourceProvider<T> : ILoadedResourceProvider, IDisposable
    where T : class
{
    /// <summary>The placeholder for a resource that cannot be loaded.</summary>
    T? DefaultResource { get; }

    T? LoadSync(string name);

    /// <summary>The returned value holds null, or a preview, until the resource has loaded.</summary>
    IObservableValue<T?> LoadAsync(string name, int? customPriority = null);

    /// <summary>Calls back immediately if the resource is already loaded, and with null if it cannot be loaded.</summary>
    void LoadResource(string name, bool cached, Action<T?> callback, int? customPriority = null);
}

/// <summary>A provider that can also load from bundles.</summary>
public interface IBundleStorageProvider
{
    /// <param name="cached">Loads all of it right away.</param>
    IEnumerator<Wait?> AddBundle(BundleInfo bundleInfo, bool cached);

    /// <summary>Loads additional names from a list in a bundle.</summary>
    /// <param name="needed">Fails without that list.</param>
    IEnumerator<Wait?> AddBundleStorage(string name, bool needed);
}

/// <summary>All providers. Among several for one type, the first that knows the name is used.</summary>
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
