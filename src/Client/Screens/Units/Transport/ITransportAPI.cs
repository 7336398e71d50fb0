using Base;
using Client.Explorer;
using Client.Framework.Resources;
using Client.Models;
using Client.Story;
using Engine.Templates;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>The pier's model, as the scene with the team slots sees it.</summary>
public interface ITransportAPI
{
    /// <summary>Picks a slot, or fills it if a unit has been picked.</summary>
    void SetSlot(int slotId);

    IReadOnlyList<int> AllSlots { get; }

    /// <summary>The slot that is picked and not yet filled; 0 for none.</summary>
    IObservableValue<int> SelectId { get; }

    IObservableValue<ITransportUnit?> GetUnitSlot(int slotId);

    StageIOPersistantData? StageData { get; }

    Template? StageMapPrefab { get; }

    List<IInteractiveObject> GetAllRoomInteractiveObjects();

    IResourceService Resource { get; }

    IUXData Data { get; }

    IRoomData Room { get; }

    /// <summary>Lets lessons point at these controls.</summary>
    void RegisterControls(IEnumerable<IControlId> controls);
}
