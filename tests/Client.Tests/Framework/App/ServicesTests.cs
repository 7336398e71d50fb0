/*
 * Covers the services beneath the game: frame updates and timers, error and log handling, storage,
 * archives, badges, statistics, plugins and notifications. Each test works on a fresh TestRun,
 * whose loop advances when told to and whose notes and logs are compared afterwards. Several
 * services are static, so what a test sets there outlives it unless it is put back. Dispose resets
 * the log settings for this reason, and tests that listen to OutsideServices.Called unsubscribe
 * themselves. Tests of persistence create a second manager on the same storage to imitate a
 * restart.
 */
using Client.Framework.App;
using Engine.Loop;
using Statistic;
using Systems.Common;
using Systems.Contracts;
using Systems.Counters;
using Systems.Counters.Core;
using Systems.Systems.Storage;
using Systems.Utility;

namespace Client.Tests.Framework.App;

public sealed class ServicesTests : IDisposable
{
    private readonly TestRun _run = new();

    public void Dispose()
    {
        // Both settings are static, so without this reset the channel switches of one test would
        // affect the log of the next.
        LogHandler.IsDevelopment = false;
        LogHandler.Settings = null;
        _run.End();
    }

    [Fact]
    public void ASubscriberThatThrowsIsReportedOnceAndTheOthersAreCalledInTheSameFrame()
    {
        var calls = 0;
        void Count() => calls++;
        _run.Provider.SubscribeUpdate(() => throw new IOException("broken"));
        _run.Provider.SubscribeUpdate(Count);
        // Subscribing the same method twice counts once: three frames give three calls and not
        // six.
        _run.Provider.SubscribeUpdate(Count);

        _run.Advance(3);
        _run.Provider.UnSubscribeUpdate(Count);
        _run.Advance(3);

        Assert.Equal(3, calls);
        // The faulty subscriber stays silent after its first exception, so six frames produce one
        // log entry.
        Assert.Single(_run.Log, entry => entry.Level == LogLevel.Exception);
    }

    [Fact]
    public void ATimerEndsOnALaterFrameAndWithTheGamesTime()
    {
        // Even a wait of 0 seconds does not call back immediately, which the empty notes below
        // confirm. It ends on the next frame.
        _run.Provider.WaitForSeconds(0, () => _run.Notes.Add("soon"));
        _run.Provider.WaitForSeconds(0.15f, () => _run.Notes.Add("late"));
        // Disposing the returned handle cancels the timer, so "never" must not appear although its
        // time is the same as that of "late".
        _run.Provider.WaitForSeconds(0.15f, () => _run.Notes.Add("never")).Dispose();
        Assert.Empty(_run.Notes);

        _run.Advance(1);
        Assert.Equal(["soon"], _run.Notes);
        _run.Advance(3);
        Assert.Equal(["soon", "late"], _run.Notes);
    }

    [Fact]
    public void ADelayedDisposalCanBeCancelledAndRescheduled()
    {
        var (moved, kept, cleared) = (new Disposable(), new Disposable(), new Disposable());
        DelayedDispose.DisposeDelayed(_run.Loop, moved, 1, () => _run.Notes.Add("first"));
        // Scheduling the same object again replaces both its time and its callback. After two
        // seconds nothing has happened, although the first schedule was for one second, and
        // "first" is never noted.
        DelayedDispose.DisposeDelayed(_run.Loop, moved, 3, () => _run.Notes.Add("second"));
        DelayedDispose.DisposeDelayed(_run.Loop, kept, 1);
        DelayedDispose.CancelDelayedDispose(kept);
        _run.Advance(2, seconds: 1);
        Assert.Equal(0, moved.Count);

        _run.Advance(2, seconds: 1);
        DelayedDispose.DisposeDelayed(_run.Loop, cleared, 100);
        // Clear disposes what is still waiting at once: "cleared" was due in 100 seconds and is
        // nevertheless disposed. The cancelled object is no longer waiting and keeps its count of
        // 0.
        DelayedDispose.Clear();

        Assert.Equal((1, 0, 1), (moved.Count, kept.Count, cleared.Count));
        Assert.Equal(["second"], _run.Notes);
    }

