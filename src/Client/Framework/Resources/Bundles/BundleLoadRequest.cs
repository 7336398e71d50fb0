/*
 * Opens one bundle for many callers. Load checks and reads the file on a worker thread, while a
 * coroutine on the loop waits for it and then opens the bundle and answers those queued by
 * SubscribeLoaded. Once the bundle is open, new subscribers are answered at once. Dispose closes
 * it and drops the queue without a callback.
 */
using Engine.Assets;
using Engine.Loop;

namespace Systems.Resource.Core.Remote;

/// <summary>A bundle that is open or being opened, shared by all requests for its assets.</summary>
public sealed class BundleLoadRequest(GameLoop loop) : IDisposable
{
    private readonly List<(Action<Bundle> Loaded, Action<Exception> Failed)> _waiting = [];

    public Bundle? Bundle { get; private set; }

    /// <summary>
    /// True only from Load until the reading has finished or Dispose is called, so it is false for
    /// a bundle that is open.
    /// </summary>
    public bool IsLoad { get; private set; }

    /// <summary>Whether assets can no longer be loaded from it.</summary>
    public bool Removed => !IsLoad && Bundle is not { IsOpen: true };

    private BundleShelf Bundles => loop.Assets.Bundles;

    /// <param name="md5">The file's MD5 according to the manifest.</param>
    public void Load(string id, string bundlePath, string? md5)
    {
        IsLoad = true;
        var reading = loop.Track(Task.Run(() =>
        {
            BundleChecksum.CheckFile(bundlePath, md5);
            return Engine.Assets.Bundle.Read(id, bundlePath, EngineLog.Error);
        }));
        loop.Start(Wait());

        IEnumerator<Wait?> Wait()
        {
            // The full name is needed because the local function Wait hides the type.
            yield return Engine.Loop.Wait.Until(() => reading.IsCompleted);
            // Dispose clears the flag, and the result of a reading still under way is then
            // dropped.
            if (IsLoad)
            {
                Finish(reading);
            }
        }
    }

    public void SubscribeLoaded(Action<Bundle> loaded, Action<Exception> failed)
    {
        if (Bundle is { IsOpen: true } bundle)
        {
            loaded(bundle);
        }
        else
        {
            _waiting.Add((loaded, failed));
        }
    }

    /// <summary>Assets already loaded from the bundle stay usable.</summary>
    public void Dispose()
    {
        IsLoad = false;
        _waiting.Clear();
        if (Bundle != null)
        {
            Bundles.Close(Bundle, withObjects: false);
            Bundle = null;
        }
    }

    private void Finish(Task<Bundle> reading)
    {
        IsLoad = false;
        // Copied and emptied first, since a callback may subscribe again and change the list
        // during the walk.
        var waiting = _waiting.ToList();
        _waiting.Clear();
        if (reading.IsCompletedSuccessfully)
        {
            Bundle = Bundles.Open(reading.Result);
        }

        foreach (var (loaded, failed) in waiting)
        {
            EngineLog.Guard(() =>
            {
                if (Bundle != null)
                {
                    loaded(Bundle);
                }
                else
                {
                    // The task wraps its error in an AggregateException; callers get the inner
                    // one, such as the InvalidDataException for a wrong MD5.
                    failed(reading.Exception!.InnerException!);
                }
            });
        }
    }
}
