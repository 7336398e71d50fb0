using Engine.Loop;
using Systems.Contracts;

namespace Client.Framework.Resources;

/// <summary>A message to the game server: its public fields, and the path that is asked.</summary>
public interface IWebRequest<TResponse>
    where TResponse : class, IWebResponce
{
    string GetLocalPath();
}

public interface IWebResponce
{
    /// <summary>Why the server refused, if it did.</summary>
    string? ServerError { get; }
}

public interface ISenderSettings
{
    /// <summary>Stands before the path of each message.</summary>
    string ApiUrl { get; }

    int CountTryes { get; }
}

/// <summary>Waits for the server's answer.</summary>
public class ProtocolWaiting<TResponse> : IWaitToken
    where TResponse : class, IWebResponce
{
    public bool KeepWaiting { get; protected set; } = true;

    /// <summary>Null until it comes, and after a failure.</summary>
    public TResponse? Responce { get; protected set; }

    public bool HasError { get; protected set; }
}

/// <summary>The only way to the game server.</summary>
public interface IServerSender
{
    /// <summary>For callers that wait; others may be under way at the same time.</summary>
    ProtocolWaiting<TResponse> Send<TResponse>(IWebRequest<TResponse> request)
        where TResponse : class, IWebResponce;

    /// <summary>Calls off the request that was sent last. The callback gets null after a failure.</summary>
    void Send<TResponse>(IWebRequest<TResponse> request, Action<TResponse?> onAnswer)
        where TResponse : class, IWebResponce;
}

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

/// <summary>Where art, sounds and scenes come from.</summary>
public enum LoadResourceType
{
    Editor,
    Cdn,
    Local,
}

public interface IResourcesSettings
{
    LoadResourceType LoadResource { get; }

    /// <summary>Of the game: each has content of its own.</summary>
    string Version { get; }

    /// <summary>Where the server keeps version file and manifests.</summary>
    string ResourcesPath { get; }

    /// <summary>Stands before the path of each bundle.</summary>
    string BasePath { get; }
}
