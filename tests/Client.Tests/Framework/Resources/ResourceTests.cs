/*
 * Checks the resource layer piece by piece: error codes, bundle addresses, name lookup, providers,
 * packaged bundles and art names. Most tests build the real class on the loop and folder of a
 * TestRun, which Dispose ends. The provider test replaces the resource system with TestSystem,
 * which hands out finished sounds and counts unloads, so its assertions can tell packaged assets
 * from those requested out of a bundle.
 */
using Client.Framework.Resources;
using Client.Startup;
using Client.Tests.Framework.App;
using Engine.Assets;
using Engine.Sound;
using Systems.Resource;
using Systems.Resource.Core;
using Systems.Resource.Core.Client;
using Systems.Resource.Core.Remote;

namespace Client.Tests.Framework.Resources;

public sealed class ResourceTests : IDisposable
{
    private readonly TestRun _run = new();

    public void Dispose() => _run.End();

    /// <summary>
    /// The expected values fit code = 150000 + area * 1000 + internal code: 155700 gives area 5 and
    /// internal code 700. The library code equals the internal code for 704, while 700 and 709 are
    /// both reported as 999.
    /// </summary>
    [Theory]
    [InlineData(150704, 0, 704, 704)]
    [InlineData(155700, 5, 700, 999)]
    [InlineData(158709, 8, 709, 999)]
    public void AnErrorCodeEncodesStageAndFault(long code, int area, int internalCode, int libraryCode)
    {
        ErrorCreator.GetErrorData(code, out var readArea, out var readInternal, out var readLibrary);
        Assert.Equal((area, internalCode, libraryCode), (readArea, readInternal, readLibrary));
    }

    /// <summary>
    /// 440000 does not belong to the 150000 scheme above, so decoding throws instead of filling the
    /// out values.
    /// </summary>
    [Fact]
    public void AForeignErrorCodeIsRejected() =>
        Assert.Equal("No Resource lib code", Assert.ThrowsAny<Exception>(() => ErrorCreator.GetErrorData(440000, out _, out _, out _)).Message);

    [Fact]
    public void ABundleIsCachedUnderItsVersionedAddress()
    {
        var settings = new InitSettings(_run.Loop, new CommonSettings { Data = { [RiziVuder.Data.ServerClientType.Prod] = "http://game.test/{0}/" } }, new ProdBuildSettings("ru", null!), "1.4.2");
        var cache = new RemoteCacheProvider(_run.Loop, new RiziVuderSerializator(), _run.Folder);
        var storage = new ResourceStorage(_run.Loop, cache, new ResourceSettings());
        // Init joins the base path and the bundle's Url and puts the version before the extension,
        // so "/stages.orvan3d" with version 12 ends as "stages.12.orvan3d".
        storage.Init([new BundleInfo { Id = "stages", Url = "/stages.orvan3d", Version = 12 }], [], settings.BasePath);

        var url = storage.GetBundleInfo("stages")!.Url!;
        Assert.Equal("http://game.test/upload//bundles/files/stages.12.orvan3d", url);
        // The hashed file name is made from the whole address, double slash included. Any change
        // to the address format or the hash would give files that are already cached another name,
        // and they would not be found again.
        Assert.Equal("447de6c0ff4bc4af11e02a4e4bd77b13", Path.GetFileName(cache.GetFileName(url, hashed: true)));
    }

    [Fact]
    public void ANameResolvesToTheLastBundleThatContainsIt()
    {
        var storage = new ResourceStorage(_run.Loop, new EditorCacheProvider(), new ResourceSettings());
        // Before Init a lookup by name just answers false, but asking for a bundle by id throws.
        Assert.False(storage.HasBundleInfoForName("door"));
        Assert.Equal("no init bundle storage", Assert.ThrowsAny<Exception>(() => storage.GetBundleInfo("one")).Message);

        // Three entries contain "door". The second list is applied after the first, so its "two"
        // replaces the earlier bundle with the same id, and the name leads to "files" +
        // "/own.orvan3d" with version 3 inserted.
        storage.Init(
            [
                new BundleInfo { Id = "one", Url = "/one.orvan3d", Resources = ["door", "LightingData", "Lightmap-0"] },
                new BundleInfo { Id = "two", Url = "/two.orvan3d", Version = 3, Resources = ["door"] },
            ],
            [new BundleInfo { Id = "two", Url = "/own.orvan3d", Version = 3, Resources = ["door"] }],
            "files");

        Assert.Equal("files/own.3.orvan3d", storage.GetBundleInfoForResource("door").Url);
        // Bundle "one" lists both names, yet neither can be looked up: lighting data is left out
        // of the name index.
        Assert.False(storage.HasBundleInfoForName("LightingData") || storage.HasBundleInfoForName("Lightmap-0"));
        // An unknown name returns an info without an Id, not null, so callers have to test the Id.
        Assert.Null(storage.GetBundleInfoForResource("window").Id);
    }

