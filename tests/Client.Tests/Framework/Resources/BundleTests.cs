/*
 * Plays the download, caching and loading of bundles against a local server whose content folder
 * the tests can change. The game reaches the server through a `FaultyLine`, which records the
 * requested paths in `Asked` and spoils the answers chosen by `Spoils`. A typical test calls
 * `Open`, `Download` and `Load`, then `Stop` and `Open` again to act out a restart with the cache
 * kept in the player's folder. `Stop` has to come before the next `Open`, because `_system` holds
 * only the latest system.
 */
using System.Text.RegularExpressions;
using Client.Framework.Resources;
using Client.Startup;
using Client.Tests.Framework.App;
using Engine.Assets;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using Engine.Templates;
using Server;
using Systems.Common;
using Systems.Resource.Core;
using Systems.Resource.Core.Client;

namespace Client.Tests.Framework.Resources;

/// <summary>Tests bundles end to end: from the real server, through a connection that can inject faults, to the game.</summary>
public sealed class BundleTests : IDisposable
{
    private readonly TestRun _run = new();
    private readonly TestContent _content = new();
    private readonly string _serverFolder = Directory.CreateTempSubdirectory("server").FullName;
    private LocalServer _server;
    private FaultyLine _line;
    private DisposableList? _system;

    public BundleTests()
    {
        _content.AddSounds("first", 1, 300_000, "bell", "door");
        // Made much larger than the others, so that tests can catch this bundle in mid-download or
        // recognise its file by length.
        _content.AddSounds("second", 1, 3_000_000, "rain");
        _content.AddSounds("third", 1, 300_000, "wind");
        _content.Publish("7");
        // The server needs the published content, and the line needs the server's port, which
        // fixes this order.
        _server = StartServer();
        _line = new FaultyLine(_server.Address.Port);
    }

    private string CacheFolder => Path.Combine(_run.Folder, "Bundles");

    public void Dispose()
    {
        // The users go before what they use: the game's system, the line, the server, and only
        // then the folders. A test may already have closed the line, so it has to bear a second
        // `Dispose`.
        _system?.Dispose();
        _line.Dispose();
        StopServer();
        _run.End();
        _content.Dispose();
        Directory.Delete(_serverFolder, recursive: true);
    }

    [Fact]
    public void CachedBundlesAreUsedWithoutTheServer()
    {
        var first = Open();
        Assert.True(first.Service.NeedViewDownload.Value);
        Download(first);
        Assert.Equal(first.Service.DownloadSize, first.Service.CompleteSize.Value);
        Stop();
        var comingFiles = Path.Combine(_run.Folder, "Cache", "Temp");
        Assert.Empty(Directory.GetFiles(comingFiles));
        // Acts out a download that was cut short by the end of the process; the next `Open` must
        // clear it away.
        File.WriteAllText(Path.Combine(comingFiles, "rest"), "of a killed game");

        var later = Open();
        // The folder itself may be gone, and `GetFiles` would throw on a missing one.
        Assert.False(Directory.Exists(comingFiles) && Directory.GetFiles(comingFiles).Length > 0);
        Assert.False(later.Service.NeedViewDownload.Value);
        Assert.Equal("bell", Load(later, "bell")?.Name);
        // Loading `bell` opens its own bundle only; `rain` becomes known to the assets once
        // `CacheBundles` has run.
        Assert.False(_run.Loop.Assets.Has<SoundClip>("rain"));
        _run.PlayUntil(later.Service.CacheBundles(needed: false, null));
        Assert.True(_run.Loop.Assets.Has<SoundClip>("rain"));
        // One request over both sessions proves that the second was served from the cache.
        Assert.Single(_line.Asked, path => path.Contains("first"));
    }

    [Theory]
    [InlineData("Cut")]
    [InlineData("Altered")]
    [InlineData("Silent")]
    public void ACorruptBundleIsDownloadedAgain(string fault)
    {
        // The fault strikes once, so the second attempt gets through: two requests for `second`
        // and one warning.
        var game = Open();
        (_line.Spoils, _line.Times) = ((Enum.Parse<FaultyLine.Fault>(fault), "second"), 1);
        Download(game);

        Assert.Equal("rain", Load(game, "rain")?.Name);
        Assert.Equal(2, _line.Asked.Count(path => path.Contains("second")));
        Assert.Contains(_run.Log, entry => entry.Level == LogLevel.Warning && entry.Text.StartsWith("Request Error!!! Count tryes = 1"));
    }

