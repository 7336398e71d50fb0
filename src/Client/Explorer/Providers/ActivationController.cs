using Client.Story;

namespace Client.Explorer;

/// <summary>Tells the scene when a window or a cut scene takes over, and asks it whether a cut scene may start.</summary>
public sealed class ActivationController : IActivationProvider, ICutSceneProvider
{
    private readonly List<IActivationListener> _activationListeners = [];
    private readonly List<ICutSceneListener> _cutSceneListeners = [];

    /// <summary>Kept up to date by the cut-scene service.</summary>
    public bool HasCutScene { get; set; }

    /// <inheritdoc/>
    public bool IsLeaving { get; set; }

    public bool CanCutsceneRun => _cutSceneListeners.TrueForAll(listener => listener.CanCutsceneRun);

    public bool CanLessonRun => _cutSceneListeners.TrueForAll(listener => listener.CanLessonRun);

    public bool HasSpeech => _cutSceneListeners.Exists(listener => listener.HasSpeech);

    /// <summary>
    /// Notifies the listeners. A dialog or talk that closes over a lesson, or while the player leaves, doesn't give the stage its input back.
    /// </summary>
    public void SetActivationState(ActivationState state)
    {
        _activationListeners.ForEach(listener => listener.SetStateActivation(state));
        if ((IsLeaving || SelectionService.Active) && state is ActivationState.HideGui or ActivationState.HideCutScene)
        {
            SetActivationState(ActivationState.ShowGui);
        }
    }

    public void RegisterListener(IActivationListener listener) => _activationListeners.Add(listener);

    public void UnregisteListener(IActivationListener listener) => _activationListeners.Remove(listener);

    public void RegisterListener(ICutSceneListener listener) => _cutSceneListeners.Add(listener);

    public void UnregisteListener(ICutSceneListener listener) => _cutSceneListeners.Remove(listener);
}
