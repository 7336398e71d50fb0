using Client.Framework.Resources;
using Systems.Contracts;

namespace Client.Startup;

/// <summary>How the game reaches its servers.</summary>
public interface INetwork
{
    INetworkDownloader CreateDownloader();

    IServerSender CreateSender(ISerializator serializator, ICoroutineProvider provider, ISenderSettings settings);

    Task<HttpResponseMessage> PostForm(Uri address, HttpContent form, CancellationToken cancellation);
}