    [Fact]
    public void OneControllerGetsAllErrorsAndAReplacedOneIsDisposed()
    {
        var (first, second) = (new Controller(), new Controller());
        ErrorHandler.Init(first);
        // The handler holds one controller. Setting another disposes the former, and later errors
        // go to the new one alone.
        ErrorHandler.Init(second);
        ErrorHandler.ErrorPrefix = "text 7";
        ErrorHandler.HandleError(ErrorHandler.Create("no font"));
        // The prefix is static and would otherwise be put in front of the errors of later tests.
        ErrorHandler.ErrorPrefix = null;

        Assert.Equal((1, 0), (first.Disposed, first.Errors.Count));
        // An error created from a message alone gets the code 999999, and the prefix is joined to
        // its text with a colon.
        Assert.Equal((999999, "text 7: no font"), (second.Errors[0].Code, second.Errors[0].Message));
    }

    [Fact]
    public void OnlyDevelopersCanSwitchChannelsOff()
    {
        LogHandler.Settings = new(new(LogSystemType.AudioEngine, false), new(LogSystemType.AudioEngine, true));
        LogUtility.Info("played", LogSystemType.AudioEngine);
        LogUtility.Trace("played", LogSystemType.AudioEngine);
        // Before this line the channel switches have no effect and the Info message gets through.
        // Afterwards "hidden" is dropped because its channel is switched off, while SystemInit has
        // no switch and is shown.
        LogHandler.IsDevelopment = true;
        LogUtility.Info("hidden", LogSystemType.AudioEngine);
        LogUtility.Warning("shown", LogSystemType.SystemInit);

        Assert.Equal(
            [(LogLevel.Log, "[AudioEngine]: played"), (LogLevel.Warning, "[SystemInit]: shown")],
            _run.Log.Select(entry => (entry.Level, entry.Text)));
    }

    /// <summary>
    /// Names instead of saver objects, because a saver needs the loop or folder of the TestRun that
    /// belongs to the running test.
    /// </summary>
    public static TheoryData<string> Savers => ["preferences", "bytes", "file"];

    [Theory]
    [MemberData(nameof(Savers))]
    public void StoredValuesComeBackAndAFailedSaveKeepsTheOldOne(string kind)
    {
        ILocalStorageProvider saver = kind switch
        {
            "preferences" => new PlayerPrefsSaver(_run.Loop.Preferences, new Client.Startup.RiziVuderSerializator(), "Dev"),
            "bytes" => new ByteSaver(_run.Loop.Preferences, "Dev"),
            _ => new ByteFileSaver(_run.Folder),
        };
        // A key that was never written gives null and does not throw.
        Assert.Null(saver.LoadData<string[]>("new"));

        // Covers non-Latin letters, an empty entry, a line break, a null character and a quotation
        // mark, which a text format has to escape or encode to bring back unchanged.
        string[] value = ["Привет", "", "a\n\0\"b"];
        saver.SaveData(value, "new");
        try
        {
            // Each kind gets a value it cannot store: a byte for the preferences and a delegate
            // for the others. The preferences may throw NotSupportedException, while the other two
            // have to swallow the failure. In each case the former value must still be there.
            saver.SaveData(kind == "preferences" ? byte.MaxValue : new Action(Dispose), "new");
        }
        catch (NotSupportedException)
        {
            Assert.Equal("preferences", kind);
        }

        Assert.Equal(value, saver.LoadData<string[]>("new"));
        // Saving null removes the entry, so loading gives null again, as for an unknown key.
        saver.SaveData(null, "new");
        Assert.Null(saver.LoadData<string[]>("new"));
    }

    /// <summary>
    /// The folder is given with and without a trailing slash, so a comparison of paths must not
    /// depend on how its name ends.
    /// </summary>
    [Theory]
    [InlineData("target")]
    [InlineData("target/")]
    public void AnArchiveFillsItsFolderAndNoOther(string name)
    {
        var archive = new MemoryStream();
        // The inner block has to end before the bytes are used, since the archive's directory is
        // written when the stream is closed. ToArray still works on a closed MemoryStream.
        using (var zip = new ICSharpCode.SharpZipLib.Zip.ZipOutputStream(archive) { Password = "word" })
        {
            // The second entry points to the folder above the target. Unpacking must not create it
            // there, but must still write the first entry together with its subfolder.
            foreach (var entry in new[] { "tmp/inside.txt", "../outside.txt" })
            {
                zip.PutNextEntry(new(entry) { AESKeySize = 256 });
                zip.Write("text"u8);
                zip.CloseEntry();
            }
        }

        var folder = Path.Combine(_run.Folder, name);
        ZipFile.UnZip(folder, archive.ToArray(), "word");

        Assert.Equal("text", File.ReadAllText(Path.Combine(folder, "tmp", "inside.txt")));
        Assert.False(File.Exists(Path.Combine(_run.Folder, "outside.txt")));
        // Reading an encrypted entry with the wrong password has to throw and not return damaged
        // data.
        Assert.ThrowsAny<Exception>(() => ZipFile.ReadEntry(archive.ToArray(), "tmp/inside.txt", "wrong"));
    }

