namespace Client.Explorer;

/// <summary>Whether a window or an action scene has taken over the stage or given it back.</summary>
public enum ActivationState { ShowGui = 0, HideGui = 1, ShowCutScene = 2, HideCutScene = 3 }

public interface IActivationListener
{
    void SetStateActivation(ActivationState state);
}

/// <summary>Notifies listeners of every <see cref="ActivationState"/>; states are neither counted nor filtered.</summary>
public interface IActivationProvider
{
    /// <summary>
    /// Whether the windows that end a run are open. They apply the rest of an interrupted turn at once, so its blows may find their target gone.
    /// </summary>
    bool IsLeaving { get; }

    void RegisterListener(IActivationListener listener);

    void UnregisteListener(IActivationListener listener);
}
