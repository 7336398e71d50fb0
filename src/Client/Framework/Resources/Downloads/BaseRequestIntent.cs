/*
 * Runs one network download for several records and hands them the result. Start begins an attempt
 * through StartLoad, which the disk and memory variants implement. The outcome arrives in Finish,
 * which completes the records, informs the starter through stopped, then raises Error or runs the
 * callbacks. DropRequest abandons an attempt without counting it, and the same intent can be
 * started again. _stopped is non-null only while an attempt runs.
 */
using Client.Framework.Resources;
using Systems.Common;
using Systems.Contracts;

namespace Systems.Resource.Core.Remote;

/// <summary>One download shared by all requests for the same resource.</summary>
public abstract class BaseRequestIntent<T>(T data) : IIntent
    where T : ILoadData
{
    private readonly List<(T Data, Action? Loaded)> _records = [];
    private Action<bool>? _stopped;
    private IDisposable? _loadDispose;
    private int _start;

    public event Action<int, float>? OnProgress;

    public event Action<IError>? Error;

    public int Priority => data.Data.Priority;

    public int Tryes { get; private set; }

    public float Progress { get; private set; }

    protected LoadData Data => data.Data;

    public virtual long GetSize() => data.Data.TotalBytes;

    public void Attach(T record, Action? loaded) => _records.Add((record, loaded));

    public void Start(INetworkDownloader factory, Action<bool> stopped)
    {
        Tryes++;
        Progress = 0;
        _stopped = stopped;
        // Each attempt gets its own number, so a late response to attempt 1 is ignored while
        // attempt 2 runs, although _stopped is set again by then.
        var start = ++_start;
        var load = StartLoad(factory, progress => Progress = progress, (error, complete) =>
        {
            // Ignore a response that arrives after the download was preempted.
            if (start == _start && _stopped != null)
            {
                Finish(error, complete);
            }
        });
        // StartLoad may report its result before it returns. The handle is then out of date and
        // must not be stored, least of all over that of a newer attempt.
        if (start == _start && _stopped != null)
        {
            _loadDispose = load;
        }
    }

    public void DropRequest()
    {
        if (_stopped != null)
        {
            // Cleared before Dispose, so a callback raised by the cancellation is ignored.
            _stopped = null;
            Tryes--;
            _loadDispose?.Dispose();
            _loadDispose = null;
        }
    }

    public void ReportProgress() => OnProgress?.Invoke(Tryes, Progress);

    public void Fail(IError error) => _records.ForEach(record => record.Data.Fail(error));

    public void Dispose()
    {
        DropRequest();
        OnProgress = null;
        Error = null;
    }

    /// <param name="finished">Receives an error, or an action that passes the data to a record.</param>
    protected abstract IDisposable StartLoad(INetworkDownloader factory, Action<float> progress, Action<IError?, Action<T>> finished);

    private void Finish(IError? error, Action<T> complete)
    {
        var stopped = _stopped!;
        _stopped = null;
        _loadDispose = null;
        try
        {
            if (error == null)
            {
                _records.ForEach(record => complete(record.Data));
            }
        }
        catch (Exception exception)
        {
            // One record that rejects the data fails the attempt for all of them, so a retry goes
            // through the whole list again.
            error = ErrorCreator.CreatPostProcessError(exception);
        }

        // The starter must see this attempt as ended before the Error handler queues the same
        // intent again.
        stopped(error == null);
        if (error != null)
        {
            Error?.Invoke(error);
            return;
        }

        foreach (var (record, loaded) in _records)
        {
            Notify(record, loaded);
        }
    }

    private static void Notify(T record, Action? loaded)
    {
        // An exception from one callback must not keep the remaining records from being notified.
        try
        {
            loaded?.Invoke();
        }
        catch (Exception exception)
        {
            LogHandler.Log($"Error while finalizaing resource load {record.Data.Url}: {exception.Message} \n {exception.StackTrace}", LogPriority.Info, LogSystemType.Default);
        }
    }
}

public sealed class DiskRequestIntent(ILoadDiskData data, string dataFolder) : BaseRequestIntent<ILoadDiskData>(data)
{
    protected override IDisposable StartLoad(INetworkDownloader factory, Action<float> progress, Action<IError?, Action<ILoadDiskData>> finished)
    {
        var path = RemoteCacheProvider.CreateTempPath(dataFolder);
        return factory.DownloadFileToDisk(Data.Url, path, progress, result => finished(result.Error, record => Complete(record, path, result.Md5)));
    }

    private void Complete(ILoadDiskData record, string path, string? md5)
    {
        try
        {
            BundleChecksum.Check(Data.Url, Data.Md5, md5);
            record.CompleteLoad(path);
        }
        catch
        {
            // The rethrown exception reaches Finish and makes the attempt a failure. The next
            // attempt writes to a new path.
            File.Delete(path);
            throw;
        }
    }
}

public sealed class MemRequestIntent(ILoadMemData data) : BaseRequestIntent<ILoadMemData>(data)
{
    /// <summary>
    /// Known only after a download has succeeded; 0 until then.
    /// </summary>
    private int _size;

    public override long GetSize() => _size;

    protected override IDisposable StartLoad(INetworkDownloader factory, Action<float> progress, Action<IError?, Action<ILoadMemData>> finished) =>
        factory.DownloadFileToMem(Data.Url, progress, result => finished(result.Error, record =>
        {
            _size = result.Bytes!.Length;
            record.CompleteLoad(result.Bytes);
        }));
}