    [Fact]
    public void ABundleThatNeverArrivesWholeIsNeverServed()
    {
        var game = Open();
        // `Times` is left alone here, so the repeated attempts are altered too and the download
        // ends without this bundle.
        _line.Spoils = (FaultyLine.Fault.Altered, "second");
        Download(game);

        Assert.Null(Load(game, "rain"));
        Assert.True(game.Service.NeedViewDownload.Value);
        // Only `second` was made with a size above a million, so a longer file in the cache would
        // be the altered bundle.
        Assert.DoesNotContain(Directory.GetFiles(CacheFolder), path => new FileInfo(path).Length > 1_000_000);
        Assert.Contains(_run.Log, entry => entry.Text.Contains("has changed: its MD5 is"));

        // The player tries again, and only the rest is fetched.
        _line.Spoils = default;
        Download(game);
        Assert.Equal("rain", Load(game, "rain")?.Name);
        Assert.Single(_line.Asked, path => path.Contains("first"));
    }

    [Fact]
    public void ASlowServerIsWaitedFor()
    {
        var game = Open();
        _line.Spoils = (FaultyLine.Fault.Slow, "");
        Download(game);
        Assert.Equal("wind", Load(game, "wind")?.Name);
    }

    [Fact]
    public void AServerThatDiesInMidDownloadLosesNothing()
    {
        var game = Open();
        _line.Spoils = (FaultyLine.Fault.Slow, "second");
        var isOver = false;
        game.Service.DownloadAll(needed: true, () => isOver = true);
        // Far enough for `first` to be complete, as the assertions below need, while the slowed
        // `second` is still on its way.
        _run.PlayUntil(() => game.Service.CompleteSize.Value > 700_000);
        StopServer();
        _run.PlayUntil(() => isOver);
        Assert.True(game.Service.NeedViewDownload.Value);
        Assert.Contains(_run.Errors, error => error.Message == "Failed to download content");
        Assert.Equal("bell", Load(game, "bell")?.Name);

        // The line knows only the port of the first server and is not told of a new one, so the
        // download below works only if the restarted server listens there again.
        _server = StartServer();
        _line.Spoils = default;
        Download(game);
        Assert.Equal("rain", Load(game, "rain")?.Name);
        Assert.Single(_line.Asked, path => path.Contains("first"));
    }

    [Fact]
    public void WithoutAnyServerTheGameStartsWithWhatItHas()
    {
        // Kept because a closed line is replaced below, while `Open` would by default take the
        // address of the current one.
        var address = _line.Address;
        _line.Dispose();
        var alone = Open(address);
        Assert.True(alone.Service.NeedViewDownload.Value);
        Download(alone);
        Assert.Null(Load(alone, "bell"));
        Stop();

        _line = new FaultyLine(_server.Address.Port);
        address = _line.Address;
        var online = Open();
        Download(online);
        Stop();
        // Newer content that was announced but not downloaded does not invalidate the cached content.
        _content.Publish("8");
        // This session learns of version 8 but stops before downloading it, so the cache still
        // holds the bundles of version 7.
        Open();
        Stop();
        _line.Dispose();

        Assert.Equal("bell", Load(Open(address), "bell")?.Name);
    }

    [Fact]
    public void NewerContentReplacesTheOld()
    {
        Download(Open());
        Stop();
        _content.AddSounds("first", 2, 10, "bell", "gong");
        _content.Publish("8");

        var game = Open();
        Assert.True(game.Service.NeedViewDownload.Value);
        Download(game);
        Assert.Equal("gong", Load(game, "gong")?.Name);
        // `second` was not changed, so the one request from the first session must remain the only
        // one.
        Assert.Single(_line.Asked, path => path.Contains("second"));
    }

