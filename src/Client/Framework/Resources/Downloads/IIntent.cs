using Client.Framework.Resources;
using Systems.Contracts;

namespace Systems.Resource.Core.Remote;

/// <summary>A download that waits for its turn. It can be started several times.</summary>
public interface IIntent : IDisposable
{
    event Action<int, float>? OnProgress;

    /// <summary>This try has failed.</summary>
    event Action<IError>? Error;

    long GetSize();

    int Priority { get; }

    /// <summary>How often it was started, without the times when it had to make room.</summary>
    int Tryes { get; }

    /// <summary>Of the current try.</summary>
    float Progress { get; }

    /// <param name="stopped">Is told, before anybody else, that the try is over, and whether it has succeeded.</param>
    void Start(INetworkDownloader factory, Action<bool> stopped);

    void DropRequest();

    void ReportProgress();
}
