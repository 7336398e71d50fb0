using Client.Explorer;

namespace Client.Scenes;

/// <summary>Starts a loaded stage scene, and asks the explorer to leave it.</summary>
public interface IEntryPoint
{
    /// <param name="callback">Runs when the first room has been set up.</param>
    void Entry(IExplorerAPI api, Action? callback);

    /// <param name="callback">Gives the controls back if the player stays after all.</param>
    void Exit(LeaveCode code, bool callback = false);

    /// <summary>Carries out a request to leave that was held back during a battle.</summary>
    void DefferedExit();
}
