/*
 * Measures the download of many bundles through the resource system against a plain HttpClient,
 * and the longest frame meanwhile. Run writes the bundles and their manifest into a temporary
 * folder, from which a local server hands them out. FetchPlainly gives the yardstick; Play then
 * drives a game loop at 60 frames a second until its requests are done, once for downloading and
 * once for opening the bundles. The download has to come first, because the second round is meant
 * to find the bundles on the disk.
 */
using System.Diagnostics;
using System.Security.Cryptography;
using Base;
using Client.Framework.Resources;
using Client.Startup;
using Engine.Assets;
using Engine.Loop;
using Engine.Sound;
using Engine.Storage;
using Server;
using Systems.Common;
using Systems.Resource;
using Systems.Resource.Core;
using Systems.Resource.Core.Client;

namespace Bench.Groups;

internal sealed class BundlesGroup : IGroup
{
    private const int Count = 200;
    private const double FrameSeconds = 1 / 60.0;

    /// <summary>
    /// Holds the content, the server's data and the player's store. It is made together with this
    /// object and deleted at the end of Run.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("bench").FullName;

    public string Name => "bundles";

    public string Measures => "how fast 200 bundles of 1 MB come from the server on this machine, and whether the picture keeps moving";

    public void Run(Figures figures)
    {
        MakeContent();
        var server = LocalServer.StartAsync(new ServerOptions { DataFolder = Path.Combine(_folder, "server"), ContentFolder = _folder }).Result;
        var settings = new Settings(server.Address + "upload/");
        using (var store = PreferenceStore.TryOpen(Path.Combine(_folder, "player"))!)
        {
            // Once to warm up, as a game has done by then.
            FetchPlainly(settings);
            var plain = FetchPlainly(settings);
            // A bundle has about 1 MB, so the count divided by the seconds gives MB/s: 200 bundles
            // in 2 seconds are 100 MB/s. The goal below allows the scheduler 2.2 seconds if the
            // plain client needs 2, as 2 / 2.2 is 0.91.
            var (fetching, frame) = Play(store, settings, system => Enumerable.Range(0, Count).Select(number => (ResourceLoadData)system.DownloadBundleToDisk(Id(number), 6)));
            figures.Note("plain HttpClient, one after the other", $"{Count / plain:0} MB/s");
            figures.Note("through the scheduler", $"{Count / fetching:0} MB/s");
            figures.AtLeast("scheduler beside plain HttpClient", plain / fetching, "times as fast", 0.9);
            figures.AtMost("longest frame while they come", frame, "ms", 16.7);

            // Uses the same store and folder as the download, but Play builds a new loop and
            // resource system, as a restarted game would.
            var (opening, openingFrame) = Play(store, settings, system => Enumerable.Range(0, Count).Select(number => (ResourceLoadData)system.LoadAssetAsyncDisk<SoundClip>(Id(number), 0)));
            // All in one frame, which no game does.
            figures.Note("warm start that opens all of them at once", $"{opening * 1000:0} ms, with a frame of {openingFrame:0} ms");
        }

        // The server works in the folder, so it has to stop before the folder goes.
        server.DisposeAsync().AsTask().Wait();
        Directory.Delete(_folder, recursive: true);
    }

    private static string Id(int number) => $"bundle{number}";

    /// <summary>
    /// The folders must exist first, because MakeBundle writes its file while the manifest's array
    /// is being built. Play asks for the manifest by the same name, content_1.
    /// </summary>
    private void MakeContent()
    {
        Directory.CreateDirectory(Path.Combine(_folder, "bundles", "files"));
        Directory.CreateDirectory(Path.Combine(_folder, "bundles", "manifests"));
        Directory.CreateDirectory(Path.Combine(_folder, "pictures"));
        File.WriteAllText(Path.Combine(_folder, "settings.json"), "{}");
        File.WriteAllText(Path.Combine(_folder, "bundles", "manifests", "content_1.json"), Json.Write(Enumerable.Range(0, Count).Select(MakeBundle).ToArray()));
    }

