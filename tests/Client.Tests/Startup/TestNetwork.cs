using System.Text;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Startup;
using Engine.Loop;
using Systems.Contracts;

namespace Client.Tests.Startup;

/// <summary>A fake of both servers, configured by the test.</summary>
internal sealed class TestNetwork : INetwork, INetworkDownloader, IServerSender
{
    /// <summary>What can be fetched, by its address; all else fails.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    public List<string> Asked { get; } = [];

    public List<object> Sent { get; } = [];

    /// <summary>The posted forms: each path with its fields; a file is listed by its name.</summary>
    public List<string> Forms { get; } = [];

    /// <summary>Returns the response to a message; null means failure.</summary>
    public Func<object, object?> Answer { get; set; } = _ => null;

    /// <summary>The server takes messages, but does not answer.</summary>
    public bool IsSilent { get; set; }

    public IEnumerable<T> SentOf<T>() => Sent.OfType<T>();

    public void Serve(string address, string text) => Files["http://game.test/" + address] = Encoding.UTF8.GetBytes(text);

    public INetworkDownloader CreateDownloader(GameLoop loop) => this;

    public IServerSender CreateSender(GameLoop loop, ISerializator serializator, ICoroutineProvider provider, ISenderSettings settings) => this;

    public Task<HttpResponseMessage> PostForm(Uri address, HttpContent form, CancellationToken cancellation)
    {
        var fields = ((MultipartFormDataContent)form).Select(field =>
            $"{field.Headers.ContentDisposition!.Name}={field.Headers.ContentDisposition.FileName ?? field.ReadAsStringAsync().Result}");
        Forms.Add(string.Join(' ', fields.Prepend(address.AbsolutePath)));
        return Task.FromResult(new HttpResponseMessage());
    }

    public IDisposable DownloadFileToDisk(string uri, string tempPath, Action<float> progress, Action<ILoadDiskResult> action) => throw new NotSupportedException();

    public IDisposable DownloadFileToMem(string uri, Action<float> progress, Action<ILoadMemResult> action)
    {
        Asked.Add(uri);
        var result = new Result(Files.GetValueOrDefault(uri), uri);
        if (!IsSilent)
        {
            action(result);
        }

        return result;
    }

    public ProtocolWaiting<TResponse> Send<TResponse>(IWebRequest<TResponse> request)
        where TResponse : class, IWebResponce
    {
        Sent.Add(request);
        return new Waiting<TResponse>(IsSilent, (TResponse?)Answer(request));
    }

    public void Send<TResponse>(IWebRequest<TResponse> request, Action<TResponse?> onAnswer)
        where TResponse : class, IWebResponce => throw new NotSupportedException();

    private sealed class Waiting<TResponse> : ProtocolWaiting<TResponse>
        where TResponse : class, IWebResponce
    {
        public Waiting(bool isSilent, TResponse? answer) => (KeepWaiting, Responce, HasError) = (isSilent, answer, answer == null && !isSilent);
    }

    private sealed class Result(byte[]? bytes, string uri) : ILoadMemResult, IDisposable
    {
        public IError? Error { get; } = bytes == null ? new ErrorUtility.ClientError("404 " + uri) : null;

        public byte[]? Bytes => bytes;

        public string? Message => bytes == null ? null : Encoding.UTF8.GetString(bytes);

        public void Dispose()
        {
        }
    }
}