    [Theory]
    [InlineData("CacheMap.json", "{\"first")]
    [InlineData("content_7.json", "{\"first")]
    [InlineData("content_7.json", "[{\"Ie\":\"first\"}]")]
    [InlineData("content_7.json", """[{"Id":"first","Url":"/first.orvan3d","Resources":[null]}]""")]
    [InlineData("content_7.json", """[{"Id":"first","Url":"/first.orvan3d","Atlases":{"one":null}}]""")]
    public void ADamagedFileOfTheCacheIsFetchedAgain(string file, string rest)
    {
        // Fills the cache first, so that just the one file overwritten below is bad. The cases
        // cover JSON that breaks off, an entry without its id, and nulls inside a list and a map.
        Download(Open());
        Stop();
        File.WriteAllText(Path.Combine(CacheFolder, file), rest);

        // Nothing comes through: the game still starts.
        _line.Spoils = (FaultyLine.Fault.Cut, "");
        Assert.True(Open().Service.NeedViewDownload.Value);
        Stop();

        _line.Spoils = default;
        var game = Open();
        Download(game);
        Assert.Equal("bell", Load(game, "bell")?.Name);
    }

    [Fact]
    public void ContentThatTheServerReplacesWhileTheGameRunsIsFetchedInItsNewVersion()
    {
        var game = Open();
        // The manifest read by `Open` still names this file, so the download can succeed only by
        // turning to the newly published manifest.
        File.Delete(Path.Combine(_content.Folder, "bundles", "files", "first.1.orvan3d"));
        _content.AddSounds("first", 2, 10, "bell", "gong");
        _content.Publish("8");

        Download(game);

        Assert.Equal("gong", Load(game, "gong")?.Name);
    }

    [Fact]
    public void CachedFilesAreFoundWhenTheServerHasAnotherPort()
    {
        Download(Open());
        Stop();
        using var other = new FaultyLine(_server.Address.Port);

        Assert.Equal("bell", Load(Open(other.Address), "bell")?.Name);
        // Bundles lie under `/files`, as `Settings.BasePath` shows, so a path with that word would
        // mean a bundle was fetched again. Requests for the manifest are allowed.
        Assert.DoesNotContain(other.Asked, path => path.Contains("files"));
    }

    [Theory]
    [InlineData("none", true)]
    [InlineData("0123456789abcdef0123456789abcdef", false)]
    public void OnlyARealChecksumIsCompared(string md5, bool isAccepted)
    {
        var manifest = Path.Combine(_content.Folder, "bundles", "manifests", "content_7.json");
        // Must happen before `Open` reads the manifest. `none` does not have the form of an MD5
        // and is ignored, while the 32 hex digits do, and match no bundle. The quote after `$1`
        // keeps the digits from being read as part of the group number.
        File.WriteAllText(manifest, Regex.Replace(File.ReadAllText(manifest), "(\"Md5\":)\"[^\"]*\"", $"$1\"{md5}\""));
        var game = Open();

        Download(game);

        Assert.Equal(isAccepted, Load(game, "bell") != null);
    }

    [Fact]
    public void ADamagedBundleOfTheCacheFailsOnceAndIsFetchedAgain()
    {
        Download(Open());
        Stop();
        // The JSON files are left alone, so the cache still lists these bundles as present and the
        // damage shows only on loading.
        foreach (var path in Directory.GetFiles(CacheFolder).Where(path => !path.EndsWith(".json")))
        {
            // The index at the start stays sound.
            using var file = File.OpenWrite(path);
            // `OpenWrite` does not shorten the file, so its length stays the same and only 4096
            // bytes in the middle are lost.
            file.Position = file.Length / 2;
            file.Write(new byte[4096]);
        }

        var game = Open();
        // Asks the system directly because `Load` returns only the resource and would hide the
        // error code.
        var record = game.Facade.System.LoadAssetAsyncDisk<SoundClip>("bell", 0);
        _run.PlayUntil(() => !record.KeepWaiting);
        Assert.Equal(153711, record.Error!.Code);
        // The failed load must have dropped the bad file, since asking again now gives the sound.
        Assert.Equal("bell", Load(game, "bell")?.Name);
        _run.PlayUntil(game.Service.CacheBundles(needed: false, null));
        Assert.True(_run.Loop.Assets.Has<SoundClip>("rain"));
    }

