/*
 * Stands in for the network by failing each request before the call returns. One object serves as
 * network, downloader and sender, since both factory methods return it. Downloads go through Fail,
 * which hands the callback an error, while Send passes null to its callback or returns a wait that
 * is already over.
 */
using Client.Framework.Resources;
using Systems.Contracts;

namespace Client.Startup;

/// <summary>Answers at once that nobody can be reached.</summary>
public sealed class NoNetwork : INetwork, INetworkDownloader, IServerSender
{
    public INetworkDownloader CreateDownloader() => this;

    public IServerSender CreateSender(ISerializator serializator, ICoroutineProvider provider, ISenderSettings settings) => this;

    public IDisposable DownloadFileToDisk(string uri, string tempPath, Action<float> progress, Action<ILoadDiskResult> action) => Fail(uri, action);

    public IDisposable DownloadFileToMem(string uri, Action<float> progress, Action<ILoadMemResult> action) => Fail(uri, action);

    public ProtocolWaiting<TResponse> Send<TResponse>(IWebRequest<TResponse> request)
        where TResponse : class, IWebResponce => new Unanswered<TResponse>();

    public void Send<TResponse>(IWebRequest<TResponse> request, Action<TResponse?> onAnswer)
        where TResponse : class, IWebResponce => onAnswer(null);

    /// <summary>
    /// The callback runs before the caller receives the returned handle, so it must not count on
    /// that handle being stored.
    /// </summary>
    private static Result Fail(string uri, Action<Result> action)
    {
        var result = new Result(new Framework.App.ErrorUtility.ClientError($"There is no network for {uri}"));
        action(result);
        return result;
    }

    /// <summary>
    /// Serves as both answer and handle; Dispose has nothing to cancel, because the callback has
    /// already run.
    /// </summary>
    private sealed record Result(IError? Error) : ILoadDiskResult, ILoadMemResult, IDisposable
    {
        public string? FileName => null;

        public string? Md5 => null;

        public byte[]? Bytes => null;

        public string? Message => null;

        public void Dispose()
        {
        }
    }

    private sealed class Unanswered<TResponse> : ProtocolWaiting<TResponse>
        where TResponse : class, IWebResponce
    {
        public Unanswered() => (KeepWaiting, HasError) = (false, true);
    }
}
