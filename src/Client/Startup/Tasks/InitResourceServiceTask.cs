/*
 * Builds the resource system for the configured source, registers a provider for each kind of
 * asset and waits until the resource service is initialised. Steps sets the providers before it
 * creates the service, and binds the service only after the wait. AudioProvider is also exposed,
 * because InitOtherServicesTask builds an audio service from it.
 */
using Client.Framework.Resources;
using Client.Models;
using Client.Startup;
using Core.Audio;
using Engine.Assets;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using Engine.Templates;
using Engine.Text;
using Systems.Contracts;
using Systems.Initialize;
using Systems.Resource.Core;
using Systems.Resource.Core.Client;

namespace InitializeTask;

/// <summary>Creates the service that loads art, sounds and scenes by name, wherever they are stored.</summary>
public sealed class InitResourceServiceTask : RoutineTask, IDependedCondtionContext<InitCommonComponentsTask>, IDependedCondtionContext<LoadSettingsTask>
{
    private INetworkDownloader _downloader = null!;
    private ISerializator _serializator = null!;
    private InitSettings _settings = null!;

    public ResourceService ResourceService { get; private set; } = null!;

    public AudioElementProvider AudioProvider { get; private set; } = null!;

    public void SetContext(InitCommonComponentsTask task)
    {
        _downloader = task.Downloader;
        _serializator = task.Serializator;
    }

    public void SetContext(LoadSettingsTask task) => _settings = task.Settings;

    protected override IEnumerator<Wait?> Steps()
    {
        // Only the Cdn setting adds the asset, network and storage sources. Any other value uses
        // the local system with dummy settings and never touches the downloader. Both branches
        // fill the list that is disposed below.
        var facade = _settings.LoadResource == LoadResourceType.Cdn
            ? ResourceSystemBuilder.Create(Loop, _settings, ResourceSettings.Read(Loop.ContentFolder), _serializator)
                .AddAsset()
                .AddNetwork(_downloader)
                .AddStorage()
                .Build(out var list)
            : ResourceSystemBuilder.CreateEditorLocal(Loop, _settings, new DummyResourceSettings(), _serializator, out list);
        ElementsManager.AddDisposebleObject(list, 0);
        AddProviders(facade.Providers, facade.System);

        ResourceService = new ResourceService(Loop, facade, _settings);
        // The time limit is given to Init itself, so the wait around it has none of its own.
        yield return WaitWithoutTimeout(ResourceService.Init(ServerPatienceSeconds));
        ElementsManager.AddDisposebleObject(ResourceService, 0).AddInjectObject<IResourceService>(ResourceService);
        // This gives static code access to the service, so it is set only once the service is
        // ready.
        ItemViewUtility.SetService(ResourceService);
    }

    // If several providers know a name, the first is used.
    private void AddProviders(IResourceProviders providers, IResourceSystem system)
    {
        // Materials and fonts get no resource system, only a storage asset, and are the two kinds
        // not cached lazily.
        providers.SetProvider<MaterialProvider, Material>(new(Loop, Storage("MaterialStorage"), isLazyCached: false));
        providers.SetProvider<SceneProvider, ISceneWrapper>(new(Loop, system));
        providers.SetProvider<AudioClipProvider, SoundClip>(new(Loop, system, Storage("AudioStorage"), isLazyCached: true));
        var templates = providers.SetProvider<GameObjectProvider, Template>(new(Loop, system, Storage("GameObjectStorage"), isLazyCached: true));
        // The copy provider belongs to the template provider made in the line above, so that one
        // must be created first.
        providers.SetProvider<GameObjectProvider.CopyProvider, SceneObject>(templates.Copies);
        // Pictures have two providers, and their order decides. A name found in one of these three
        // storages is served from here, and SpriteProvider is used only for names unknown to them.
        providers.SetProvider<SpriteAtlasProvider, Picture>(
            new(Loop, system, [Storage("SpriteStorage"), Storage("SpriteUnitStorage"), Storage("SpriteMobStorage")], isLazyCashed: true));
        providers.SetProvider<SpriteProvider, Picture>(new(Loop, system, isLazyCached: true));
        providers.SetProvider<FontProvider, Font>(new(Loop, Storage("FontStorage"), isLazyCached: false));
        AudioProvider = new AudioElementProvider(Loop.Assets, Storage("SoundStorage"));
        ElementsManager.AddInjectObject(AudioProvider);
        providers.SetProvider<AudioElementProvider, AudioElement>(AudioProvider);
    }

    private ResourcesStorage Storage(string name) => Loop.Assets.Get<ResourcesStorage>(name);
}
