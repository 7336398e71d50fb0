using Engine.Loop;
using Systems.Contracts;
using Systems.Resource.Core;

namespace Systems.Resource;

public enum ResourceLoadState
{
    Waiting = 0,
    Download = 1,
    LoadInDisk = 2,
    Finished = 3,
    Error = 4,

    /// <summary>The data have arrived, but must still be stored or opened.</summary>
    FinishLoaded = 5,
}

/// <summary>A requested load. Wait for it, then check for an error.</summary>
public abstract class ResourceLoadData : IWaitToken
{
    /// <summary>From 0 to 1.</summary>
    public event Action<float>? Progress;

    public bool KeepWaiting { get; private set; } = true;

    public ResourceLoadState State { get; set; }

    public IError? Error { get; private set; }

    public bool HasError => State == ResourceLoadState.Error;

    public void InvokeProgress(float value) => Progress?.Invoke(value);

    public void Succeed() => Finish(ResourceLoadState.Finished);

    public void Fail(IError error)
    {
        Error = error;
        Finish(ResourceLoadState.Error);
    }

    /// <summary>Reports the error, for callers that return null instead of passing it on.</summary>
    internal void ReportError()
    {
        if (Error != null)
        {
            EngineLog.Error($"{Error.Message}\n {Error.StackTrace}");
        }
    }

    private void Finish(ResourceLoadState state)
    {
        State = state;
        KeepWaiting = false;
    }
}

/// <summary>A file in the cache.</summary>
public sealed class ResourceDiskData : ResourceLoadData
{
    public string? FilePath { get; set; }
}

public sealed class ResourceMemData : ResourceLoadData
{
    public byte[]? Bytes { get; set; }
}

/// <summary>An asset loaded from a bundle.</summary>
public sealed class ResourceAssetData<T> : ResourceLoadData
    where T : class
{
    /// <summary>Null when the bundle does not hold it.</summary>
    public T? Resource { get; set; }

    public IBundleData? Bundle { get; set; }
}

/// <summary>The parsed content of a JSON file.</summary>
public sealed class ResourceFileData<T> : ResourceLoadData
    where T : class
{
    public T? Resource { get; set; }
}

public sealed class ResourceSceneData : ResourceLoadData
{
    public ISceneWrapper? Scene { get; set; }
}
