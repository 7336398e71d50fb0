/*
 * Runs the whole start sequence of the game against a scripted network and checks accounts,
 * uploads, error reports, reloads and the download of design data. Each test has its own temporary
 * folder, and games started one after another in it share preferences and archives, which is how a
 * later start is tested. The network object records what was sent and asked for, and a test
 * changes its Answer, Files or IsSilent before the step that should meet them. Time passes only as
 * a test starts or advances the game, so delays and retries are counted in game time.
 */
using System.Text;
using Base;
using Client.Framework.App;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using Server.Protocol;

namespace Client.Tests.Startup;

/// <summary>The real table of tasks, from the entry to the end.</summary>
public sealed class StartTests : IDisposable
{
    private const string Offer = "data/1.0.0/config.json";
    private const string Archive = "data/1.0.0/content_ru.zip";

    /// <summary>
    /// The design data that come with the game. Newer builds its archives from them, and one test
    /// lengthens them to imitate another version.
    /// </summary>
    private static readonly byte[] Packaged = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "content", "Content", "content_ru.zip"));

    private readonly string _folder = Directory.CreateTempSubdirectory("game").FullName;
    /// <summary>
    /// By default registration succeeds and uploads are accepted. A test that needs a refusal or no
    /// reply at all replaces Answer, where null stands for no reply.
    /// </summary>
    private readonly TestNetwork _network = new()
    {
        Answer = message => message switch
        {
            RegisterMessageRequest => new RegisterMessageResponce { Id = "1001", Secret = "k7Qz" },
            SyncMessageRequest => new SyncMessageResponce { Status = "ok" },
            _ => new ErrorMessageResponce(),
        },
    };

    /// <summary>
    /// The place of the downloaded archive in the game folder, which one test empties or spoils
    /// between two starts.
    /// </summary>
    private string LocalArchive => Path.Combine(_folder, "content_ru.zip");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void TheTasksStartInTheirOrder()
    {
        using var game = new TestGame(_folder).Start();

        // The rows only group the tasks for reading. They are flattened for the comparison, so the
        // order within a row is checked as well.
        string[][] steps =
        [
            ["InitCommonComponentsTask"],
            ["InitTransactionServiceTask"],
            ["InitGuiServiceTask", "InitTutorialServiceTask"],
            ["LoadSettingsTask", "PreloadViewsTask"],
            ["AuthTask", "CreatePluginsTask", "InitResourceServiceTask", "LoadStaticTask"],
            ["InitLogicTask"],
            ["CacheResourcesTask", "InitCounterTask", "InitOtherServicesTask", "InitPluginServiceTask"],
            ["CreateModelsTask"],
            ["CreateExplorerTask"],
            ["StartSessionTask"],
            ["FinishInitTask"],
        ];
        const string Mark = "[SystemInit]: Start init task: ";
        Assert.Equal(steps.SelectMany(step => step), game.Lines.Where(line => line.StartsWith(Mark)).Select(line => line[Mark.Length..]));
        Assert.DoesNotContain(game.Log, entry => entry.Level is LogLevel.Exception or LogLevel.Error);
    }

    [Fact]
    public void EveryDependencyHandsOverItsResultsUnlessItOnlyFixesTheOrder()
    {
        var conditions = ReloaderManager.GetData().Conditions;

        // Finds the tasks that are awaited without handing anything over: those among
        // DependedTasks that are no key of Transactions. Such a dependency fixes the order alone,
        // and the three expected ones are listed below.
        var orderOnly = conditions.SelectMany(condition => condition.DependedTasks.Except(condition.Transactions.Keys)
            .Select(awaited => $"{condition.RunTask.Name} after {awaited.Name}"));

        Assert.Equal(
            ["InitGuiServiceTask after InitTransactionServiceTask", "StartSessionTask after CreateExplorerTask", "StartSessionTask after InitOtherServicesTask"],
            orderOnly.Order());
        // A total over all tasks, so a handover added or removed anywhere has to be entered here.
        Assert.Equal(47, conditions.Sum(condition => condition.Transactions.Count));
    }

    [Fact]
    public void AnAccountIsCreatedOnceAndItsSecretIsNeverStoredOrLoggedInPlainText()
    {
        using (var first = new TestGame(_folder, _network).Start())
        {
            // The stored text must differ from the secret, yet Account in the second start must
            // read the plain secret back from it.
            Assert.DoesNotContain("k7Qz", first.Preferences.GetText("secret"));
            Assert.DoesNotContain(first.Lines, line => line.Contains("k7Qz"));
        }

        using var second = new TestGame(_folder, _network).Start();
        // The network is shared by both starts, so a second registration would be counted here.
        Assert.Single(_network.SentOf<RegisterMessageRequest>());
        Assert.Equal(("1001", "k7Qz"), (new Account(second.Preferences).Id, new Account(second.Preferences).Secret));
    }

    /// <summary>
    /// The rows are no reply at all, a refusal without an account, and a refusal with an id but an
    /// empty secret. None of them may count as an account.
    /// </summary>
    [Theory]
    [InlineData(false, null, null)]
    [InlineData(true, null, null)]
    [InlineData(true, "1001", "")]
    public void ARefusedRegistrationIsTriedAgainWithTheNextStart(bool isAnswered, string? id, string? secret)
    {
        _network.Answer = _ => isAnswered ? new RegisterMessageResponce { Status = "refused", Id = id, Secret = secret } : null;
        new TestGame(_folder, _network).Start().Dispose();
        new TestGame(_folder, _network).Start().Dispose();

        // One request from each start shows that the first refusal left nothing behind that passes
        // for a registration.
        Assert.Equal(2, _network.SentOf<RegisterMessageRequest>().Count());
    }

    [Fact]
    public void AServerThatNeverAnswersDelaysTheStartByAFewSeconds()
    {
        _network.IsSilent = true;

        using var game = new TestGame(_folder, _network).Start();

        Assert.InRange(game.Loop.Time.RealSeconds, 0, 6);
    }

    [Fact]
    public void AGameThatCannotSaveStartsAllTheSame()
    {
        // A file stands where a folder is needed, so the game cannot create its own folder below
        // it.
        var file = Path.Combine(_folder, "file");
        File.WriteAllText(file, "no folder can be made below it");

        using var game = new TestGame(Path.Combine(file, "game"), _network).Start();

        Assert.DoesNotContain(game.Log, entry => entry.Level == LogLevel.Exception);
    }

    [Fact]
    public void TheStateIsUploadedWithItsSignature()
    {
        // Pins the signature for fixed arguments. A change in how it is made, or in the order of
        // its parts, shows up here.
        Assert.Equal("8fc58f7511a2d3d84792f0e82f588533", SyncMessageRequest.Create("1001", "k7Qz", "0123456789abcdef0123456789abcdef", """{"level":3}""").MD5Secret);

        using var game = new TestGame(_folder, _network).Start();
        // Long enough for more than one upload, so the first and the last message can be compared.
        game.Advance(120);
        var sent = _network.SentOf<SyncMessageRequest>().ToList();

        // A new player has nothing to save when the first upload begins.
        Assert.Equal(("", game.Preferences.GetText("stateProd")), (sent[0].Data, sent[^1].Data));
        // The signature is replaced by "x", which leaves the names, order and values of the other
        // fields to be compared exactly.
        Assert.Equal("""{"Id":"1001","Data":"","MD5Secret":"x","Action":"save"}""", Json.Write(sent[0]).Replace(sent[0].MD5Secret, "x"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFailedUploadIsSentAgain(bool isRefused)
    {
        using var game = new TestGame(_folder, _network).Start();
        game.Advance(120);
        // Forgets the uploads that went well, so that only those after the failure are counted.
        _network.Sent.Clear();
        // Either the server replies with an error or no reply comes. Both must lead to another
        // attempt.
        _network.Answer = _ => isRefused ? new SyncMessageResponce { Error = "no" } : null;
        Commands(game).SetSession(LogSessionType.LockScreen);
        game.Advance(300);

        Assert.True(_network.SentOf<SyncMessageRequest>().Count() > 2);
        // The attempts must all carry the same data, namely the state with the session record that
        // the command above added.
        Assert.Single(_network.SentOf<SyncMessageRequest>().Select(message => message.Data).Distinct());
        Assert.Contains("\"type\":3", _network.SentOf<SyncMessageRequest>().First().Data);
    }

    /// <summary>
    /// Each text serves twice: Send picks the command by it, and the failure message must begin
    /// with it.
    /// </summary>
    [Theory]
    [InlineData("SetUnitEquipment(1,99)")]
    [InlineData("Buy(7301,99)")]
    [InlineData("Buy(99)")]
    public void AfterACommandHasFailedNothingIsSavedUntilTheReload(string command)
    {
        using var game = new TestGame(_folder, _network).Start();
        game.Advance(120);
        var saved = game.Preferences.GetText("stateProd");
        _network.Sent.Clear();

        var failure = Assert.Throws<InvalidOperationException>(() => Send(Commands(game)));
        // A valid command after the failed one. Neither it nor the forced update may reach the
        // preferences or the server, because the state can no longer be relied on.
        Commands(game).SetSession(LogSessionType.ErrorProgress);
        SyncStateController.ForceUpdate();
        game.Advance(120);
        Assert.StartsWith("Error command = " + command, failure.Message);
        Assert.Contains(_network.SentOf<ErrorMessageRequest>(), report => report.ErrorMessage == failure.Message);
        Assert.Equal(saved, game.Preferences.GetText("stateProd"));
        Assert.Empty(_network.SentOf<SyncMessageRequest>());

        // Two requests before the next start must bring about one reload: the first start and this
        // one make 2.
        game.Loop.Enter(ReloaderManager.Reload);
        game.Loop.Enter(ReloaderManager.Reload);
        game.Start();
        Assert.Equal(2, game.Starts);
        // After the reload, saving works again, and so do the uploads checked below.
        Assert.Contains("\"type\":5", game.Preferences.GetText("stateProd"));
        game.Advance(120);
        Assert.NotEmpty(_network.SentOf<SyncMessageRequest>());

        void Send(ICommands commands)
        {
            switch (command)
            {
                case "Buy(7301,99)":
                    commands.Buy(7301, 99);
                    break;
                case "Buy(99)":
                    commands.Buy(99);
                    break;
                default:
                    commands.SetUnitEquipment(1, 99);
                    break;
            }
        }
    }

    [Fact]
    public void AReloadEndsEveryServiceAndKeepsTheGame()
    {
        using var game = new TestGame(_folder, _network).Start();
        // Its Dispose throws. The reload must carry on past it, and no entry at the level
        // Exception may appear.
        game.Services.AddDisposebleObject(new Stubborn(), 3);
        // The names before the reload. The comparison afterwards would show a lost object as well
        // as one created twice.
        var objects = game.Loop.Scenes.Lasting.Roots.Select(root => root.Name).ToList();
        Commands(game).SetSettingsSoundOff(true);
        var steps = 0;
        game.Loop.Start(Step());

        // The reload is not asked for directly here; it follows from the long pause.
        game.Loop.Pause(true);
        game.Loop.Advance(100000);
        game.Loop.Pause(false);
        game.Start();

        Assert.Equal(objects, game.Loop.Scenes.Lasting.Roots.Select(root => root.Name));
        Assert.True(Context(game).State.SettingsState.SoundOff.Value);
        // The counter must have run at least once but stop with the reload. Had it survived, the
        // steps of the new start would push it past 3.
        Assert.InRange(steps, 1, 3);
        Assert.DoesNotContain(game.Log, entry => entry.Level == LogLevel.Exception);

        // Never ends by itself, so only the loop can stop it.
        IEnumerator<Wait?> Step()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
    }

    [Fact]
    public void ExceptionsAreReportedImmediatelyAndErrorsInBatches()
    {
        using var game = new TestGame(_folder, _network).Start();
        _network.Sent.Clear();

        EngineLog.Exception(new IOException("lost"));
        // Twelve errors go out in groups of five. With the exception, which does not wait, the
        // reports number 1 + 5 = 6, then 11, and then 13 with the last two.
        for (var number = 0; number < 12; number++)
        {
            ErrorUtility.SendError($"error {number}");
        }

        game.Advance(0.25);
        Assert.Equal(["IOException: lost", "error 0", "error 1", "error 2", "error 3", "error 4"], Reports());
        game.Advance(5);
        Assert.Equal(11, Reports().Count());
        game.Advance(5);
        Assert.Equal(13, Reports().Count());

        IEnumerable<string> Reports() => _network.SentOf<ErrorMessageRequest>().Select(report => report.ErrorMessage);
    }

    [Fact]
    public void NewerDesignDataAreUsedInTheSameStartAndFetchedOnce()
    {
        // The same start that finds the offer must already use the data, not only the one after
        // it.
        ServeArchive(5, Newer("42.0.0"));

        using (var game = new TestGame(_folder, _network).Start())
        {
            Assert.Equal("42.0.0", VersionOf(game));
        }

        using var next = new TestGame(_folder, _network).Start();
        Assert.Equal("42.0.0", VersionOf(next));
        // Counts the archives asked for in both starts. The second sees the same time in the offer
        // and must not fetch again.
        Assert.Single(_network.Asked, address => address.EndsWith(".zip"));
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("cut")]
    [InlineData("no archive")]
    public void AnIncompleteDownloadIsRetriedOnTheNextStart(string fault)
    {
        // The archive is absent, lacks its last 5000 bytes, or is a web page in place of an
        // archive.
        ServeArchive(5, fault switch { "missing" => null, "cut" => Newer("42.0.0")[..^5000], _ => "<html>"u8.ToArray() });
        using (var game = new TestGame(_folder, _network).Start())
        {
            // The data that came with the game are used when the download is of no use.
            Assert.Equal("1.0.0", VersionOf(game));
            Assert.Contains("\"type\":9", game.Preferences.GetText("stateProd"));
        }

        // The offer keeps its time of 5, so the archive is fetched again only if the failed
        // download was not recorded as done.
        ServeArchive(5, Newer("42.0.0"));
        using var next = new TestGame(_folder, _network).Start();
        Assert.Equal("42.0.0", VersionOf(next));
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("damaged")]
    [InlineData("from another version of the game")]
    public void AnUnusableArchiveIsReplacedAndTheNewestDownloadedAgain(string fault)
    {
        ServeArchive(5, Newer("42.0.0"));
        new TestGame(_folder, _network).Start().Dispose();
        switch (fault)
        {
            case "missing":
                File.Delete(LocalArchive);
                break;
            case "damaged":
                File.WriteAllText(LocalArchive, fault);
                break;
            default:
                // One byte more makes the packaged data differ from those the game has, as if the
                // archive had been linked to another version of it.
                DesignData.Link(_folder, "ru", [.. Packaged, 0]);
                break;
        }

        // With no network to help, the start must notice the unusable archive and fall back on the
        // packaged data.
        using (var offline = new TestGame(_folder).Start())
        {
            Assert.Equal("1.0.0", VersionOf(offline));
        }

        // The offer is unchanged since the first download, yet the archive must be fetched again
        // because the local one was given up.
        using var next = new TestGame(_folder, _network).Start();
        Assert.Equal("42.0.0", VersionOf(next));
    }

    [Fact]
    public void EachLanguageFetchesItsOwnData()
    {
        ServeArchive(5, Newer("42.0.0"));
        new TestGame(_folder, _network).Start().Dispose();
        new TestGame(_folder, _network, "en").Start().Dispose();

        // The archive of the second language is not served, but asking for it is enough. The first
        // language must not be asked for twice.
        Assert.Equal(["content_ru.zip", "content_en.zip"], _network.Asked.Select(Path.GetFileName).Where(name => name!.EndsWith(".zip")));
    }

    /// <summary>
    /// The client knows more servers than there are conditions, so two of them share Dev.
    /// </summary>
    [Theory]
    [InlineData(ServerClientType.Prod, ServerType.Prod)]
    [InlineData(ServerClientType.OldRelease, ServerType.Release)]
    [InlineData(ServerClientType.Korduml, ServerType.Dev)]
    [InlineData(ServerClientType.OldDev, ServerType.Dev)]
    public void AddressesAndKeysMatchExistingPlayerFiles(ServerClientType server, ServerType condition)
    {
        using var game = new TestGame(_folder, _network).Start();
        // The address is a pattern: "data" or "upload" takes the place of {0} in the results
        // below.
        var common = new CommonSettings { Data = { [server] = "http://game.test/{0}/" } };
        var build = new DevBuildSettings(game.Preferences, "ru", new PluginCreateSettings(common));
        build.SetServerType(server);
        var settings = new InitSettings(game.Loop, common, build, "1.4.2");

        Assert.Equal(condition, settings.ServerCondition);
        Assert.Equal("http://game.test/data/1.4.2/content_ru.zip", settings.StaticUrl);
        // The double slash belongs to the expected address and must be kept.
        Assert.Equal("http://game.test/upload//bundles/files", settings.BasePath);
        // The language changes after the settings were made, so the address has to be worked out
        // at each reading.
        build.LocaleIndex = "en";
        Assert.Equal("http://game.test/data/1.4.2/content_en.zip", settings.StaticUrl);
        // Written by the start above, whose version is 1.0.0, and not by the settings made here
        // with 1.4.2. Renaming these keys would cut players off from what they have stored.
        Assert.Equal("1.0.0/", game.Preferences.GetText("version"));
        Assert.True(game.Preferences.Has("configs_ProdProd"));
    }

    /// <summary>
    /// The offers are no JSON, a JSON null, a null list, and a list that lacks the language in use.
    /// Each must leave the packaged data in force.
    /// </summary>
    [Theory]
    [InlineData("<html>")]
    [InlineData("null")]
    [InlineData("""{"Files":null}""")]
    [InlineData("""{"Files":{"content_en":{"Time":9}}}""")]
    public void AnEmptyArchiveOfferChangesNothing(string offer)
    {
        _network.Serve(Offer, offer);
        using var game = new TestGame(_folder, _network).Start();
        Assert.Equal("1.0.0", VersionOf(game));
    }

    /// <summary>Cannot be disposed.</summary>
    private sealed class Stubborn : IDisposable
    {
        public void Dispose() => throw new InvalidOperationException("stubborn");
    }

    private void ServeArchive(long time, byte[]? archive)
    {
        // The pattern "T}" meets only the placeholders, not the T of "Time". With time 5, each
        // entry becomes {"Time":5}.
        _network.Serve(Offer, """{"Files":{"content_ru":{"Time":T},"content_en":{"Time":T}}}""".Replace("T}", $"{time}}}"));
        // Removes what an earlier call served, so that null really means an offer without its
        // archive.
        _network.Files.Remove("http://game.test/" + Archive);
        if (archive != null)
        {
            _network.Files["http://game.test/" + Archive] = archive;
        }
    }

    /// <summary>
    /// Makes an archive that differs from the packaged one in its version: reads the JSON entry,
    /// replaces the version text and packs it again under the same name and password. If the
    /// packaged text no longer held exactly "1.0.0" there, the replacement would silently change
    /// nothing.
    /// </summary>
    private static byte[] Newer(string version)
    {
        const string Name = "tmp/content_ru.json";
        var password = CommonSettings.Read(Path.Combine(AppContext.BaseDirectory, "content")).ArchivePassword;
        var text = Encoding.UTF8.GetString(Systems.Utility.ZipFile.ReadEntry(Packaged, Name, password))
            .Replace("\"android_client_version_current\":\"1.0.0\"", $"\"android_client_version_current\":\"{version}\"");
        var archive = new MemoryStream();
        // The zip stream writes its directory when it is closed, so the bytes may be taken only
        // after this block. ToArray still works on the closed memory stream.
        using (var zip = new ICSharpCode.SharpZipLib.Zip.ZipOutputStream(archive) { Password = password })
        {
            zip.PutNextEntry(new(Name) { AESKeySize = 256 });
            zip.Write(Encoding.UTF8.GetBytes(text));
            zip.CloseEntry();
        }

        return archive.ToArray();
    }

    /// <summary>
    /// The version tells the tests which design data are in use: 1.0.0 for the packaged ones,
    /// 42.0.0 for those from Newer.
    /// </summary>
    private static string? VersionOf(TestGame game) => Context(game).Static.SettingsStatic.GameSettings!.AndroidClientVersionCurrent;

    private static ICommands Commands(TestGame game) => Context(game).Commands;

    /// <summary>
    /// Resolved anew at each call, because a reload ends the services and an instance kept from
    /// before would be out of date.
    /// </summary>
    private static IClientLogicContext Context(TestGame game) => game.Services.Resolve<IClientLogicContext>();
}
