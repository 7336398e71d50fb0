using Systems.Contracts;

namespace Client.Framework.Resources;

public interface ILoadResult
{
    IError? Error { get; }
}

public interface ILoadDiskResult : ILoadResult
{
    string? FileName { get; }

    /// <summary>The hash of the written data.</summary>
    string? Md5 { get; }
}

public interface ILoadMemResult : ILoadResult
{
    byte[]? Bytes { get; }

    string? Message { get; }
}

/// <summary>Downloads files. Disposing a returned handle cancels its download.</summary>
public interface INetworkDownloader
{
    IDisposable DownloadFileToDisk(string uri, string tempPath, Action<float> progress, Action<ILoadDiskResult> action);

    IDisposable DownloadFileToMem(string uri, Action<float> progress, Action<ILoadMemResult> action);
}
