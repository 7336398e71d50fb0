/*
 * Carries one request through its stages by showing each component the interface it needs, while
 * the caller holds only the record. CompleteLoad takes the downloaded file or bytes, CompleteSave
 * then sets the path from which the content is opened, and Take inspects the opened bundle. An
 * exception from a post-processor passes to the caller of these methods, which decides between a
 * retry and failure.
 */
using Engine.Assets;
using Systems.Contracts;

namespace Systems.Resource.Core;

/// <summary>Tracks a record from its download to its completion.</summary>
internal sealed class ResourceLoad<TRecord>(TRecord record, LoadData data) : ILoadMemData, ILoadDiskData, ILoadAssetData, ILoadSceneData
    where TRecord : ResourceLoadData
{
    public TRecord Record => record;

    public LoadData Data => data;

    public required IDiskPostProcessor Disk { get; init; }

    public required IMemPostProcessor Mem { get; init; }

    public IBundlePostProcessor? BundleProcessor { get; init; }

    public string? TempFileName { get; private set; }

    public byte[]? Bytes { get; private set; }

    /// <summary>The file in the cache.</summary>
    public string BundlePath { get; private set; } = "";

    public string AssetName { get; init; } = "";

    public string SceneName => AssetName;

    public bool IsAdditive { get; init; }

    public void Fail(IError error) => record.Fail(error);

    public void UpdateProgress(float value) => record.InvokeProgress(value);

    public void CompleteLoad(string tempPath)
    {
        TempFileName = tempPath;
        Disk.PostProcessDownload(data.Id, data.Md5, tempPath);
        // Reached only if the check above accepts the file. The record keeps waiting until Succeed
        // or Fail is called.
        record.State = ResourceLoadState.FinishLoaded;
    }

    public void CompleteLoad(byte[] bytes)
    {
        Bytes = bytes;
        Mem.PostProcessDownload(data.Id, data.Md5, bytes);
        record.State = ResourceLoadState.FinishLoaded;
    }

    public void CompleteSave(string cachedPath)
    {
        // For an asset loaded through memory this is a temporary file outside the cache index.
        BundlePath = cachedPath;
        Disk.PostProcessSave(data.Id, cachedPath);
    }

    public void Take(Bundle bundle) => BundleProcessor?.ProcessLoadBundle(data.Id, bundle);
}
