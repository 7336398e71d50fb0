using Base;
using Client.Explorer;
using Client.Framework.Resources;
using Client.Story;
using RiziVuder.Logic;

namespace Client.Models;

/// <summary>Mirrors the player's last team as three team slots and three reserve slots.</summary>
public sealed class TransportSlotModel : IDisposable
{
    private readonly IClientLogicContext _context;
    private readonly Dictionary<int, ObservableValue<ITransportUnit?>> _slots;
    private readonly TransportRoomData _room;
    private readonly IDisposable _subscription;

    public TransportSlotModel(IClientLogicContext context, IResourceService resource, SelectionService selection, UXData uxdata)
    {
        _context = context;
        Resource = resource;
        Selection = selection;
        Data = uxdata;
        _room = new TransportRoomData(context.State.ExplorerState);
        _slots = AllReserveSlots.Concat(AllSlots).ToDictionary(slot => slot, _ => new ObservableValue<ITransportUnit?>(null));
        var team = context.State.UnitsState.LastTeam;
        foreach (var (unitId, slot) in team)
        {
            Place(unitId, slot);
        }

        _subscription = team.Changes.Subscribe(OnTeamChanged);
    }

    public IReadOnlyList<int> AllSlots { get; } = [1, 2, 3];

    public IReadOnlyList<int> AllReserveSlots { get; } = [-1, -2, -3];

    public IResourceService Resource { get; }

    public IUXData Data { get; }

    public SelectionService Selection { get; }

    public IRoomData Room => _room;

    /// <summary>The value is null while the slot is free.</summary>
    public IObservableValue<ITransportUnit?> GetUnitSlot(int slotId) => _slots[slotId];

    /// <summary>Returns the first free team slot, or 0 if all three are taken.</summary>
    public int GetFreeSlot() => AllSlots.FirstOrDefault(slot => _slots[slot].Value == null);

    public void SetStage(int stageId) => _room.CurrentStage = _context.State.ExplorerState.StagesStatic[stageId];

    public void Dispose() => _subscription.Dispose();

    private void OnTeamChanged(DictionaryChange<int, int> change)
    {
        switch (change.Kind)
        {
            case CollectionChangeKind.Add:
                Place(change.Key, change.Value);
                break;
            case CollectionChangeKind.Replace:
                Vacate(change.OldValue);
                Place(change.Key, change.Value);
                break;
            case CollectionChangeKind.Remove:
                Vacate(change.Value);
                break;
            default:
                _slots.Keys.ToList().ForEach(Vacate);
                break;
        }
    }

    private void Place(int unitId, int slotId)
    {
        var units = _context.State.UnitsState;
        if (_slots.TryGetValue(slotId, out var slot) && units.UnitsStatic.TryGetValue(unitId, out var design))
        {
            slot.Value = new TransportUnit(design, units.Units.FirstOrDefault(unit => unit.Id == unitId));
        }
    }

    private void Vacate(int slotId) => _slots.GetValueOrDefault(slotId)?.Value = null;
}