    /// <summary>
    /// Random bytes bring the bundle to its size and can't be compressed; seeding them with the
    /// number gives the same bundle each time. The checksum and size are taken from the very bytes
    /// written to the file. The file's name contains the version, 1, which FetchPlainly repeats in
    /// its address.
    /// </summary>
    private BundleInfo MakeBundle(int number)
    {
        var (sound, data, rest) = (new MemoryStream(), new MemoryStream(), new byte[1_000_000]);
        SoundFile.Write(new BinaryWriter(sound), SoundClip.Silence(Id(number)));
        new Random(number).NextBytes(rest);
        Bundle.Write(new BinaryWriter(data), [($"sounds/{Id(number)}.sound", sound.ToArray()), ("rest", rest)]);
        var bytes = data.ToArray();
        File.WriteAllBytes(Path.Combine(_folder, "bundles", "files", $"{Id(number)}.1.orvan3d"), bytes);
        return new BundleInfo { Id = Id(number), Url = $"/{Id(number)}.orvan3d", Version = 1, Md5 = Convert.ToHexStringLower(MD5.HashData(bytes)), Size = bytes.Length, Resources = [Id(number)] };
    }

    /// <summary>
    /// Fetches the bundles one by one with a single client, which can keep its connection. Each
    /// overwrites the same file, so that writing to the disk counts here too.
    /// </summary>
    private double FetchPlainly(Settings settings)
    {
        // A system proxy cannot reach this machine's own server.
        using var client = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        var clock = Stopwatch.StartNew();
        for (var number = 0; number < Count; number++)
        {
            using var file = File.Create(Path.Combine(_folder, "plain"));
            using var body = client.GetStreamAsync($"{settings.BasePath}/{Id(number)}.1.orvan3d").Result;
            body.CopyTo(file);
        }

        return clock.Elapsed.TotalSeconds;
    }

    /// <summary>Plays frames of a sixtieth second until everything is there; returns the time and the longest work on one frame.</summary>
    private (double Seconds, double LongestFrame) Play(PreferenceStore store, Settings settings, Func<IResourceSystem, IEnumerable<ResourceLoadData>> load)
    {
        var loop = new GameLoop { Preferences = store, Assets = new AssetStore(_folder, Console.Error.WriteLine) };
        using var system = Open(loop, settings, out var facade);
        var clock = Stopwatch.StartNew();
        var isReady = false;
        // The manifest has to be loaded before bundles can be requested by id. The callback only
        // sets a flag, and the loop must advance for it to be called.
        loop.Start(facade.InitBundleStorage(new ResourceInfoData("content_1", settings.ResourcesPath + "/manifests/content_1.json", 0, null), (_, _) => isReady = true));
        PlayUntil(() => isReady);

        // Setting up isn't counted. The query is lazy, so ToList is what makes all the requests,
        // at once and before the first frame: they count in the seconds but not in the longest
        // frame.
        clock.Restart();
        var records = load(facade.System).ToList();
        var longest = PlayUntil(() => records.TrueForAll(record => !record.KeepWaiting));
        // A failed request stops waiting as well, so without this check it would pass for a fast
        // one.
        if (records.Find(record => record.HasError) is { } failed)
        {
            throw new InvalidOperationException(failed.Error!.Message);
        }

        return (clock.Elapsed.TotalSeconds, longest);

        double PlayUntil(Func<bool> isDone)
        {
            var longestFrame = 0.0;
            while (!isDone())
            {
                var start = Stopwatch.GetTimestamp();
                loop.Advance(FrameSeconds);
                var work = Stopwatch.GetElapsedTime(start);
                longestFrame = Math.Max(longestFrame, work.TotalMilliseconds);
                // Sleeps for the rest of the frame: about 11.7 ms after 5 ms of work, and not at
                // all after 20 ms, where the difference would be negative. The sleep isn't part of
                // the longest frame.
                Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, FrameSeconds - work.TotalSeconds)));
            }

            return longestFrame;
        }
    }

    /// <summary>
    /// The caller has to dispose the returned list, which the builder fills alongside the facade.
    /// </summary>
    private static DisposableList Open(GameLoop loop, Settings settings, out ResourceFacade facade)
    {
        var serializator = new RiziVuderSerializator();
        facade = ResourceSystemBuilder.Create(loop, settings, ResourceSettings.Read(Path.Combine(AppContext.BaseDirectory, "content")), serializator)
            .AddAsset()
            .AddNetwork(new ResourceDownloader(loop, ""))
            .AddStorage()
            .Build(out var list);
        return list;
    }

    private sealed record Settings(string Server) : IResourcesSettings
    {
        public LoadResourceType LoadResource => LoadResourceType.Cdn;

        public string Version => "1.0.0";

        public string ResourcesPath => Server + "/bundles";

        public string BasePath => ResourcesPath + "/files";
    }
}
