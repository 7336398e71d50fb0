/*
 * Downloads one URL per call to a file or to memory, and reports progress and the result through
 * callbacks. Both public methods start a Transfer; they differ in the stream it fills and in the
 * result they build at the end. A Transfer has two halves: Run fetches on the thread pool, while
 * the coroutine Watch polls it each frame and calls progress and done from the game loop. They
 * share _progress during the run; Fault and Md5 are read only once the task has completed. A null
 * Fault means success.
 */
using System.Buffers;
using System.Security.Cryptography;
using System.Text;
using Engine.Loop;
using Systems.Common;
using Systems.Contracts;

namespace Client.Framework.Resources;

/// <summary>Downloads files unchanged. Retrying is up to the caller.</summary>
/// <param name="patienceSeconds">The download fails if the server sends nothing for this long.</param>
public sealed class ResourceDownloader(GameLoop loop, string basePath, double patienceSeconds = 10) : INetworkDownloader
{
    private readonly TimeSpan _patience = TimeSpan.FromSeconds(patienceSeconds);

    /// <summary>
    /// An existing file at tempPath is overwritten, and deleted again when a transfer that opened
    /// it fails or is cancelled.
    /// </summary>
    public IDisposable DownloadFileToDisk(string uri, string tempPath, Action<float> progress, Action<ILoadDiskResult> action)
    {
        var url = basePath + uri;
        // The stream is opened inside Run, not here, so a failure to open it becomes a Fault like
        // a network error.
        return new Transfer(loop, url, _patience, () => new FileStream(tempPath, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0), progress, "Send Data. url = " + url, transfer =>
        {
            if (transfer.Fault is { } fault)
            {
                Report($"Responce url = {url} error = {fault}");
                action(Result.CreateError(fault));
                return;
            }

            LogUtility.Info("Responce Data Complete", LogSystemType.SystemNetwork);
            action(new Result { FileName = tempPath, Md5 = transfer.Md5 });
        });
    }

    public IDisposable DownloadFileToMem(string uri, Action<float> progress, Action<ILoadMemResult> action)
    {
        var url = basePath + uri;
        var body = new MemoryStream();
        return new Transfer(loop, url, _patience, () => body, progress, "Send Message. url = " + url, transfer =>
        {
            // ToArray still works although Run has disposed the stream by now.
            var bytes = body.ToArray();
            var message = Encoding.UTF8.GetString(bytes);
            // A zero byte marks binary data, of which just the size is logged: the bytes 65, 0, 66
            // give "3 bytes".
            var readable = bytes.Contains((byte)0) ? $"{bytes.Length} bytes" : message;
            if (transfer.Fault is { } fault)
            {
                Report($"Responce uri = {url} error = {readable} {fault}");
                action(Result.CreateError(fault));
                return;
            }

            LogUtility.Info("Responce Message = " + readable, LogSystemType.SystemNetwork);
            action(new Result { Bytes = bytes, Message = message });
        });
    }

    private static void Report(string message) => ErrorHandler.HandleError(new NetworkError(message));

    /// <summary>
    /// Serves both interfaces: a disk result fills FileName and Md5, a memory result Bytes and
    /// Message. Error can be set only through CreateError, which leaves the rest null.
    /// </summary>
    public sealed class Result : ILoadDiskResult, ILoadMemResult
    {
        public IError? Error { get; private init; }

        public byte[]? Bytes { get; init; }

        public string? Message { get; init; }

        public string? FileName { get; init; }

        public string? Md5 { get; init; }

        public static Result CreateError(string webRequestError) => new() { Error = new NetworkError(webRequestError) };
    }

    public sealed record NetworkError(string Message) : IError
    {
        public long Code => 0;

        public string Name => "";

        public string StackTrace => "";

        public object? Data => null;

        public override string ToString() => $"Code = {Code}, Name = {Name}, Message = {Message}, Data = {Data}, StackTrace = \n{StackTrace}";
    }

