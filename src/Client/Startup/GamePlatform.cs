using Client.Framework.Resources;
using Systems.Contracts;
using TurnBasedLogic.Core;

namespace Client.Startup;

/// <summary>What the game must know of the program and the machine around it. It outlives every reload.</summary>
public sealed class GamePlatform
{
    /// <summary>The system's language, as <c>ru</c>.</summary>
    public string Language { get; init; } = "en";

    public HostEnvironment Environment { get; init; } = new();

    /// <summary>The address of the server that the program has started itself, for a game whose settings name none.</summary>
    public Task<Uri>? OwnServer { get; init; }

    /// <summary>The design data for the first start, if the program has begun to read them before there was a window.</summary>
    public Task<DesignData>? DesignData { get; set; }

    public INetwork Network { get; init; } = new HttpNetwork();

    /// <summary>A command has failed, so that the next start goes on from the last saved state.</summary>
    internal bool HasCommandFailed { get; set; }
}

/// <summary>How the game reaches its servers.</summary>
public interface INetwork
{
    INetworkDownloader CreateDownloader();

    IServerSender CreateSender(ISerializator serializator, ICoroutineProvider provider, ISenderSettings settings);
}

public sealed class HttpNetwork : INetwork
{
    /// <summary>The first request of a process takes long; made while the window opens, nobody waits for it.</summary>
    public static async Task Greet(Uri server)
    {
        try
        {
            using var answer = await GameHttp.Client.GetAsync(server);
        }
        catch (HttpRequestException)
        {
            // The start-up will ask again, and tell.
        }
    }

    public INetworkDownloader CreateDownloader() => new ResourceDownloader("");

    public IServerSender CreateSender(ISerializator serializator, ICoroutineProvider provider, ISenderSettings settings) =>
        new ServerSender(serializator, provider, settings);
}