    [Fact]
    public void AFailedBundleLoadStillCompletesItsRequests()
    {
        _content.Add("zivevur01", 1, [], ["pier"]);
        _content.Publish("8");
        var game = Open();
        Download(game);
        // Has to come after `Open`, which sets both `Fill` and the asset store and would undo
        // these changes.
        _run.Loop.Scenes.Fill = _ => throw new InvalidOperationException("soot");
        ((AssetStore)_run.Loop.Assets).Add<SoundClip>(_ => throw new InvalidOperationException("soot"), SoundClip.Silence);

        var scene = game.Facade.System.LoadSceneAsyncDisk("pier", true, 0);
        var sound = game.Facade.System.LoadAssetAsyncDisk<SoundClip>("bell", 0);
        // A request left hanging by the exception would keep waiting and fail the test on the time
        // limit.
        _run.PlayUntil(() => !scene.KeepWaiting && !sound.KeepWaiting);
        // The scene and the sound fail with different codes, although the same kind of exception
        // is thrown.
        Assert.Equal((153711, 152706), (scene.Error!.Code, sound.Error!.Code));
    }

    [Fact]
    public void DuplicateRequestsDownloadAndOpenABundleOnce()
    {
        var game = Open();
        Download(game);
        Stop();
        // With the cache gone, the loads below have to fetch the bundle themselves. `Asked` is
        // cleared so that the count leaves out the first session.
        Directory.Delete(CacheFolder, recursive: true);
        _line.Asked.Clear();

        game = Open();
        _run.PlayUntil(game.Service.InitBundleStorage());
        // `ToList` issues both requests at once, before a frame is played, so the second arrives
        // while the first is still under way. A lazy sequence would issue them anew on every pass.
        var records = new[] { "bell", "door" }.Select(name => game.Facade.System.LoadAssetAsyncDisk<SoundClip>(name, 0)).ToList();
        _run.PlayUntil(() => records.TrueForAll(record => !record.KeepWaiting));

        Assert.Equal(["bell", "door"], records.Select(record => record.Resource?.Name));
        Assert.Single(_line.Asked, path => path.Contains("first"));
        Assert.Single(_run.Loop.Assets.Bundles.Opened);
        // One of them closes the bundle with all that came out of it.
        records[0].Bundle!.Unload();
        Assert.False(records[1].Bundle!.TryGetResource<SoundClip>("door", out _));
    }

    [Fact]
    public void AStageLoadsFromItsBundle()
    {
        // The scene and the objects come from two bundles, and the templates are given as the
        // UTF-8 bytes of their XML.
        _content.Add("zivevur01", 1, [("templates/scenes/pier.xml", """<scene><object id="Root"><camera/></object></scene>"""u8.ToArray())], ["pier"]);
        _content.Add("zonecontents", 1, [("templates/boat.xml", "<object/>"u8.ToArray()), ("templates/oar.xml", "<object/>"u8.ToArray())], ["boat", "oar"]);
        _content.Publish("8");
        var game = Open();
        Download(game);
        _run.PlayUntil(game.Service.CacheBundles(needed: false, null));
        // Objects are handed out as fresh copies, so that changing one leaves the other alone;
        // scenes, further down, are shared.
        Assert.NotSame(game.Service.GetSync<SceneObject>("boat"), game.Service.GetSync<SceneObject>("boat"));

        var scenes = new List<ISceneWrapper?>();
        game.Service.LoadResource<ISceneWrapper>("pier", scenes.Add);
        // Asked for again before the first load has finished: both callbacks must get the same
        // wrapper.
        game.Service.LoadResource<ISceneWrapper>("pier", scenes.Add);
        _run.PlayUntil(() => scenes.Count == 2);

        Assert.Same(scenes[0], scenes[1]);
        Assert.NotNull(scenes[0]!.GetComponent<Camera>());
        var answer = false;
        scenes[0]!.Unload(isUnloaded => answer = isUnloaded);
        // No frame is played in between, so the answer has to arrive during the call to `Unload`.
        Assert.True(answer);
        Assert.Null(_run.Loop.Scenes.Find("pier"));
    }

    /// <summary>
    /// Blocks until the server has stopped, because `Dispose` and the tests are synchronous and go
    /// on to delete its folder or start another.
    /// </summary>
    private void StopServer() => _server.DisposeAsync().AsTask().Wait();

