/*
 * Passes start-up progress to the loading screen and runs each callback that would otherwise wait
 * for the player's choice, noting the assumed answer in the log.
 */
using RiziVuder;
using Systems.Initialize;

namespace Client.Startup;

/// <summary>The opening picture shows progress alone. Until there are windows, it answers for the player and says so in the log.</summary>
public sealed class OpeningPicture(LoadingScreen? screen) : ILoadingModel, IErrorWindow
{
    /// <summary>
    /// Without a screen, progress is ignored and the start-up runs on.
    /// </summary>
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
        // A state without a callback asks nothing, so there is nothing to answer or log.
        if (callback != null)
        {
            Answer($"the question '{state}' is answered with yes", callback);
        }
    }

    public void SetUpdateData(ILoadingModel.State state, int buildId, Action callback) => Answer($"the offer of build {buildId} is passed over", callback);

    public void SetError(string text) => LogUtility.Warning("No window tells of errors yet", LogSystemType.SystemGui);

    /// <summary>
    /// Logs first, so that the line precedes whatever the callback logs.
    /// </summary>
    private static void Answer(string text, Action callback)
    {
        LogUtility.Info("No window asks the player yet: " + text, LogSystemType.SystemGui);
        callback();
    }
}
