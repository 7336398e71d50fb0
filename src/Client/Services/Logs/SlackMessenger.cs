/*
 * Builds multipart forms with the access token and posts them to the chat service. SendLogs and
 * SendFile upload a zipped file and log the outcome, while SendFileMessage and Send drop the
 * result. All of them end in Post, which picks the host, applies the timeout and reports network
 * failures as a result instead of throwing.
 */
using System.Runtime.InteropServices;
using Client.Startup;
using Engine.Loop;
using Systems.Utility;

namespace Client.Services;

/// <summary>Uploads the log file and short messages to the developers' chat service. Without an access token it sends nothing.</summary>
public sealed class SlackMessenger(GameLoop loop, GamePlatform platform, CommonSettings settings)
{
    private const string UploadPath = "/api/files.upload";
    private const string MessagePath = "/api/chat.postMessage";

    private static readonly TimeSpan FileTimeout = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan MessageTimeout = TimeSpan.FromSeconds(15);

    /// <summary>
    /// Open returns the existing writer if there is one for this loop, so messengers of the same
    /// game share one log file.
    /// </summary>
    private readonly WriterOfOrvanLogsToFile _writer = WriterOfOrvanLogsToFile.Open(loop, platform.Environment);

    /// <summary>Identifies the player and the machine.</summary>
    public string GetId() => $"{loop.Preferences.GetText("id")}_{Environment.MachineName}:{RuntimeInformation.OSArchitecture}"
        + $":{loop.Screen.DeviceName}_{RuntimeInformation.OSDescription}.zip";

    public void SendLogs(string? prefix)
    {
        // The writer buffers its lines, so without this the newest ones would be missing from the
        // upload.
        _writer.Flush();
        SendFile(_writer.LogFile, prefix);
    }

    public void SendFile(string filePath, string? prefix)
    {
        if (settings.LogToken == "" || ReadFile(filePath) is not { } text)
        {
            return;
        }

        // Only the first line: logging the whole text would double the file with every upload.
        EngineLog.Log("Send Logs \n" + new StringReader(text).ReadLine());
        var name = prefix + GetId();
        var form = CreateForm(("channels", settings.LogChannel));
        AddFile(form, text, name);
        // Carries the name unchanged, while AddFile replaces quotes in the form's header.
        form.Add(new StringContent(name), "filename");
        loop.Start(LogOutcome(loop.Track(Post(UploadPath, form, FileTimeout))));
    }

    public void SendFileMessage(string message)
    {
        var form = CreateForm(("channel", settings.LogChannel), ("username", GetId()));
        AddFile(form, message, "message");
        _ = Post(UploadPath, form, MessageTimeout);
    }

    public void Send(string message) =>
        _ = Post(MessagePath, CreateForm(("channel", settings.LogChannel), ("username", GetId()), ("text", message)), MessageTimeout);

    private static string? ReadFile(string path)
    {
        try
        {
            return File.ReadAllText(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"The log file cannot be read: {exception.Message}");
            return null;
        }
    }

    // A quote would end the file name in the form's header.
    private static void AddFile(MultipartFormDataContent form, string text, string name) =>
        form.Add(new ByteArrayContent(ZipFile.ZipContents(text)), "file", name.Replace('"', '_'));

    private static IEnumerator<Wait?> LogOutcome(Task<(int Status, string? Error)> request)
    {
        // Waits across frames, so that reading Result below doesn't block the game.
        yield return Wait.Until(() => request.IsCompleted);
        var (status, error) = request.Result;
        if (error == null)
        {
            EngineLog.Log($"Send logs success {status}");
        }
        else
        {
            EngineLog.Error(error);
        }
    }

    private MultipartFormDataContent CreateForm(params ReadOnlySpan<(string Name, string Value)> fields)
    {
        var form = new MultipartFormDataContent { { new StringContent(settings.LogToken), "token" } };
        foreach (var (name, value) in fields)
        {
            form.Add(new StringContent(value), name);
        }

        return form;
    }

    /// <summary>
    /// Takes ownership of the form and disposes it on every path. A null error means success;
    /// status 0 means that no HTTP response was obtained, as after a timeout.
    /// </summary>
    private async Task<(int Status, string? Error)> Post(string path, MultipartFormDataContent form, TimeSpan timeout)
    {
        using (form)
        {
            if (settings.LogToken == "" || GetHost() is not { } host)
            {
                return (0, "No chat service is set up for logs");
            }

            try
            {
                using var cancellation = new CancellationTokenSource(timeout);
                // The paths begin with a slash, so they replace any path that the host address
                // has.
                using var response = await platform.Network.PostForm(new Uri(host, path), form, cancellation.Token).ConfigureAwait(false);
                var status = (int)response.StatusCode;
                // A 200 gives (200, null); a 404 over HTTP/1.1 gives 404 with a text such as
                // "HTTP/1.1 404 Not Found".
                return (status, response.IsSuccessStatusCode ? null : $"HTTP/{response.Version} {status} {response.ReasonPhrase}");
            }
            catch (Exception exception) when (exception is HttpRequestException or OperationCanceledException)
            {
                return (0, exception.Message);
            }
        }
    }

    /// <summary>
    /// A configured address takes precedence. Otherwise the game's own server is used, but only if
    /// its task has already succeeded; it isn't waited for, so a message sent earlier is dropped.
    /// </summary>
    private Uri? GetHost()
    {
        if (settings.LogAddress != "")
        {
            return new Uri(settings.LogAddress);
        }

        return platform.OwnServer is { IsCompletedSuccessfully: true } server ? server.Result : null;
    }
}
