using RiziVuder;
using Systems.Initialize;

namespace Client.Startup;

/// <summary>The window that covers the start-up.</summary>
public interface ILoadingModel
{
    /// <summary>From now on its bar follows the start-up.</summary>
    void Init(ITaskProgressProvider provider);

    /// <summary>Hands it its texts; with <paramref name="isFinal"/> they are those of the running game.</summary>
    void SetStaticData(IStaticData data, bool isFinal);

    /// <param name="state">What it shows.</param>
    /// <param name="callback">Called when the player goes on.</param>
    void SetState(State state, Action? callback);

    /// <summary>Offers a newer version of the game.</summary>
    void SetUpdateData(State state, int buildId, Action callback);

    enum State
    {
        Splash,
        Terms,
        Common,
        Update,
        UpdateCritical,
        Download,
        UpdateResources,
    }
}
