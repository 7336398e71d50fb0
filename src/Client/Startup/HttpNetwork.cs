using Client.Framework.Resources;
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

    public INetworkDownloader CreateDownloader() => new ResourceDownloader("");

    public IServerSender CreateSender(ISerializator serializator, ICoroutineProvider provider, ISenderSettings settings) =>
        new ServerSender(serializator, provider, settings);

    public Task<HttpResponseMessage> PostForm(Uri address, HttpContent form, CancellationToken cancellation) =>
        GameHttp.Client.PostAsync(address, form, cancellation);
}