    [Fact]
    public void AListMayChangeDuringIteration()
    {
        List<int> numbers = [1, 2, 3];
        // The element at the given index 0 is not visited, so 1 is missing from the notes.
        // Elements added on the way are visited too: 2 and 3 add 20 and 30, which add nothing more
        // because they are not below 10, and so the loop ends.
        numbers.SafeForEach(0, number =>
        {
            _run.Notes.Add($"{number}");
            if (number < 10)
            {
                numbers.Add(number * 10);
            }
        });
        // Goes from the end to the start, so removing the current element does not shift those
        // still to come.
        numbers.SafeForEachRevert(number => numbers.Remove(number));

        Assert.Equal(["2", "3", "20", "30"], _run.Notes);
        Assert.Empty(numbers);
    }

    [Fact]
    public void APackedTextCanBeReadAgain()
    {
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", Md5.GetHash(""));
        // The text is packed as UTF-8 under the entry name "content.txt", which a reader has to
        // know.
        Assert.Equal("Привет", System.Text.Encoding.UTF8.GetString(ZipFile.ReadEntry(ZipFile.ZipContents("Привет"), "content.txt", "")));
    }

    [Fact]
    public void BadgesAddUpAndSurviveARestart()
    {
        var storage = new PlayerPrefsSaver(_run.Loop.Preferences, new Client.Startup.RiziVuderSerializator(), "Dev");
        // Builds an id node by node. Without any nodes it is the root, whose badge sums up
        // everything below it.
        ICounterId Id(params string[] nodes) => nodes.Aggregate(CounterCreator.Builder, (builder, node) => builder.AddNode(node)).Build();
        var (chests, one, two) = (Id("Shop", "Chest"), Id("Shop", "Chest", "7"), Id("Shop", "Chest", "8"));
        var counters = CounterCreator.CreateManager(storage, "clear", "new");

        counters.SetNewObject(one);
        counters.SetNewObject(one);
        counters.SetNewObject(two);
        counters.SetCount(Id("Tasks"), 3);
        counters.SetCount(Id("Tasks"), 1);
        // The chests show 2, because marking the same object twice counts once. The root shows 3:
        // these two plus 1 for Tasks, where the second SetCount replaced the 3 instead of adding
        // to it.
        Assert.Equal((2, 3), (counters.GetNotification(chests).Value, counters.GetNotification(Id()).Value));
        counters.SetOldObject(one);
        // An object that has been seen stays old, so marking it as new again changes nothing.
        counters.SetNewObject(one);

        var next = CounterCreator.CreateManager(storage, "clear", "new");
        // Object marks are stored but plain counts are not: the new manager knows the chest 8 and
        // has forgotten the Tasks.
        Assert.Equal((1, 1), (next.GetNotification(chests).Value, next.GetNotification(Id()).Value));
        // Refreshing forgets that the object was seen, so marking it as new counts again and the
        // chests return to 2.
        next.RefreshObject(one);
        next.SetNewObject(one);
        Assert.Equal(2, next.GetNotification(chests).Value);
        next.ClearNotify(chests);
        // Clearing a parent clears the objects below it and is stored as well, as yet another
        // manager shows.
        Assert.Equal(0, CounterCreator.CreateManager(storage, "clear", "new").GetNotification(chests).Value);
    }

    [Fact]
    public void AStoredBadgeThatDoesNotFitIsSkipped()
    {
        var storage = new PlayerPrefsSaver(_run.Loop.Preferences, new Client.Startup.RiziVuderSerializator(), "");
        // ".Shop" is already the parent of the first entry and so cannot be a counted object
        // itself. It is skipped with an error that names it, and the two others still add up to 2
        // at the root.
        storage.SaveData(new[] { ".Shop.Chest", ".Shop", ".Tasks" }, "new");

        var counters = CounterCreator.CreateManager(storage, "clear", "new");

        Assert.Equal(2, counters.GetNotification(new CounterId("")).Value);
        Assert.Contains("'.Shop'", Assert.Single(_run.Errors).Message);
    }

