/*
 * Wires the parts of the resource system together and returns them behind a ResourceFacade. For
 * bundles, Create is followed by AddAsset, AddNetwork and AddStorage in any order, then by Build,
 * which refuses to run until all three were called. The resource loader, the storage and the
 * finished system share one RemoteCacheProvider, made in the constructor. CreateEditorLocal and
 * CreateEditorNetwork skip these steps: they differ only in the file loader they pass to
 * CreateEditor.
 */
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
    private readonly GameLoop _loop;
    /// <summary>
    /// Only handed on to the facade; the loaders and the storage get _settings, whose type differs
    /// from this one by a single letter.
    /// </summary>
    private readonly IResourcesSettings _resources;
    private readonly IResourceSettings _settings;
    private readonly ISerializator _serializator;
    private readonly RemoteCacheProvider _cache;
    private ResourceStorage? _storage;
    private RemoteNetworkLoader? _network;
    private RemoteResourceLoader? _asset;

    private ResourceSystemBuilder(GameLoop loop, IResourcesSettings resources, IResourceSettings settings, ISerializator serializator)
    {
        _loop = loop;
        _resources = resources;
        _settings = settings;
        _serializator = serializator;
        // The parts are joined with a slash: a Folder of "data" and a CachePath of "bundles" give
        // "data/bundles".
        _cache = new RemoteCacheProvider(loop, serializator, loop.Preferences.Folder + "/" + settings.CachePath);
    }

    public static ResourceSystemBuilder Create(GameLoop loop, IResourcesSettings resources, IResourceSettings settings, ISerializator serializator) =>
        new(loop, resources, settings, serializator);

    /// <summary>A system without bundles, for development mode.</summary>
    public static ResourceFacade CreateEditorLocal(
        GameLoop loop, IResourcesSettings resources, IDummyResourceSettings settings, ISerializator serializator, out DisposableList list) =>
        CreateEditor(loop, resources, settings, new LocalFileLoader(), serializator, out list);

    public static ResourceFacade CreateEditorNetwork(
        GameLoop loop, IResourcesSettings resources, INetworkDownloader network, IDummyResourceSettings settings,
        ISerializator serializator, out DisposableList list) =>
        CreateEditor(loop, resources, settings, new NetworkFileLoader(loop.Preferences.Folder, network), serializator, out list);

    public static IResourceProviders CreateProviders() => new ResourceProviders();

    public ResourceSystemBuilder AddAsset()
    {
        _asset = new RemoteResourceLoader(_loop, _settings, _cache);
        return this;
    }

    public ResourceSystemBuilder AddNetwork(INetworkDownloader network)
    {
        _network = new RemoteNetworkLoader(_loop, _settings, network);
        return this;
    }

    public ResourceSystemBuilder AddStorage()
    {
        _storage = new ResourceStorage(_loop, _cache, _settings);
        return this;
    }

    /// <param name="list">Everything that must be disposed with the system.</param>
    public ResourceFacade Build(out DisposableList list)
    {
        // Each field is null until its Add method runs, so a forgotten step fails here and not
        // later inside ResourceSystem.
        if (_storage == null || _asset == null || _network == null)
        {
            throw new InvalidOperationException("Call AddAsset, AddNetwork and AddStorage before Build");
        }

        // Ownership passes to the caller, who gets the cache too, because the constructor made it.
        list = [_asset, _storage, _network, _cache];
        var system = new ResourceSystem(_loop, _cache, _asset, _network, _storage, new DefaultPostProcessor(_serializator));
        return new ResourceFacade(_loop, system, _storage, _resources);
    }

    /// <summary>
    /// The list comes back empty, so callers can handle it in the same way as the one from Build.
    /// </summary>
    private static ResourceFacade CreateEditor(
        GameLoop loop, IResourcesSettings resources, IDummyResourceSettings settings, IFileLoader files,
        ISerializator serializator, out DisposableList list)
    {
        list = [];
        var cache = new EditorCacheProvider();
        var loader = new EditorResourceProvider(loop, settings, files);
        var storage = new ResourceStorage(loop, cache, settings);
        // One loader fills both the asset and the network role, which Build gives to two objects.
        var system = new ResourceSystem(loop, cache, loader, loader, storage, new DefaultPostProcessor(serializator));
        return new ResourceFacade(loop, system, storage, resources);
    }
}