    private LocalServer StartServer() => LocalServer.StartAsync(new ServerOptions { DataFolder = _serverFolder, ContentFolder = _content.Folder, Version = "1.4.2" }).Result;

    /// <summary>Sets up bundles as the game's start-up does.</summary>
    private (ResourceService Service, ResourceFacade Facade) Open(Uri? address = null)
    {
        // A new store for each session means that nothing loaded earlier survives in memory, as
        // after a real restart; only the files in the player's folder do.
        var assets = new AssetStore(_content.Folder, EngineLog.Error);
        assets.AddFiles("Storages/{0}.json", Base.Json.Read<ResourcesStorage>, _ => new ResourcesStorage());
        var templates = new TemplateLibrary(Path.Combine(_content.Folder, "templates"), assets, TextFile.Read(Path.Combine(_run.Loop.ContentFolder, "texts", "en.json")));
        // The store and the library refer to each other: the library is built on the store, and
        // the store then looks up templates in it. An unknown name throws instead of giving a
        // substitute.
        assets.Add(name => templates.Has(name) ? templates.Find(name) : null, name => throw new KeyNotFoundException(name));
        _run.Loop.Assets = assets;
        _run.Loop.Scenes.Fill = templates.FillScene;
        var settings = new Settings((address ?? _line.Address) + "upload/");
        // `Build` hands the system to `_system`, where `Stop` and `Dispose` find it.
        var facade = ResourceSystemBuilder.Create(_run.Loop, settings, new ResourceSettings { Speeds = [0, 100, 1000] }, new RiziVuderSerializator())
            .AddAsset()
            .AddNetwork(new ResourceDownloader(_run.Loop, "", patienceSeconds: 2))
            .AddStorage()
            .Build(out _system);
        facade.Providers.SetProvider<SceneProvider, ISceneWrapper>(new(_run.Loop, facade.System));
        facade.Providers.SetProvider<AudioClipProvider, SoundClip>(new(_run.Loop, facade.System, new(), true));
        var objects = facade.Providers.SetProvider<GameObjectProvider, Template>(new(_run.Loop, facade.System, new(), true));
        // Copies come from the provider registered just above, so templates and the objects made
        // from them go through one provider.
        facade.Providers.SetProvider<GameObjectProvider.CopyProvider, SceneObject>(objects.Copies);
        facade.Providers.SetProvider<SpriteAtlasProvider, Picture>(new(_run.Loop, facade.System, [], true));
        facade.Providers.SetProvider<SpriteProvider, Picture>(new(_run.Loop, facade.System, true));
        var service = new ResourceService(_run.Loop, facade, settings);
        service.CreateLogic(null!, null!);
        // Plays frames until `Init` has ended, so callers get a service that is ready to use, even
        // if no server answered.
        _run.PlayUntil(service.Init(versionPatienceSeconds: 30));
        return (service, facade);
    }

    private void Stop()
    {
        _system?.Dispose();
        // Cleared so that `Dispose` does not dispose the same system again when a test ends
        // without reopening.
        _system = null;
    }

    private void Download((ResourceService Service, ResourceFacade Facade) game)
    {
        var isOver = false;
        // The callback also comes when bundles failed, so a return from here does not mean
        // success; tests check `NeedViewDownload` or load something.
        game.Service.DownloadAll(needed: false, () => isOver = true);
        _run.PlayUntil(() => isOver);
    }

    private SoundClip? Load((ResourceService Service, ResourceFacade Facade) game, string name)
    {
        var record = game.Facade.System.LoadAssetAsyncDisk<SoundClip>(name, 0);
        _run.PlayUntil(() => !record.KeepWaiting);
        // Null if the load failed, which several tests rely on; the error stays in the record and
        // is not thrown.
        return record.Resource;
    }

    /// <summary>
    /// `Server` is the base address, which differs between tests with the line in use; the other
    /// paths are built on it, so the bundles follow it to another port.
    /// </summary>
    private sealed record Settings(string Server) : IResourcesSettings
    {
        public LoadResourceType LoadResource => LoadResourceType.Cdn;

        public string Version => "1.4.2";

        public string ResourcesPath => Server + "/bundles";

        public string BasePath => ResourcesPath + "/files";
    }
}
