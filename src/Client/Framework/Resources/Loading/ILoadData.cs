using Systems.Contracts;

namespace Systems.Resource.Core;

/// <summary>What is loaded. The lower the priority's number, the more urgent.</summary>
public sealed record LoadData(ResourceInfoData Info, int Priority)
{
    public string Id => Info.Id!;

    public long TotalBytes => Info.TotalBytes;

    public string Url => Info.Url!;

    public string? Md5 => Info.Md5;
}

/// <summary>A load as those see it who do a part of it.</summary>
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

/// <summary>Something to be taken out of a bundle that lies on the disk.</summary>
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
