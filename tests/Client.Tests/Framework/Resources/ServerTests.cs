/*
 * Runs a real LocalServer on temporary folders and talks to it in two ways. Game messages go
 * through ServerSender, whose answers arrive only while Send plays the loop of the TestRun;
 * malformed requests, uploads and file requests go through a plain HttpClient. The class is also
 * the sender's settings object, so a test can redirect the sender by changing ApiUrl. Query opens
 * the server's database file directly to check or prepare what is stored.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Http.Headers;
using Client.Framework.Resources;
using Client.Startup;
using Client.Tests.Framework.App;
using Microsoft.Data.Sqlite;
using Server;
using Server.Protocol;

namespace Client.Tests.Framework.Resources;

/// <summary>The game's messages and the server that answers them.</summary>
public sealed class ServerTests : IDisposable, ISenderSettings
{
    private const string Salt = "0123456789abcdef0123456789abcdef";

    private readonly TestRun _run = new();
    private readonly TestContent _content = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("server").FullName;
    private readonly ServerSender _sender;
    private LocalServer _server;

    public ServerTests()
    {
        _server = Start();
        _sender = new ServerSender(_run.Loop, new RiziVuderSerializator(), _run.Provider, this);
        // The address is known only once the server runs. The sender reads it through this object,
        // so it can be set after the sender is built.
        ApiUrl = _server.Address + "api/";
    }

    public string ApiUrl { get; private set; }

    private string Logs => Path.Combine(_folder, "logs");

    public int CountTryes => 3;

    public void Dispose()
    {
        // The server goes first, because it uses the database and content folders that are deleted
        // below.
        StopServer();
        _run.End();
        _content.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ADamagedDatabaseIsSetAsideAndTheServerStarts()
    {
        // The server must let go of the database before the test overwrites it with text that is
        // not a database.
        StopServer();
        var path = Path.Combine(_folder, "players.db");
        File.WriteAllText(path, new string('x', 5000));

        _server = Start();

        // The unreadable file is kept under a new name with all its 5000 bytes, and Start has
        // already returned, so a new database took its place.
        Assert.Equal(5000, new FileInfo(path + ".damaged").Length);
    }

    [Fact]
    public void AnAccountOutlivesTheServerAndOnlyItsOwnerCanSave()
    {
        var account = Send(new RegisterMessageRequest()).Responce!;
        var other = Send(new RegisterMessageRequest()).Responce!;
        Assert.NotEqual(account.Id, other.Id);
        // The secret must not reach the log, although the sender logs its messages.
        Assert.DoesNotContain(_run.Log, entry => entry.Text.Contains(account.Secret!));

        StopServer();
        _server = Start();
        // The restarted server has the same address, so the sender needs no new ApiUrl.
        Assert.Equal(ApiUrl, _server.Address + "api/");
        Assert.Equal("ok", Save(account.Id!, account.Secret!, ""));
        Assert.Equal("ok", Save(account.Id!, account.Secret!, """{"level":3}"""));
        Assert.Equal("refused", Save(account.Id!, other.Secret!, "{}"));
        // The id is treated as a value and not as SQL: the save is refused, and the next one shows
        // that the accounts table still exists.
        Assert.Equal("refused", Save("'; DROP TABLE accounts", account.Secret!, "{}"));
        Assert.Equal("ok", Save(other.Id!, other.Secret!, "{}"));
        // An empty state is accepted but does not overwrite the stored one, as the last assertion
        // shows.
        Assert.Equal("ok", Save(account.Id!, account.Secret!, ""));
        Assert.Equal("""{"level":3}""", ReadState(account.Id!));
    }

    [Fact]
    public void OnlyValidReportsAndRatingsAreAccepted()
    {
        Assert.Equal("ok", Send(new ErrorMessageRequest { ErrorMessage = "lost" }).Responce!.Status);
        Assert.Equal("ok", Send(new RatingMessageRequest { Stars = 5 }).Responce!.Status);
        // Five stars is still valid and six is not. A refusal is an ordinary answer with another
        // status, not a failed message.
        Assert.Equal("refused", Send(new RatingMessageRequest { Stars = 6 }).Responce!.Status);
    }

    /// <summary>
    /// An unknown action is well-formed input, so it gets status 200 with an error in the body;
    /// what cannot be parsed or has the wrong content type gets 400. The last case breaks off
    /// before the closing boundary.
    /// </summary>
    [Theory]
    [InlineData("user.php", "application/json", "{\"Action\":", 400)]
    [InlineData("user.php", "application/json", "", 400)]
    [InlineData("user.php", "application/json", "{\"Action\":\"delete\"}", 200)]
    [InlineData("user.php", "text/plain", "{\"Action\":\"create\"}", 400)]
    [InlineData("files.upload", "application/json", "token=letter", 400)]
    [InlineData("files.upload", "multipart/form-data", "token=letter", 400)]
    [InlineData("files.upload", "multipart/form-data; boundary=x", "--x\r\nContent-Disposition: form-data; name=token\r\n\r\nlet", 400)]
    public async Task BadInputGetsAClearError(string path, string type, string body, int status)
    {
        using var client = CreateClient();
        var answer = await client.PostAsync(ApiUrl + "/" + path, new StringContent(body, MediaTypeHeaderValue.Parse(type)), TestContext.Current.CancellationToken);
        Assert.Equal((HttpStatusCode)status, answer.StatusCode);
        // Whatever the status, the body must hold an error text of at least ten characters.
        Assert.Matches("\"Error\":\"[^\"]{10,}", await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken));
    }

    /// <summary>
    /// Browsers add an Origin header to such posts, and send "null" for pages without an origin of
    /// their own, so any Origin is refused even with the right token.
    /// </summary>
    [Theory]
    [InlineData("letter", "", 1)]
    [InlineData("guess", "", 0)]
    [InlineData("letter", "http://somewhere.test", 0)]
    [InlineData("letter", "null", 0)]
    public async Task LogUploadsRequireTheTokenAndAreRefusedToWebPages(string token, string origin, int files)
    {
        await Upload(token, [1, 2, 3], origin);
        // The folder may not exist when no upload was accepted, which counts as no files.
        Assert.Equal(files, Directory.Exists(Logs) ? Directory.GetFiles(Logs).Length : 0);
    }

    [Fact]
    public async Task TheOldestLogsGiveWayToNewOnes()
    {
        for (byte number = 0; number < 4; number++)
        {
            // The first byte identifies the upload. Two logs of 20 MB fit but a third does not, so
            // uploads 0 and 1 are deleted.
            await Upload("letter", [number, .. new byte[20_000_000]]);
        }

        Assert.Equal([2, 3], Directory.GetFiles(Logs).Select(path => (int)File.ReadAllBytes(path)[0]).Order());
    }

    [Fact]
    public async Task SeveralGamesCanSendLogsAtTheSameTime()
    {
        Directory.CreateDirectory(Logs);
        // These 100 MB are more than the server keeps, so all 16 uploads find old files to delete
        // at the same moment, and each must still succeed.
        for (var number = 0; number < 1000; number++)
        {
            await using var old = File.Create(Path.Combine(Logs, $"{number}"));
            old.SetLength(100_000);
        }

        var answers = await Task.WhenAll(Enumerable.Range(0, 16).Select(_ => Upload("letter", [1, 2, 3])));

        Assert.All(answers, status => Assert.Equal(HttpStatusCode.OK, status));
    }

    [Fact]
    public async Task ErrorReportsTakeNoRatingsAway()
    {
        // Each table keeps its newest 1000 rows.
        Query("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 2000) INSERT INTO errors (message) SELECT 'lost' FROM n");
        using var client = CreateClient();
        var options = new ParallelOptions { MaxDegreeOfParallelism = 16, CancellationToken = TestContext.Current.CancellationToken };
        // Even numbers report errors and odd ones send ratings, 1000 of each; one body has the
        // fields for both. The 2000 rows inserted above keep the error table over its limit all
        // the time, while the ratings just reach theirs, so a single rating lost to the trimming
        // of errors would show in the count.
        await Parallel.ForAsync(0, 2000, options, async (number, stop) => await client.PostAsync(
            ApiUrl + (number % 2 == 0 ? "/error.php" : "/rating.php"),
            new StringContent("{\"ErrorMessage\":\"lost\",\"Stars\":5}", MediaTypeHeaderValue.Parse("application/json")),
            stop));

        Assert.Equal((1000L, 1000L), (Query("SELECT count(*) FROM errors"), Query("SELECT count(*) FROM ratings")));
    }

    [Fact]
    public async Task ArchivesAreAsNewAsTheirContent()
    {
        var built = new DateTimeOffset(2026, 5, 4, 3, 2, 0, TimeSpan.Zero);
        var path = Path.Combine(Directory.CreateDirectory(Path.Combine(_content.Folder, "Content")).FullName, "content_ru.zip");
        using (var archive = ZipFile.Open(path, ZipArchiveMode.Create))
        {
            // Zip archives store times in steps of two seconds, so a time with zero seconds comes
            // back unchanged.
            archive.CreateEntry("tmp/content_ru.json").LastWriteTime = built;
        }

        // Set after the archive is closed, since closing writes the file. With the file dated
        // 1970, the expected time can only come from the entry inside.
        File.SetLastWriteTimeUtc(path, DateTime.UnixEpoch);

        using var client = CreateClient();
        var offer = await client.GetStringAsync(_server.Address + "data/1.4.2/config.json", TestContext.Current.CancellationToken);
        Assert.Contains($"\"Time\":{built.ToUnixTimeSeconds()}", offer);
    }

    /// <summary>
    /// The encoded separators keep HttpClient from resolving the ".." itself, so the paths reach
    /// the server as written. The last case asks for a version other than the one the server was
    /// started with.
    /// </summary>
    [Theory]
    [InlineData("upload//bundles/files/..%2F..%2Fsettings.json")]
    [InlineData("upload//bundles/files/..%5C..%5Csettings.json")]
    [InlineData("data/1.4.2/..%2Fsettings.json")]
    [InlineData("data/9.9.9/config.json")]
    public async Task TheServerServesNoOtherFiles(string path)
    {
        using var client = CreateClient();
        Assert.Equal(HttpStatusCode.NotFound, (await client.GetAsync(_server.Address + path, TestContext.Current.CancellationToken)).StatusCode);
    }

    [Theory]
    [InlineData("http://127.0.0.1:1/")]
    [InlineData("nowhere://127.0.0.1/")]
    public void AnUndeliveredMessageIsReportedOnceWithItsAttemptCount(string address)
    {
        // One address refuses the connection and the other has an unknown scheme; both must end in
        // the same way.
        ApiUrl = address;
        var waiting = Send(new RegisterMessageRequest());

        Assert.True(waiting.HasError);
        Assert.Equal(440000, Assert.Single(_run.Errors).Code);
        // The count in the message has run down to 0. All three attempts are logged, but only one
        // error is raised.
        Assert.StartsWith("No connect in server. count try = 0 \n request = {\"Action\":\"create\"}", _run.Errors[0].Message);
        Assert.Equal(3, _run.Log.Count(entry => entry.Text.Contains("Send Message.")));
    }

    [Fact]
    public void ACancelledMessageEndsItsWait()
    {
        var first = _sender.Send(new RegisterMessageRequest());
        RegisterMessageResponce? answer = null;
        _sender.Send(new RegisterMessageRequest(), opened => answer = opened);

        // The loop has not been played since the first message, so the second Send itself ended
        // it, with an error. The second one must still get its answer.
        Assert.True(first.HasError);
        _run.PlayUntil(() => answer != null);
    }

    // A system proxy could not reach the server.
    private static HttpClient CreateClient() => new(new SocketsHttpHandler { UseProxy = false });

    private async Task<HttpStatusCode> Upload(string token, byte[] log, string origin = "")
    {
        using var client = CreateClient();
        if (origin != "")
        {
            client.DefaultRequestHeaders.Add("Origin", origin);
        }

        // The file name tries to climb out of the folder, and its 200 characters take 600 bytes in
        // UTF-8, more than common file systems allow. Accepted logs must end up in the log folder
        // all the same.
        using var form = new MultipartFormDataContent { { new StringContent(token), "token" }, { new ByteArrayContent(log), "file", "../../" + new string('灯', 200) } };
        return (await client.PostAsync(ApiUrl + "/files.upload", form, TestContext.Current.CancellationToken)).StatusCode;
    }

    /// <summary>
    /// Waits until the server has stopped, so callers may touch its files right after.
    /// </summary>
    private void StopServer() => _server.DisposeAsync().AsTask().Wait();

    /// <summary>
    /// Uses the same folders each time, so a second call continues with the data of the stopped
    /// server.
    /// </summary>
    private LocalServer Start() => LocalServer.StartAsync(new ServerOptions { DataFolder = _folder, ContentFolder = _content.Folder, Version = "1.4.2" }).Result;

    private string? Save(string id, string secret, string state) => Send(SyncMessageRequest.Create(id, secret, Salt, state)).Responce!.Status;

    private object? ReadState(string id) => Query("SELECT state FROM accounts WHERE id = " + id);

    private object? Query(string sql)
    {
        // Without pooling the file is closed together with the connection; a pooled one could keep
        // it open and get in the way of deleting the folder.
        using var database = new SqliteConnection($"Data Source={Path.Combine(_folder, "players.db")};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = sql;
        // Gives the first column of the first row, or null without rows; SQLite counts arrive as
        // long.
        return command.ExecuteScalar();
    }

    private ProtocolWaiting<T> Send<T>(IWebRequest<T> message)
        where T : class, IWebResponce
    {
        var waiting = _sender.Send(message);
        // Plays the loop until the message is answered or has failed, so callers that expect a
        // failure must check HasError before they use Responce.
        _run.PlayUntil(() => !waiting.KeepWaiting);
        return waiting;
    }
}
