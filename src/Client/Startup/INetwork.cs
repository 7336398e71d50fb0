/*
 * Separates the start-up from real HTTP: GamePlatform holds one implementation across reloads,
 * HttpNetwork by default, and the transports are created for a given game loop.
 */
using Client.Framework.Resources;
using Engine.Loop;
using Systems.Contracts;

namespace Client.Startup;

/// <summary>Creates the transports to the servers; tests replace it.</summary>
public interface INetwork
{
    INetworkDownloader CreateDownloader(GameLoop loop);

    IServerSender CreateSender(GameLoop loop, ISerializator serializator, ICoroutineProvider provider, ISenderSettings settings);

    Task<HttpResponseMessage> PostForm(Uri address, HttpContent form, CancellationToken cancellation);
}
