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

    public void SetContext(InitCommonComponentsTask task) => (_downloader, _serializator) = (task.Downloader, task.Serializator);

    public void SetContext(LoadSettingsTask task) => _settings = task.Settings;

    protected override IEnumerator<Wait?> Steps()
    {
        var facade = _settings.LoadResource == LoadResourceType.Cdn
            ? ResourceSystemBuilder.Create(_settings, ResourceSettings.Read(GameLoop.Current.ContentFolder), _serializator)
                .AddAsset()
                .AddNetwork(_downloader)
                .AddStorage()
                .Build(out var list)
            : ResourceSystemBuilder.CreateEditorLocal(_settings, new DummyResourceSettings(), _serializator, out list);
        ElementsManager.AddDisposebleObject(list, 0);
        AddProviders(facade.Providers, facade.System);

        ResourceService = new ResourceService(facade, _settings);
        yield return WaitWithoutTimeout(ResourceService.Init());
        ElementsManager.AddDisposebleObject(ResourceService, 0).AddInjectObject<IResourceService>(ResourceService);
        ItemViewUtility.SetService(ResourceService);
    }

    // If several providers know a name, the first is used.
    private void AddProviders(IResourceProviders providers, IResourceSystem system)
    {
        providers.SetProvider<MaterialProvider, Material>(new(Storage("MaterialStorage"), isLazyCached: false));
        providers.SetProvider<SceneProvider, ISceneWrapper>(new(system));
        providers.SetProvider<AudioClipProvider, SoundClip>(new(system, Storage("AudioStorage"), isLazyCached: true));
        var templates = providers.SetProvider<GameObjectProvider, Template>(new(system, Storage("GameObjectStorage"), isLazyCached: true));
        providers.SetProvider<GameObjectProvider.CopyProvider, SceneObject>(templates.Copies);
        providers.SetProvider<SpriteAtlasProvider, Picture>(
            new(system, [Storage("SpriteStorage"), Storage("SpriteUnitStorage"), Storage("SpriteMobStorage")], isLazyCashed: true));
        providers.SetProvider<SpriteProvider, Picture>(new(system, isLazyCached: true));
        providers.SetProvider<FontProvider, Font>(new(Storage("FontStorage"), isLazyCached: false));
        AudioProvider = new AudioElementProvider(Storage("SoundStorage"));
        ElementsManager.AddInjectObject(AudioProvider);
        providers.SetProvider<AudioElementProvider, AudioElement>(AudioProvider);
    }

    private static ResourcesStorage Storage(string name) => GameLoop.Current.Assets.Get<ResourcesStorage>(name);
}