    [Fact]
    public void AProviderServesPackagedAssetsImmediatelyAndCachesOthersWhileNeeded()
    {
        _run.Loop.Assets = new AssetStore(_run.Loop.ContentFolder, _ => { });
        var system = new TestSystem();
        // "tap" is only a link to the packaged sound "click"; no bundle contains it.
        var provider = new AudioClipProvider(_run.Loop, system, new ResourcesStorage { Resources = [new() { Id = "tap", Link = "click" }] }, isLazyCached: true);
        _run.Loop.Start(provider.AddBundle(new BundleInfo { Id = "veviv", Resources = ["arrow", "heal"] }, cached: true));

        Assert.Equal("click", provider.LoadSync("tap")!.Name);
        // Adding the bundle as cached requested both of its sounds, once each and in order. "tap"
        // is absent because the packaged asset was served without the resource system.
        Assert.Equal(["arrow", "heal"], system.Asked);
        Assert.Equal("heal", provider.LoadAsync("heal").Value!.Name);
        Assert.False(provider.HasResource("nothing"));

        // Both sounds came from the same bundle, so releasing "arrow" makes it unavailable but
        // must not unload the bundle while "heal" is still held.
        provider.UnloadResource("arrow");
        Assert.False(provider.HasSyncLoad("arrow"));
        Assert.Equal(0, system.Unloaded);
        // With "arrow" gone and "heal" released twice, the bundle has been unloaded once in total.
        provider.UnloadResource("heal");
        provider.UnloadResource("heal");
        Assert.Equal(1, system.Unloaded);
    }

    [Fact]
    public void PackagedBundlesNeedNoDownload()
    {
        var packaged = Path.Combine(_run.Folder, "packaged");
        Directory.CreateDirectory(packaged);
        // The file name carries the version, although the manifest's Url does not. The "lost"
        // entry has neither a file nor a version, so it is looked for as version 0.
        File.WriteAllText(Path.Combine(packaged, "stages.12.orvan3d"), "new");
        File.WriteAllText(Path.Combine(packaged, "embedBundlesManifest.json"), """[{"Id":"stages","Url":"stages.orvan3d","Version":12},{"Id":"lost","Url":"lost.orvan3d"}]""");
        var serializator = new RiziVuderSerializator();
        var cache = new RemoteCacheProvider(_run.Loop, serializator, Path.Combine(_run.Folder, "Cache"));

        var isDone = false;
        new EmbedBundlesHelper(_run.Loop, cache, serializator).ProcessEmbedBundles(packaged, isLow: false, () => isDone = true);
        _run.Advance(5);

        // The callback still comes although one bundle is missing; that bundle only leaves a log
        // entry.
        Assert.True(isDone);
        Assert.True(cache.TryGetCachedFile("stages", "stages.12.orvan3d", false, out var path));
        Assert.Equal("new", File.ReadAllText(path!));
        Assert.Contains(_run.Log, entry => entry.Text.EndsWith("Embed bundle lost.0.orvan3d not found"));
    }

    /// <summary>
    /// The type decides whether text goes before or after the id, and a null id gives an empty name
    /// instead of an exception.
    /// </summary>
    [Theory]
    [InlineData("blade", ResourceType.FamiliarSiluet, "blade_familiar_silhouette")]
    [InlineData("blade", ResourceType.SpecialIcon, "special_icon_blade")]
    [InlineData(null, ResourceType.Default, "")]
    public void ArtNamesAreBuiltFromIdAndType(string? id, ResourceType type, string name) => Assert.Equal(name, ResourceUtility.BuildId(id, type));

    /// <summary>Has every sound already loaded.</summary>
    private sealed class TestSystem : IResourceSystem, IBundleData
    {
        public List<string> Asked { get; } = [];

        public int Unloaded { get; private set; }

        public string BundleId => "veviv";

        public ResourceAssetData<T> LoadAssetAsyncDisk<T>(string resourceName, int priority, IBundlePostProcessor? postProcessor = null)
            where T : class
        {
            Asked.Add(resourceName);
            // The record has succeeded before it is returned, so the provider gets its sound
            // without a step of the loop. Setting Bundle to this object routes the release of the
            // sound to the Unload counter below. The cast works only when T is a type that a
            // SoundClip can be converted to.
            var record = new ResourceAssetData<T> { Resource = (T)(object)SoundClip.Silence(resourceName), Bundle = this };
            record.Succeed();
            return record;
        }

        public void Unload() => Unloaded++;

        /// <summary>
        /// This and the members below throw, so a provider that takes another loading path fails
        /// the test at once.
        /// </summary>
        public bool TryGetResource<T>(string name, out T? resource)
            where T : class => throw new NotSupportedException();

        public ResourceDiskData DownloadFileToDisk(ResourceInfoData data, int priority, IDiskPostProcessor? postProcessor = null) => throw new NotSupportedException();

        public ResourceDiskData DownloadBundleToDisk(string bundleId, int priority, IDiskPostProcessor? postProcessor = null) => throw new NotSupportedException();

        public ResourceDiskData OpenBundle(string bundleId, int priority) => throw new NotSupportedException();

        public ResourceFileData<T> LoadFileAsyncMem<T>(ResourceInfoData data, int priority, IFilePostProcessor? postProcessor = null)
            where T : class => throw new NotSupportedException();

        public ResourceFileData<T> LoadFileAsyncDisk<T>(ResourceInfoData data, int priority, IFilePostProcessor? postProcessor = null)
            where T : class => throw new NotSupportedException();

        public ResourceAssetData<T> LoadAssetAsyncMem<T>(string resourceName, int priority, IBundlePostProcessor? postProcessor = null)
            where T : class => throw new NotSupportedException();

        public T? LoadAssetSyncDisk<T>(string resourceName)
            where T : class => throw new NotSupportedException();

        public ResourceSceneData LoadSceneAsyncDisk(string resourceId, bool isAdditive, int priority, IBundlePostProcessor? postProcessor = null) => throw new NotSupportedException();
    }
}
