/*
 * Runs the game over real HTTP against a local server and follows the bundles from the first start
 * to the one that uses them. The server's data and the player's files lie in separate folders
 * below one temporary folder. The four starts of the test share the player folder, so each finds
 * what the earlier ones left, and their order matters.
 */
using Client.Framework.Resources;
using Client.Startup;
using Engine.Loop;
using Server;

namespace Client.Tests.Startup;

/// <summary>The game as it is played: with its own server beside it.</summary>
public sealed class OwnServerTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("game").FullName;
    private readonly Uri _address;
    private LocalServer _server;

    /// <summary>
    /// The address is read once, from the first server. Later games use it too, so a restarted
    /// server has to answer at the same address.
    /// </summary>
    public OwnServerTests()
    {
        _server = StartServer();
        _address = _server.Address;
    }

    public void Dispose()
    {
        // The server keeps its data below this folder, so it must stop before the folder is
        // deleted.
        StopServer();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void AStageLoadsOnceItsBundlesArriveAndTheGameAlsoStartsWithoutThem()
    {
        using (var first = Play().Start())
        {
            Assert.True(new Account(first.Preferences).IsRegistered);
            first.PlayUntil(() => first.Lines.Any(line => line.Contains("Responce Message") && line.Contains("\"Status\":\"ok\"")));
            // Stays in the player's folder and so reaches the starts that follow.
            first.Preferences.SetNumber("MaybeLoad", 1);
        }

        StopServer();
        using (var alone = Play().Start())
        {
            // Without a server the bundles are still wanted, and errors may be logged, but no
            // exception.
            Assert.True(alone.Services.Resolve<IResourceService>().NeedViewDownload.Value);
            Assert.DoesNotContain(alone.Log, entry => entry.Level == LogLevel.Exception);
        }

        _server = StartServer();
        using (var fetching = Play().Start())
        {
            fetching.PlayUntil(() => fetching.Lines.Any(line => line.Contains("Finish download")));
        }

        // The download ended in the start before; this one must find the bundles in place, and
        // here logged errors count as failures too.
        using var next = Play().Start();
        Assert.False(next.Services.Resolve<IResourceService>().NeedViewDownload.Value);
        Assert.Contains(next.Lines, line => line.Contains("Finish cache"));
        Assert.DoesNotContain(next.Log, entry => entry.Level is LogLevel.Exception or LogLevel.Error);
    }

    private TestGame Play() => new(Path.Combine(_folder, "player"), new HttpNetwork(), server: _address);

    private LocalServer StartServer() => LocalServer.StartAsync(new ServerOptions
    {
        DataFolder = Path.Combine(_folder, "server"),
        ContentFolder = Path.Combine(AppContext.BaseDirectory, "content"),
        Version = "1.0.0",
    }).Result;

    private void StopServer() => _server.DisposeAsync().AsTask().Wait();
}
