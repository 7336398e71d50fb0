using System.Net;

namespace Client.Framework.Resources;

/// <summary>The HTTP connections shared by the whole game.</summary>
internal static class GameHttp
{
    public static HttpClient Client { get; } = new(new SocketsHttpHandler { PooledConnectionLifetime = TimeSpan.FromMinutes(5), Proxy = new OutsideProxy() }) { Timeout = Timeout.InfiniteTimeSpan };

    public static string Describe(HttpResponseMessage response) => $"HTTP/{response.Version} {(int)response.StatusCode} {response.ReasonPhrase}";

    /// <summary>The system proxy, bypassed for the game's own server, which it cannot reach.</summary>
    private sealed class OutsideProxy : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => HttpClient.DefaultProxy.Credentials;
            set => throw new NotSupportedException();
        }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
