using Systems.Contracts;

namespace Client.Framework.Resources;

public interface ILoadResult
{
    IError? Error { get; }
}

public interface ILoadDiskResult : ILoadResult
{
    string? FileName { get; }

    /// <summary>Of what has been written.</summary>
    string? Md5 { get; }
}

public interface ILoadMemResult : ILoadResult
{
    byte[]? Bytes { get; }

    string? Message { get; }
}

/// <summary>Fetches files. Disposing an answer calls its download off.</summary>
public interface INetworkDownloader
{
    IDisposable DownloadFileToDisk(string uri, string tempPath, Action<float> progress, Action<ILoadDiskResult> action);

    IDisposable DownloadFileToMem(string uri, Action<float> progress, Action<ILoadMemResult> action);
}
