namespace Client.Explorer;

public interface ICutSceneListener
{
    bool CanCutsceneRun { get; }

    /// <summary>False while the player cannot act, so that a lesson would point at a control that does nothing.</summary>
    bool CanLessonRun => true;

    /// <summary>Whether a speech bubble is visible, which a lesson would darken and cover.</summary>
    bool HasSpeech => false;
}

/// <summary>Collects the listeners that may hold back a cut scene.</summary>
public interface ICutSceneProvider
{
    /// <summary>Whether a cut scene is running or waiting to run.</summary>
    bool HasCutScene { get; }

    void RegisterListener(ICutSceneListener listener);

    void UnregisteListener(ICutSceneListener listener);
}