    [Fact]
    public void EventsReachTheirProvidersWithTheTrackedValues()
    {
        var calls = new List<OutsideCall>();
        var factory = StatisticFactory.Create(new StatisticSettings());
        StatisticHandler.Init(factory.CreateSystem());
        StatisticHandler.AddStatisticSystem(factory.Create(StatisticProviderType.Facebook));
        StatisticHandler.AddStatisticSystem(factory.Create(StatisticProviderType.AppMetrica));
        // Subscribed after the providers have been created, so the calls they make while being set
        // up are not recorded.
        OutsideServices.Called += calls.Add;
        StatisticHandler.RegisterTracker(new Tracker());
        var started = new StatEvent("start_battle").AddParam("stage", 101).AddTrackParam(TrackValue.UserId).AddTrackParam(TrackValue.TimeZone);

        StatisticHandler.Send(started);
        // The list of types limits the receivers: AppMetrica gets the login and Facebook does not.
        StatisticHandler.SendEvent(new StatEvent("login"), [typeof(AppMetricaProvider)]);
        // Facebook turns a purchase into two calls, one under the event's own name and one as
        // "fb_mobile_purchase".
        StatisticHandler.SendEvent(new StatEvent("purchase"), [typeof(FacebookProvider)]);
        OutsideServices.Called -= calls.Add;

        Assert.Equal(
            [(typeof(FacebookProvider), "start_battle"), (typeof(AppMetricaProvider), "start_battle"), (typeof(AppMetricaProvider), "login"),
                (typeof(FacebookProvider), "purchase"), (typeof(FacebookProvider), "fb_mobile_purchase")],
            calls.Select(call => (call.Provider.GetType(), call.Name)));
        // The tracker replaces UserId by its pair of name and value. TimeZone has no tracker, so
        // it is left out with one warning, although two providers receive the event.
        Assert.Equal("(stage, 101) (user, 1001)", string.Join(' ', calls[0].Arguments));
        Assert.Equal("no register TrackValue = TimeZone", _run.Log.Single(entry => entry.Level == LogLevel.Warning).Text);
        // An event object cannot be sent a second time, so a caller has to build a new one for
        // each occasion.
        Assert.Throws<ArgumentException>(() => StatisticHandler.Send(started));
    }

    [Fact]
    public void PluginsAreReadyWhenAllHaveCalledBack()
    {
        var plugins = new PluginTable();
        IProviderFactory? ready = null;
        PluginCreator.Init(_run.Loop, plugins).Build(factory => ready = factory);
        _run.Advance(3);
        // Frames alone do not complete the build, as the plugin has not called back yet.
        Assert.Null(ready);

        // The plugin reports failure, and that counts as an answer too: the factory is handed over
        // regardless, so one failing plugin does not hold up the start.
        plugins.OnReady!(false);
        _run.Advance();

        // Orvan is listed as not emulated, so the provider comes from the table's Create. Facebook
        // is marked as emulated and gets a dummy, and a kind without any plugin gives the default
        // value.
        Assert.Equal((PluginType.Orvan, plugins.Made), ready!.CreateSingle<INotificationProvider>());
        Assert.IsType<DummySocialProvider>(ready.Create<ISocialProvider>()[PluginType.Facebook]);
        Assert.Equal(default, ready.CreateSingle<IAdvertisingProvider>());
        // The text form of an account must leave out its token, since such texts can end up in a
        // log.
        Assert.DoesNotContain("key", new SocialPlayerData("1", "Osko", "", ["email"], "key").ToString());
    }

