using System.IO.Compression;
using System.Text.Json.Nodes;
using Base;
using Client.Framework.App;
using Client.Services;
using Client.Startup;
using Client.Tests.Framework.App;
using Client.Tests.Startup;
using Engine.Loop;
using Harness;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using Statistic;

namespace Client.Tests.Services;

/// <summary>What the running game hands to services outside it: analytics, notifications, adverts and the log.</summary>
public sealed class OutsideServicesTests : IDisposable
{
    private const int Gem = 603;

    private readonly List<OutsideCall> _calls = [];

    public OutsideServicesTests() => OutsideServices.Called += _calls.Add;

    public void Dispose() => OutsideServices.Called -= _calls.Add;

    [Fact]
    public void LogEntriesAndLevelUpsReachTheAnalyticsProvidersTheyAreMeantFor()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner)
        {
            PrepareDesign = design => design["events"] = JsonNode.Parse("""{ "7": { "facebook_id": "first_wish" } }"""),
        });
        using var forwarding = new StatisticService(game.Logic, CreateStatistics());
        _calls.Clear();

        forwarding.UpdateLog(0, CreateEventEntry(7));
        forwarding.UpdateLog(1, CreateEventEntry(8));
        Assert.Equal(["AppMetricaProvider log_gacha", "FacebookProvider first_wish", "AppMetricaProvider log_gacha"], _calls.Select(Describe));
        forwarding.Dispose();
        _calls.Clear();

        game.Loop.Enter(() => game.Logic.Commands.SetSession(LogSessionType.LockScreen));
        Assert.Equal(["AppMetricaProvider log_session"], _calls.Select(Describe));

        // After an upload the entries are numbered from 0 again.
        var log = (ObservableDictionary<int, LogData>)game.Logic.State.LogState.Log;
        log[0] = CreateEventEntry(8);
        Assert.Equal(["AppMetricaProvider log_session", "AppMetricaProvider log_gacha"], _calls.Select(Describe));

        game.Loop.Enter(() =>
        {
            game.Logic.Commands.AddPlayerExp(100);
            game.Logic.Commands.PlayerLevelUp();
        });
        var levelUp = _calls.First(call => call.Name == "fb_mobile_level_achieved");
        Assert.Equal(3, levelUp.Arguments.Single().Value);
    }

    [Fact]
    public void EachNotificationChannelKeepsOnlyItsLatestPlanUntilItIsCancelled()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner)
        {
            PrepareDesign = design =>
            {
                design["embed_impacts"]!["901"] = CreatePlan("Tea");
                design["embed_impacts"]!["902"] = CreatePlan("Supper");
                design["embed_impacts"]!["903"] = JsonNode.Parse("""{ "template_id": 161, "push_types": { "0": 3, "1": 4 } }""");
            },
        });
        var provider = new OrvanNotificationProvider(new());
        using var notifications = new NotificationsService(game.Logic, provider);
        var scripts = game.Logic.Static.SettingsStatic.Impacts;

        notifications.Execute((IImpactPushOn)scripts[901]);
        notifications.Execute((IImpactPushOn)scripts[902]);
        notifications.Execute((IImpactPushOff)scripts[903]);
        notifications.Execute((IImpactPushOff)scripts[903]);

        Assert.Equal(
            ["CancelAllNotifications", "SendNotification channel_3", "CancelNotification 1", "SendNotification channel_3", "CancelNotification 2"],
            _calls.Where(call => call.Provider == provider && call.Name != "RegisterNotificationChannel")
                .Select(call => $"{call.Name} {call.Arguments.FirstOrDefault().Value}".Trim()));
        var planned = _calls.Last(call => call.Name == "SendNotification").Arguments;
        Assert.Equal([("text", "Supper"), ("time", DateTime.UnixEpoch.AddSeconds(90))], planned.Skip(2));
    }

    [Fact]
    public void OnlyAMoneyWithAnAdvertUnitCanBeEarnedByWatching()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner)
        {
            PrepareDesign = design => design["money_types"]![$"{Gem}"]!["advert_id"] = "unit",
        });
        var adverts = game.Services.Resolve<IAdService>();
        var rewarded = new List<int>();
        game.Log.Expect("HandleUserEarnedReward");
        game.Log.Expect("Ad item id = 601 status = NoAvailable. No show item");

        foreach (var money in (int[])[601, Gem, Gem])
        {
            adverts.ShowReward(money, 1, () => rewarded.Add(money));
        }

        Assert.Equal([Gem, Gem], rewarded);
    }

    [Fact]
    public void UploadedLogIsReadableInRussianAndHoldsNeitherItselfNorTheToken()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner));
        EngineLog.Log("Письмо нашлось");

        for (var upload = 1; upload <= 2; upload++)
        {
            game.Loop.Enter(() => game.Services.Resolve<SlackMessenger>().SendLogs("support"));
            game.RunUntil(() => game.Log.Count("Send logs success 200") == upload, "the upload");
        }

        var uploads = Directory.GetFiles(Path.Combine(game.PlayerFolder, "..", "server", "logs")).Select(ReadUpload).ToList();
        var token = CommonSettings.Read(game.Loop.ContentFolder).LogToken;
        Assert.Equal(2, uploads.Count);
        Assert.All(uploads, log => Assert.Single(log.Split('\n'), line => line.EndsWith("| Log | Письмо нашлось")));
        Assert.All(uploads, log => Assert.DoesNotContain(token, log));
    }

    [Theory]
    [InlineData(
        "letter",
        "/api/files.upload token=letter channel=post username=ID file=message",
        "/api/chat.postMessage token=letter channel=post username=ID text=Чай готов")]
    [InlineData("")]
    public void MessagesArePostedAsFormsButNeverWithoutAToken(string token, params string[] expected)
    {
        var run = new TestRun();
        try
        {
            var network = new TestNetwork();
            var settings = new CommonSettings { LogAddress = "http://chat.test", LogToken = token, LogChannel = "post" };
            var messenger = new SlackMessenger(run.Loop, new GamePlatform { Network = network }, settings);

            messenger.SendFileMessage("Письмо");
            messenger.Send("Чай готов");

            Assert.Equal(expected, network.Forms.Select(form => form.Replace(messenger.GetId(), "ID")));
        }
        finally
        {
            run.End();
        }
    }

    [Fact]
    public void EachRunWritesItsOwnLogFileAndTheOldestBeyondTheLimitAreDeleted()
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner));
        var first = WriterOfOrvanLogsToFile.Instance!.LogFile;
        game.Log.Expect("On disk");
        EngineLog.Error("On disk");
        Assert.Contains("| Error | On disk", File.ReadAllText(first));
        var old = Path.Combine(game.PlayerFolder, "Logs", "log-2001-01-01-00-00.txt");
        using (var file = File.Create(old))
        {
            file.SetLength(WriterOfOrvanLogsToFile.MaxFolderBytes);
        }

        File.SetLastWriteTimeUtc(old, new DateTime(2001, 1, 1));

        game.Restart();

        Assert.EndsWith("Exit from application\n", File.ReadAllText(first));
        Assert.Equal(first.Replace(".txt", "(new).txt"), WriterOfOrvanLogsToFile.Instance!.LogFile);
        Assert.False(File.Exists(old));
    }

    private static string Describe(OutsideCall call) => $"{call.Provider.GetType().Name} {call.Name}";

    private static JsonNode? CreatePlan(string text) => JsonNode.Parse($$"""
        { "template_id": 160, "push_type": 3, "description": "{{text}}", "time": { "template_id": {{(int)FormulaType.FormulaFloat}}, "value": 90.9 } }
        """);

    private static StatisticSystem CreateStatistics()
    {
        var statistics = new StatisticSystem();
        statistics.AddStatisticSystem(new FacebookProvider(new AbsentSocialSdk()));
        statistics.AddStatisticSystem(new FirebaseProvider(_ => { }));
        statistics.AddStatisticSystem(new AppMetricaProvider(new StatisticSettings()));
        return statistics;
    }

    private static LogData CreateEventEntry(int eventId) =>
        new() { Params = { ["event_id"] = eventId, ["template_id"] = (int)UserLogType.LogEvent } };

    private static string ReadUpload(string path)
    {
        using var zip = ZipFile.OpenRead(path);
        using var text = new StreamReader(zip.GetEntry("content.txt")!.Open());
        return text.ReadToEnd();
    }
}
