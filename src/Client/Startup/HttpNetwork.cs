using Client.Framework.Resources;
using Engine.Loop;
using Systems.Contracts;

namespace Client.Startup;

public sealed class HttpNetwork : INetwork
{
    /// <summary>The first request of a process is slow, so it is made in the background while the window opens.</summary>
    public static async Task WarmUp(Uri server)
    {
        try
        {
            using var answer = await GameHttp.Client.GetAsync(server);
        }
        catch (HttpRequestException)
        {
            // The start-up will send its own request and report any failure.
        }
    }

    public INetworkDownloader CreateDownloader(GameLoop loop) => new ResourceDownloader(loop, "");

    public IServerSender CreateSender(GameLoop loop, ISerializator serializator, ICoroutineProvider provider, ISenderSettings settings) =>
        new ServerSender(loop, serializator, provider, settings);

    public Task<HttpResponseMessage> PostForm(Uri address, HttpContent form, CancellationToken cancellation) =>
        GameHttp.Client.PostAsync(address, form, cancellation);
}