    [Fact]
    public void EachKindOfNotificationHasOneChannel()
    {
        var calls = new List<string>();
        void Note(OutsideCall call) => calls.Add($"{call.Name} {call.Arguments.FirstOrDefault().Value}");
        OutsideServices.Called += Note;
        var notifications = (INotificationProvider)new PluginFactory(new PluginTable()).Create(ProviderType.Notification, PluginType.Orvan);
        NotificationData Kind(int number) => new NotificationData.Builder($"channel_{number}").SetText("The gacha is free").ShowTimeMiliseconds(1000).Build();

        // Ids are counted across channels: the third notification gets 3 although it is the second
        // one of channel 7.
        Assert.Equal([1, 2, 3], new[] { 7, 8, 7 }.Select(kind => notifications.SheduleNotification(Kind(kind))));
        // Disposed before the handler is removed, so the deletion of the channel is recorded as
        // well.
        notifications.Dispose();
        OutsideServices.Called -= Note;

        // A channel is registered right before its first notification and not again for the second
        // one. The deletion uses "all", the NotificationId from the PluginTable settings.
        Assert.Equal(
            ["RegisterNotificationChannel channel_7", "SendNotification channel_7", "RegisterNotificationChannel channel_8", "SendNotification channel_8",
                "SendNotification channel_7", "DeleteNotificationChannel all"],
            calls);
        // The time is given in milliseconds since the Unix epoch, so 1000 is one second after it.
        Assert.Equal(DateTime.UnixEpoch.AddSeconds(1), Kind(7).ShowTime);
    }

    /// <summary>
    /// The parameter name tells the two faults apart: "provider" when the plugin exists but does
    /// not offer that kind, and "type" when there is no such plugin at all.
    /// </summary>
    [Theory]
    [InlineData(PluginType.Facebook, ProviderType.Notification, "provider")]
    [InlineData(PluginType.Orvan, ProviderType.Social, "provider")]
    [InlineData(PluginType.Apple, ProviderType.Social, "type")]
    public void APluginThatDoesNotExistIsRefused(PluginType type, ProviderType provider, string fault) =>
        Assert.Equal(fault, Assert.Throws<ArgumentOutOfRangeException>(() => new PluginFactory(new PluginTable()).Create(provider, type)).ParamName);

    private sealed class Disposable : IDisposable
    {
        public int Count { get; private set; }

        public void Dispose() => Count++;
    }

    /// <summary>
    /// Keeps the errors and counts its disposals, so a test can see which of two controllers was in
    /// charge.
    /// </summary>
    private sealed class Controller : IErrorController
    {
        public List<IError> Errors { get; } = [];

        public int Disposed { get; private set; }

        public ErrorHandleResult ProcessErrorResult(IError error) => ErrorHandleResult.None;

        public void ProcessError(IError error) => Errors.Add(error);

        public void Dispose() => Disposed++;
    }

    private sealed class Tracker : ISingleTracker
    {
        public TrackValue TrackValue => TrackValue.UserId;

        public (string Name, object Value) GetTrackValue() => ("user", 1001);
    }

    /// <summary>
    /// Plays the settings, the provider factory and the initializer in one object, so a single
    /// instance can be passed for all these roles. Its initializer stores the callback without
    /// calling it, which leaves the moment of readiness to the test.
    /// </summary>
    private sealed class PluginTable : IPluginCreate, IPluginProviderFactory, IPluginInitializator
    {
        /// <summary>
        /// The flag beside a plugin decides between a real and an emulated provider. Orvan comes
        /// before the emulated Google and is the one that CreateSingle returns, while Advertising
        /// is present but empty to cover a kind without plugins.
        /// </summary>
        public IReadOnlyDictionary<ProviderType, IReadOnlyList<(PluginType Plugin, bool IsEmulate)>> Plugins { get; } =
            new Dictionary<ProviderType, IReadOnlyList<(PluginType Plugin, bool IsEmulate)>>
            {
                [ProviderType.Notification] = [(PluginType.Orvan, false), (PluginType.Google, true)],
                [ProviderType.Social] = [(PluginType.Facebook, true)],
                [ProviderType.Advertising] = [],
            };

        public PluginSettings Plugin { get; } = new() { Notification = { NotificationId = "all", NotificationName = "Lanternfolk" } };

        public DummyPluginSettings Dummy { get; } = new();

        public IPluginCreate Settings => this;

        public INotificationProvider Made { get; } = new DummyNotificationProvider();

        public Action<bool>? OnReady { get; private set; }

        public IPluginProvider Create(ProviderType provider, PluginType type) => Made;

        public IPluginInitializator GetInitalizator(PluginType type) => this;

        /// <summary>
        /// Keeps the latest callback, so the test has to build the plugins before it can invoke
        /// OnReady.
        /// </summary>
        public void Init(Action<bool> onReady) => OnReady = onReady;
    }
}
