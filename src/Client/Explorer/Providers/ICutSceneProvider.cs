namespace Client.Explorer;

public interface ICutSceneListener
{
    bool CanCutsceneRun { get; }
}

/// <summary>Collects the listeners that may hold back a cut scene.</summary>
public interface ICutSceneProvider
{
    /// <summary>Whether a cut scene is running or waiting to run.</summary>
    bool HasCutScene { get; }

    void RegisterListener(ICutSceneListener listener);

    void UnregisteListener(ICutSceneListener listener);
}
