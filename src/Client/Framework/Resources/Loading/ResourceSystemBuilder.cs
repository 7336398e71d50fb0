using Client.Framework.Resources;
using Engine.Loop;
using Systems.Common;
using Systems.Contracts;
using Systems.Resource.Core.Client;
using Systems.Resource.Core.Remote;

namespace Systems.Resource.Core;

public interface IResourceSettings : IResourceLoaderSettings, IBundleSettings, INetworkLoaderSettings
{
    /// <summary>The cache's folder among the player's data.</summary>
    string CachePath { get; }
}

/// <summary>Builds the bundle system.</summary>
public sealed class ResourceSystemBuilder
{
    private readonly IResourcesSettings _resources;
    private readonly IResourceSettings _settings;
    private readonly ISerializator _serializator;
    private readonly RemoteCacheProvider _cache;
    private ResourceStorage? _storage;
    private RemoteNetworkLoader? _network;
    private RemoteResourceLoader? _asset;

    private ResourceSystemBuilder(IResourcesSettings resources, IResourceSettings settings, ISerializator serializator)
    {
        (_resources, _settings, _serializator) = (resources, settings, serializator);
        _cache = new RemoteCacheProvider(serializator, GameLoop.Current.Preferences.Folder + "/" + settings.CachePath);
    }

    public static ResourceSystemBuilder Create(IResourcesSettings resources, IResourceSettings settings, ISerializator serializator) =>
        new(resources, settings, serializator);

    /// <summary>A system without bundles, for development mode.</summary>
    public static ResourceFacade CreateEditorLocal(IResourcesSettings resources, IDummyResourceSettings settings, ISerializator serializator, out DisposableList list) =>
        CreateEditor(resources, settings, new LocalFileLoader(), serializator, out list);

    public static ResourceFacade CreateEditorNetwork(
        IResourcesSettings resources, INetworkDownloader network, IDummyResourceSettings settings, ISerializator serializator, out DisposableList list) =>
        CreateEditor(resources, settings, new NetworkFileLoader(network), serializator, out list);

    public static IResourceProviders CreateProviders() => new ResourceProviders();

    public ResourceSystemBuilder AddAsset()
    {
        _asset = new RemoteResourceLoader(_settings, _cache);
        return this;
    }

    public ResourceSystemBuilder AddNetwork(INetworkDownloader network)
    {
        _network = new RemoteNetworkLoader(_settings, network);
        return this;
    }

    public ResourceSystemBuilder AddStorage()
    {
        _storage = new ResourceStorage(_cache, _settings);
        return this;
    }

    /// <param name="list">Everything that must be disposed with the system.</param>
    public ResourceFacade Build(out DisposableList list)
    {
        if (_storage == null || _asset == null || _network == null)
        {
            throw new InvalidOperationException("");
        }

        list = [_asset, _storage, _network, _cache];
        var system = new ResourceSystem(_cache, _asset, _network, _storage, new DefaultPostProcessor(_serializator));
        return new ResourceFacade(system, _storage, _resources);
    }

    private static ResourceFacade CreateEditor(IResourcesSettings resources, IDummyResourceSettings settings, IFileLoader files, ISerializator serializator, out DisposableList list)
    {
        list = [];
        var cache = new EditorCacheProvider();
        var loader = new EditorResourceProvider(settings, files);
        var storage = new ResourceStorage(cache, settings);
        return new ResourceFacade(new ResourceSystem(cache, loader, loader, storage, new DefaultPostProcessor(serializator)), storage, resources);
    }
}
