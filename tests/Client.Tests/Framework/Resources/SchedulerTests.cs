/*
 * Tests how downloads are ordered, preempted, retried and run in parallel, using the real
 * ResourceSystem and RemoteNetworkLoader over a fake downloader. Ask queues a file, advancing the
 * loop lets the loader start it, and HeldDownloads keeps it running until the test calls Finish.
 * Finish and Progress act on the oldest running download, so one must have started before either
 * is called.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Startup;
using Client.Tests.Framework.App;
using Systems.Contracts;
using Systems.Resource;
using Systems.Resource.Core;
using Systems.Resource.Core.Remote;

namespace Client.Tests.Framework.Resources;

public sealed class SchedulerTests : IDisposable
{
    private readonly TestRun _run = new();
    private readonly HeldDownloads _line = new();
    private readonly RemoteNetworkLoader _loader;
    private readonly ResourceSystem _system;

    public SchedulerTests()
    {
        // With three Speeds the tests see one to three parallel downloads, and Tries = 3 makes the
        // third failure final.
        var settings = new ResourceSettings { Speeds = [0, 100, 300], Tries = 3, MeasureSeconds = 10 };
        var cache = new RemoteCacheProvider(_run.Loop, new RiziVuderSerializator(), Path.Combine(_run.Folder, "Cache"));
        _loader = new RemoteNetworkLoader(_run.Loop, settings, _line);
        _system = new ResourceSystem(
            _run.Loop, cache, new RemoteResourceLoader(_run.Loop, settings, cache), _loader, new ResourceStorage(_run.Loop, cache, settings),
            new DefaultPostProcessor(new RiziVuderSerializator()));
    }

    public void Dispose()
    {
        _loader.Dispose();
        _run.End();
    }

    [Fact]
    public void AMoreUrgentDownloadPreemptsTheRunningOne()
    {
        Ask("A", 6);
        _run.Advance();
        // A lower number is more urgent. C takes A's place during Ask, without a step of the loop,
        // so the four Finish calls end C, D, B and A. The preempted A goes behind B, which has the
        // same priority, and starts a second time.
        Ask("B", 6);
        Ask("C", 0);
        Ask("D", 2);
        for (var count = 0; count < 4; count++)
        {
            _line.Finish();
            _run.Advance(2);
        }

        Assert.Equal(["A", "C", "D", "B", "A"], _line.Started);
    }

    [Fact]
    public void PreemptionDoesNotCountAsAnAttempt()
    {
        var record = Ask("A", 6);
        var progress = new List<float>();
        record.Progress += progress.Add;
        for (var count = 0; count < 5; count++)
        {
            _run.Advance();
            Ask("urgent" + count, 0);
            _line.Finish();
            _run.Advance();
        }

        // The first two failures must leave the record without an error, as A is started again
        // after each; the third one sets it.
        for (var tries = 0; tries < 3; tries++)
        {
            Assert.False(record.HasError);
            _line.Progress(0.5f);
            _run.Advance();
            _line.Finish("lost");
            _run.Advance();
        }

        Assert.Equal(155000, record.Error!.Code);
        Assert.Equal("lost", record.Error.Message);
        // Five starts were preempted and three failed, which makes eight.
        Assert.Equal(8, _line.Started.Count(name => name == "A"));
        // Distinct drops repeated values. Each new value is higher than the one before, so a retry
        // does not throw the reported progress back.
        Assert.Equal([0.25f, 0.375f, 0.5f, 0.625f, 0.75f, 0.875f], progress.Distinct());
    }

    /// <summary>
    /// Spread over the 10 seconds of MeasureSeconds, the sizes come to 50, 200 and 400 KB a second,
    /// which reach one, two and three of the Speeds 0, 100 and 300.
    /// </summary>
    [Theory]
    [InlineData(500, 1)]
    [InlineData(2000, 2)]
    [InlineData(4000, 3)]
    public void AFasterConnectionRunsMoreParallelDownloads(int kilobytes, int streams)
    {
        Ask("A", 6, kilobytes * 1024);
        _run.Advance(99);
        _line.Finish();
        for (var count = 0; count < 5; count++)
        {
            Ask("B" + count, 6);
        }

        _run.Advance(3);
        Assert.Equal(streams, _line.Running);
    }

    [Fact]
    public void ASlowdownRequeuesTheLatestDownload()
    {
        Ask("A", 6, 4000 * 1024);
        _run.Advance(99);
        _line.Finish();
        // A's 4000 KB raised the limit to three, so B, C and D run together. B then delivers only
        // 1024 bytes in the same number of steps, the limit falls to one, and one of the two
        // remaining downloads has to give up its place.
        Ask("B", 6, 1024);
        Ask("C", 6);
        Ask("D", 6);
        _run.Advance(99);
        Assert.Equal(3, _line.Running);
        _line.Finish();
        _run.Advance(3);

        Assert.Equal(1, _line.Running);
        Assert.Equal("C", _line.Started[2]);
    }

    /// <summary>
    /// The size given here is what the speed is measured by, since the fake downloader writes empty
    /// files. The id ends the address, so it is also the name recorded in Started.
    /// </summary>
    private ResourceDiskData Ask(string id, int priority, long bytes = 0) =>
        _system.DownloadFileToDisk(new ResourceInfoData(id, "http://game.test/" + id, bytes, null), priority);

    /// <summary>Downloads that end when a test says so.</summary>
    private sealed class HeldDownloads : INetworkDownloader
    {
        private readonly List<Held> _running = [];

        public List<string> Started { get; } = [];

        public int Running => _running.Count;

        public IDisposable DownloadFileToDisk(string uri, string tempPath, Action<float> progress, Action<ILoadDiskResult> action)
        {
            Started.Add(Path.GetFileName(uri));
            var held = new Held(this, tempPath, progress, action);
            _running.Add(held);
            return held;
        }

        public IDisposable DownloadFileToMem(string uri, Action<float> progress, Action<ILoadMemResult> action) => throw new NotSupportedException();

        public void Progress(float value) => _running[0].Progress(value);

        /// <summary>Completes the oldest download.</summary>
        public void Finish(string? error = null)
        {
            var held = _running[0];
            // Removed before the callback, which may start the next download and so change this
            // list.
            _running.RemoveAt(0);
            // The file has to exist before the callback reports it; it is written for failed
            // downloads too.
            File.WriteAllText(held.Path, "");
            held.Action(new Result(held.Path, error == null ? null : new ErrorUtility.ClientError(error)));
        }

        private sealed record Held(HeldDownloads Owner, string Path, Action<float> Progress, Action<ILoadDiskResult> Action) : IDisposable
        {
            /// <summary>
            /// Cancelling takes the download off the list without calling Action, so a preempted
            /// download reports no result. After Finish there is nothing left to remove.
            /// </summary>
            public void Dispose() => Owner._running.Remove(this);
        }

        private sealed record Result(string? FileName, IError? Error) : ILoadDiskResult
        {
            public string? Md5 => null;
        }
    }
}
