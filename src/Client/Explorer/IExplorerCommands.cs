using Client.Story;
using RiziVuder.Data;

namespace Client.Explorer;

/// <summary>The commands that the scene sends while the team explores.</summary>
public interface IExplorerCommands
{
    void ExecuteImpact(ExplorerImpactType type, int id);

    /// <summary>Opens the end-of-run window; <paramref name="noCallback"/> runs if the player stays.</summary>
    void LeaveExplorer(LeaveCode force, Action? noCallback);

    void SetUnitReserve(int unitId);

    void SetUnitActive(int unitId, int slotNumber);

    /// <summary>Runs the object's automatic activations, or lets the player choose one. Calls back once per activation that ran.</summary>
    void InteractiveActivation(int id, ActivationTriggerType type, Action<InveractiveViewData> callback);

    void RestoreRoomData();

    void SetTutorialControls(IEnumerable<IControlId> controls);
}
