using Client.Framework.Resources;
using Engine.Loop;

namespace Systems.Resource.Core.Remote;

public interface INetworkLoaderSettings
{
    /// <summary>
    /// Speed thresholds in KB per second for two, three and more parallel downloads. The first entry is for one download.
    /// </summary>
    float[] StreamSpeeds { get; }

    int MaxTries { get; }

    bool CheckValidateMd5 { get; }

    /// <summary>The interval between speed measurements, in seconds.</summary>
    float CalculateMaxRequestsDeltaTime { get; }
}

/// <summary>Schedules downloads by priority, running as many in parallel as the connection speed allows.</summary>
public sealed class AdaptiveRequestManager : IDisposable
{
    private readonly GameTime _time;
    private readonly INetworkLoaderSettings _settings;
    private readonly INetworkDownloader _factory;
    private readonly List<IIntent> _waiting = [];
    private readonly List<IIntent> _current = [];
    private int _countStreams = 1;
    private float _countLoadedKBytes;
    private float _loadedTime;
    private bool _dispose;

    public AdaptiveRequestManager(GameLoop loop, INetworkLoaderSettings settings, INetworkDownloader factory)
    {
        _time = loop.Time;
        _settings = settings;
        _factory = factory;
        loop.Start(RunFrames());
        loop.Start(MeasureSpeed());
    }

    /// <summary>May preempt a less urgent download, which goes back into the queue.</summary>
    public void AddIntent(IIntent intent)
    {
        if (_current.Find(running => running.Priority > intent.Priority) is { } displaced)
        {
            Drop(displaced);
            StartIntent(intent);
            intent = displaced;
        }

        Queue(intent);
    }

    public void Dispose()
    {
        _dispose = true;
        foreach (var intent in _waiting.Concat(_current))
        {
            intent.Dispose();
        }

        _waiting.Clear();
        _current.Clear();
    }

    private void Queue(IIntent intent) => _waiting.Insert(_waiting.FindLastIndex(waiting => waiting.Priority <= intent.Priority) + 1, intent);

    private void StartIntent(IIntent intent)
    {
        // Added first, because it may finish within the call.
        _current.Add(intent);
        intent.Start(_factory, hasLoaded =>
        {
            _current.Remove(intent);
            if (hasLoaded)
            {
                _countLoadedKBytes += intent.GetSize() / 1024f;
            }
        });
    }

    private void Drop(IIntent intent)
    {
        _current.Remove(intent);
        intent.DropRequest();
    }

    private IEnumerator<Wait?> RunFrames()
    {
        while (!_dispose)
        {
            while (_current.Count > _countStreams)
            {
                var last = _current[^1];
                Drop(last);
                Queue(last);
            }

            while (_current.Count < _countStreams && _waiting.Count > 0)
            {
                var next = _waiting[0];
                _waiting.RemoveAt(0);
                StartIntent(next);
            }

            foreach (var intent in _current.ToArray())
            {
                // An exception in a subscriber must not stop all downloads.
                EngineLog.Guard(intent.ReportProgress);
            }

            // Added before the wait: a download that ends within the next frame must not count as having taken no time.
            _loadedTime += _current.Count > 0 ? _time.Delta : 0;
            yield return Wait.EndOfFrame;
        }
    }

    private IEnumerator<Wait?> MeasureSpeed()
    {
        while (!_dispose)
        {
            if (_countLoadedKBytes > 0)
            {
                var speed = _countLoadedKBytes / _loadedTime;
                _countStreams = 1 + Math.Max(0, Array.FindLastIndex(_settings.StreamSpeeds, limit => speed > limit));
                EngineLog.Log($"Update count streams. Count kbytes = {_countLoadedKBytes}kbytes, loaded time = {_loadedTime}s, Speed ={speed}kb/s, countStreams = {_countStreams}");
                _countLoadedKBytes = 0;
                _loadedTime = 0;
            }

            yield return Wait.Seconds(_settings.CalculateMaxRequestsDeltaTime);
        }
    }
}
