using Client.Framework.Resources;
using Systems.Contracts;

namespace Systems.Resource.Core.Remote;

/// <summary>A download that waits for its turn. It can be started several times.</summary>
public interface IIntent : IDisposable
{
    event Action<int, float>? OnProgress;

    /// <summary>Raised when an attempt fails.</summary>
    event Action<IError>? Error;

    long GetSize();

    int Priority { get; }

    /// <summary>The number of attempts, not counting those that were preempted.</summary>
    int Tryes { get; }

    /// <summary>The progress of the current attempt.</summary>
    float Progress { get; }

    /// <param name="stopped">Called first when the attempt ends, with whether it succeeded.</param>
    void Start(INetworkDownloader factory, Action<bool> stopped);

    void DropRequest();

    void ReportProgress();
}