    /// <summary>Runs on other threads; a coroutine reports its state to the game. It reports nothing after it is disposed.</summary>
    private sealed class Transfer : IDisposable
    {
        private readonly GameLoop _loop;
        private readonly string _url;
        private readonly TimeSpan _patience;
        private readonly Func<Stream> _open;
        private readonly CancellationTokenSource _stop = new();
        private readonly Routine _watch;
        private float _progress;

        public Transfer(
            GameLoop loop, string url, TimeSpan patience, Func<Stream> open, Action<float> progress, string announcement, Action<Transfer> done)
        {
            _loop = loop;
            _url = url;
            _patience = patience;
            _open = open;
            // Started last, because the coroutine and Run read the fields above.
            _watch = _loop.Start(Watch(progress, announcement, done));
        }

        public string? Fault { get; private set; }

        public string? Md5 { get; private set; }

        public void Dispose()
        {
            // Stopping the coroutine keeps done from being called; the token then ends the fetch,
            // and Run deletes a partial file.
            _watch.Stop();
            _stop.Cancel();
        }

        private IEnumerator<Wait?> Watch(Action<float> progress, string announcement, Action<Transfer> done)
        {
            progress(0);
            LogUtility.Info(announcement, LogSystemType.SystemNetwork);
            var running = _loop.Track(Task.Run(Run));
            while (!running.IsCompleted)
            {
                yield return Wait.NextFrame;
                progress(Volatile.Read(ref _progress));
            }

            done(this);
        }

        private async Task Run()
        {
            Stream? target = null;
            // Linked to _stop, so one token ends the fetch both on Dispose and when the time runs
            // out.
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token);
            try
            {
                patience.CancelAfter(_patience);
                // A download cancelled before its task began must not create or empty the file.
                _stop.Token.ThrowIfCancellationRequested();
                // Leaving this block closes the file before the deletion below, which still needs
                // target for the name.
                await using (target = _open())
                {
                    await Fetch(target, patience);
                }
            }
            catch (OperationCanceledException)
            {
                // Also reached when the download was cancelled, in which case the fault is never reported.
                Fault = $"The server has sent nothing for {_patience.TotalSeconds} s";
            }
            catch (Exception fault)
            {
                Fault = fault.Message;
            }

            // A reload may have emptied the folder already.
            if (Fault != null && target is FileStream file && File.Exists(file.Name))
            {
                File.Delete(file.Name);
            }
        }

        private async Task Fetch(Stream target, CancellationTokenSource patience)
        {
            using var response = await GameHttp.Client.GetAsync(_url, HttpCompletionOption.ResponseHeadersRead, patience.Token);
            await using var body = await response.Content.ReadAsStreamAsync(patience.Token);
            using var hash = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
            var buffer = ArrayPool<byte>.Shared.Rent(1 << 17);
            long received = 0;
            for (int count; (count = await body.ReadAsync(buffer, patience.Token)) > 0;)
            {
                // Each chunk restarts the clock, so the limit is on silence, not on the total:
                // with 10 s, a chunk every 3 s can go on for minutes, while a gap of 10 s fails.
                patience.CancelAfter(_patience);
                // The rented buffer can be larger than asked for, so only its first count bytes
                // are valid.
                hash.AppendData(buffer, 0, count);
                await target.WriteAsync(buffer.AsMemory(0, count), patience.Token);
                received += count;
                // 131072 of 524288 bytes give 0.25. Without a known length the progress stays 0.
                Volatile.Write(ref _progress, response.Content.Headers.ContentLength is { } whole and > 0 ? (float)received / whole : 0);
            }

            ArrayPool<byte>.Shared.Return(buffer);
            Md5 = Convert.ToHexStringLower(hash.GetHashAndReset());
            // Checked after the body was read, so that DownloadFileToMem can log what the server
            // sent with the error status.
            if (!response.IsSuccessStatusCode)
            {
                Fault = GameHttp.Describe(response);
            }
            else if (target is FileStream file)
            {
                // After a power cut, a file of the cache must not have holes.
                file.Flush(flushToDisk: true);
            }
        }
    }
}
