/*
 * Posts requests as JSON to the game server and turns the answers into typed responses. Both Send
 * methods wrap the request in a ProtocolInternalWaiting, and Start runs the DownloadAndDo
 * coroutine for it: Post does the HTTP work on the thread pool, the coroutine waits for it, then
 * Take parses the body or the next try begins. The waiting object ends in SetResponse or Error,
 * which clear KeepWaiting and call the callback, if there is one. _cor and _callOff belong to the
 * request started last, by either Send.
 */
using System.Net.Http.Headers;
using System.Text;
using System.Text.RegularExpressions;
using Engine.Loop;
using Systems.Common;
using Systems.Contracts;

namespace Client.Framework.Resources;

/// <summary>Sends messages as JSON and retries failures immediately.</summary>
public sealed partial class ServerSender(GameLoop loop, ISerializator serializator, ICoroutineProvider provider, ISenderSettings settings)
    : IServerSender
{
    /// <summary>
    /// Limits one try, from connecting to the end of the body; the shared client has no limit of
    /// its own.
    /// </summary>
    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(10);

    private IDisposable? _cor;
    private Action? _callOff;

    public ProtocolWaiting<TResponse> Send<TResponse>(IWebRequest<TResponse> request)
        where TResponse : class, IWebResponce => Start(new ProtocolInternalWaiting<TResponse>(request, serializator, null));

    public void Send<TResponse>(IWebRequest<TResponse> request, Action<TResponse?> onAnswer)
        where TResponse : class, IWebResponce
    {
        // Dispose comes first, so the old coroutine cannot start another try after its request was
        // called off.
        _cor?.Dispose();
        // Cancel the request so that its caller does not wait forever.
        _callOff?.Invoke();
        Start(new ProtocolInternalWaiting<TResponse>(request, serializator, onAnswer));
    }

    private ProtocolInternalWaiting<TResponse> Start<TResponse>(ProtocolInternalWaiting<TResponse> waiting)
        where TResponse : class, IWebResponce
    {
        _callOff = () =>
        {
            // A finished request must not be answered a second time.
            if (waiting.KeepWaiting)
            {
                waiting.Error();
            }
        };
        _cor = provider.StartCoruntine(DownloadAndDo(waiting));
        return waiting;
    }

    private IEnumerator<Wait?> DownloadAndDo<TResponse>(ProtocolInternalWaiting<TResponse> waiting)
        where TResponse : class, IWebResponce
    {
        var url = settings.ApiUrl + waiting.Url;
        // Serialized once, so each try sends the same text even if the request object changes
        // meanwhile.
        var message = waiting.GetRequest();
        // Counts the tries left: a CountTryes of 3 gives 2, 1, 0, thus up to three posts. With 0
        // or less there is still one.
        for (var tries = settings.CountTryes - 1; ; tries--)
        {
            LogUtility.Info($"Send Message. url = {url} message = {message}", LogSystemType.SystemNetwork);
            var sending = loop.Track(Task.Run(() => Post(url, message)));
            yield return Wait.Until(() => sending.IsCompleted);
            // Does not block, as the task is complete; Post has turned network exceptions into a
            // fault.
            var (body, fault) = sending.Result;
            if (fault == null)
            {
                Take(waiting, body);
                yield break;
            }

            if (tries <= 0)
            {
                ErrorHandler.HandleError(new NetworkError($"No connect in server. count try = {tries} \n request = {message} \n error = {Mask(body)} {fault}"));
                waiting.Error();
                yield break;
            }
        }
    }

    private static void Take<TResponse>(ProtocolInternalWaiting<TResponse> waiting, string body)
        where TResponse : class, IWebResponce
    {
        LogUtility.Info("Responce Message = " + Mask(body), LogSystemType.SystemNetwork);
        try
        {
            waiting.SetResponse(body);
        }
        catch (Exception)
        {
            ErrorHandler.HandleError(new NetworkError("No parce server responce. response : \n" + Mask(body)));
            waiting.Error();
        }
    }

    /// <summary>
    /// A null Fault means success. An error status keeps its body, so the final report can show it;
    /// a timeout or exception gives an empty one.
    /// </summary>
    private static async Task<(string Body, string? Fault)> Post(string url, string message)
    {
        using var patience = new CancellationTokenSource(Timeout);
        try
        {
            using var content = new ByteArrayContent(Encoding.UTF8.GetBytes(message));
            content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
            using var response = await GameHttp.Client.PostAsync(url, content, patience.Token);
            var body = await response.Content.ReadAsStringAsync(patience.Token);
            return (body, response.IsSuccessStatusCode ? null : GameHttp.Describe(response));
        }
        catch (OperationCanceledException)
        {
            return ("", $"No answer for {Timeout.TotalSeconds} s");
        }
        catch (Exception fault)
        {
            return ("", fault.Message);
        }
    }

    /// <summary>Masks the account secret, because the log can be uploaded.</summary>
    private static string Mask(string body) => Secret().Replace(body, "$1\"***\"");

    /// <summary>
    /// The value pattern steps over escaped quotes, and the closing quote is optional so that a
    /// body cut off inside the value is masked too.
    /// </summary>
    [GeneratedRegex("""("Secret"\s*:\s*)"(?:[^"\\]|\\.)*"?""", RegexOptions.IgnoreCase)]
    private static partial Regex Secret();

    /// <summary>The server was unreachable or its response was invalid.</summary>
    public sealed class NetworkError(string message) : IError
    {
        public long Code => 440000;

        public string Name => "SimpleError";

        public string Message => message;

        public string StackTrace { get; } = Environment.StackTrace;

        public object? Data => null;

        public override string ToString() => $"Error code = {Code}, name = {Name}, message = {Message}, stackTrace = \n{StackTrace}";
    }
}

internal sealed class ProtocolInternalWaiting<TResponse>(IWebRequest<TResponse> request, ISerializator serializator, Action<TResponse?>? callback) : ProtocolWaiting<TResponse>
    where TResponse : class, IWebResponce
{
    public string Url => request.GetLocalPath();

    public string GetRequest() => serializator.Serialize(request);

    public void SetResponse(string text)
    {
        // Throws before any state changes, so Take can still finish the request through Error.
        Responce = serializator.Deserialize<TResponse>(text) ?? throw new FormatException("The answer is empty");
        KeepWaiting = false;
        callback?.Invoke(Responce);
    }

    /// <summary>
    /// Ends a failed and a called-off request alike: a waiting caller sees HasError, a callback
    /// gets null.
    /// </summary>
    public void Error()
    {
        Responce = null;
        HasError = true;
        KeepWaiting = false;
        callback?.Invoke(null);
    }
}
