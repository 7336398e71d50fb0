using Systems.Contracts;

namespace Systems.Resource.Core;

/// <summary>Describes a load. A lower priority number is more urgent.</summary>
public sealed record LoadData(ResourceInfoData Info, int Priority)
{
    public string Id => Info.Id!;

    public long TotalBytes => Info.TotalBytes;

    public string Url => Info.Url!;

    public string? Md5 => Info.Md5;
}

/// <summary>A load as seen by the components that perform its stages.</summary>
public interface ILoadData
{
    LoadData Data { get; }

    void Fail(IError error);

    void UpdateProgress(float value);
}

public interface ILoadMemData : ILoadData
{
    void CompleteLoad(byte[] bytes);
}

public interface ILoadDiskData : ILoadData
{
    string? TempFileName { get; }

    void CompleteLoad(string tempPath);
}

/// <summary>An asset to load from a bundle on disk.</summary>
public interface ILoadAssetData : ILoadData
{
    string BundlePath { get; }

    string AssetName { get; }
}

public interface ILoadSceneData : ILoadData
{
    string BundlePath { get; }

    string SceneName { get; }

    bool IsAdditive { get; }
}
