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

/// <summary>The opening picture shows progress alone. Until there are windows, it answers for the player and says so in the log.</summary>
public sealed class OpeningPicture(LoadingScreen? screen) : ILoadingModel, IErrorWindow
{
    public void Init(ITaskProgressProvider provider) => provider.ProgressChanged += progress =>
    {
        if (screen != null)
        {
            screen.Progress = progress;
        }
    };

    public void SetStaticData(IStaticData data, bool isFinal)
    {
    }

    public void SetState(ILoadingModel.State state, Action? callback)
    {
        if (callback != null)
        {
            Answer($"the question '{state}' is answered with yes", callback);
        }
    }

    public void SetUpdateData(ILoadingModel.State state, int buildId, Action callback) => Answer($"the offer of build {buildId} is passed over", callback);

    public void SetError(string text) => LogUtility.Warning("No window tells of errors yet", LogSystemType.SystemGui);

    private static void Answer(string text, Action callback)
    {
        LogUtility.Info("No window asks the player yet: " + text, LogSystemType.SystemGui);
        callback();
    }
}
