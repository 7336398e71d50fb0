/*
 * Lets the player fill the team and reserve slots for one stage and then continue. SetData
 * prepares the stage, the unit entries and the subscriptions, and must run before the window or
 * the scene reads them. Taps arrive through SetUnitId and SetSlot, which share two pending picks,
 * a unit and a slot; at most one of them is non-zero, because the second tap completes the pair
 * and goes to Place. Place only sends commands, and the slots' observable values then carry the
 * result back to UpdateTeam and the unit entries.
 */
using Base;
using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Meta;
using Client.Story;
using Engine.Templates;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Screens.Units;

/// <summary>The pier, where the player picks a unit and a slot, in either order. Every placement is a command.</summary>
public sealed class TransportModel : BaseWindowModel<TransportModel>, ITransportModel, ITransportAPI
{
    private const int None = 0;

    private readonly ObservableValue<int> _selectUnitId = new(None);
    private readonly ObservableValue<int> _selectId = new(None);
    private readonly ObservableValue<int> _teamStamina = new(0);
    private readonly ObservableValue<bool> _canContinue = new(false);
    private readonly Dictionary<int, TransportUnitData> _units = [];
    private IClientLogicContext _context = null!;
    private TransportSlotModel _slots = null!;
    /// <summary>
    /// Continue leaves this stored, so one callback can run more than once; whoever supplies it
    /// reads IsContinue to tell the cases apart.
    /// </summary>
    private Action? _callback;

    public IReadOnlyList<int> Units { get; private set; } = [];

    /// <summary>The unit that is picked and not yet placed; 0 for none.</summary>
    public IObservableValue<int> SelectUnitId => _selectUnitId;

    public IObservableValue<int> SelectId => _selectId;

    public IObservableValue<int> TeamStamina => _teamStamina;

    public IObservableValue<bool> CanContinue => _canContinue;

    public bool IsContinue { get; private set; }

    public int StageId { get; private set; }

    public StageIOPersistantData? StageData { get; private set; }

    public Template? StageMapPrefab { get; private set; }

    public ITransportAPI Transport => this;

    public IReadOnlyList<int> AllSlots => _slots.AllSlots;

    public IReadOnlyList<int> AllReserveSlots => _slots.AllReserveSlots;

    public IResourceService Resource => _slots.Resource;

    public IUXData Data => _slots.Data;

    public IRoomData Room => _slots.Room;

    [Inject]
    public void Init(IClientLogicContext context, TransportSlotModel slots)
    {
        _context = context;
        _slots = slots;
    }

    /// <param name="callback">Runs on <see cref="Continue"/>, or without <see cref="IsContinue"/> when the pier is opened anew.</param>
    public void SetData(int stageId, Action callback)
    {
        // Cleared before the old callback runs, so that the callback reads false and knows that
        // the pier was reopened, not continued.
        IsContinue = false;
        _selectUnitId.Value = None;
        // Not on hiding: a pier that a shop has covered comes back and still needs its callback.
        _callback?.Invoke();
        _callback = callback;

        StageId = stageId;
        _slots.SetStage(stageId);
        LoadStage(Room.CurrentStage);
        // Ends the slot subscriptions and unit entries of the previous call. It has to come before
        // ListUnits and the loop below, which add the new ones to the same list.
        Disposables.Dispose();
        ListUnits();
        foreach (var slot in AllSlots)
        {
            Disposables.Add(GetUnitSlot(slot).Subscribe(_ => UpdateTeam()));
        }

        // With a free slot already picked, the first tap on a unit places it at once. With 0 the
        // tap only picks the unit, which then waits for a slot.
        _selectId.Value = _slots.GetFreeSlot();
    }

    /// <summary>
    /// Throws for an id that is not in Units, since both are filled together by ListUnits.
    /// </summary>
    public ITransportUnitData GetData(int unitId) => _units[unitId];

    public IObservableValue<ITransportUnit?> GetUnitSlot(int slotId) => _slots.GetUnitSlot(slotId);

    public List<IInteractiveObject> GetAllRoomInteractiveObjects() => [.. _context.State.ExplorerState.ObjectsStatic.Values];

    public void RegisterControls(IEnumerable<IControlId> controls) => _slots.Selection.SetRoomControls(controls);

    public void SetUnitId(int unitId)
    {
        if (SelectId.Value == None)
        {
            _selectUnitId.Value = unitId;
        }
        else
        {
            Place(unitId, SelectId.Value);
        }
    }

    public void SetSlot(int slotId)
    {
        if (SelectUnitId.Value == None)
        {
            _selectId.Value = slotId;
        }
        else
        {
            Place(SelectUnitId.Value, slotId);
        }
    }

    public void ShowStamina() => _gui.GetData<InfoMoneyModel>().Show(model => model.SetStamina(isShort: true));

    public void Continue()
    {
        if (!CanContinue.Value)
        {
            return;
        }

        IsContinue = true;
        _callback?.Invoke();
    }

    private void LoadStage(IStage stage)
    {
        var layout = Resource.GetSync<Template>("StageIO/" + stage.OrvanId)?.Create();
        // Without a layout this becomes null, and the pier then hides its map instead of failing.
        StageData = layout?.Get<StageIOPersistantData>();
        // The component is plain data and stays readable.
        layout?.Destroy();
        StageMapPrefab = Resource.GetSync<Template>($"StageMaps/{stage.OrvanId}_Map", isNeed: false);
    }

    private void ListUnits()
    {
        var state = _context.State.UnitsState;
        // A unit is listed only if it has at least one star and static data; a unit with 0 stars
        // is left out.
        Units = [.. state.Units.Where(unit => unit.Stars.Value > 0 && state.UnitsStatic.ContainsKey(unit.Id)).Select(unit => unit.Id)];
        _units.Clear();
        foreach (var id in Units)
        {
            _units[id] = new TransportUnitData(id, SelectUnitId, state.GetLastTeamProperty(id));
            Disposables.Add(_units[id]);
        }
    }

    /// <summary>
    /// Counts team slots only: empty ones drop out through OfType, and reserve units add neither
    /// energy nor the right to continue.
    /// </summary>
    private void UpdateTeam()
    {
        var team = AllSlots.Select(slot => GetUnitSlot(slot).Value).OfType<ITransportUnit>().ToList();
        _teamStamina.Value = team.Sum(unit => _context.State.UnitsState.CalculateMaxStamina(unit.StaticData.Id));
        _canContinue.Value = team.Count > 0;
    }

    /// <summary>
    /// Moves a unit, swapping it with the occupant if both have a slot. With unit 7 in slot 1 and
    /// unit 9 in slot 2, placing 7 in slot 2 sends 9 to slot 1, then 7 to slot 2. If 7 had no slot,
    /// or slot 2 were empty, only the command for 7 is sent. Placing a unit where it already stands
    /// sends nothing, but still ends the pick.
    /// </summary>
    private void Place(int unitId, int slotId)
    {
        // Both are read first: each command changes the slots.
        var oldSlot = _units[unitId].Slot ?? None;
        var occupant = GetUnitSlot(slotId).Value;
        if (oldSlot != slotId)
        {
            if (oldSlot != None && occupant != null)
            {
                _context.Commands.SetUnitExplorer(occupant.StaticData.Id, oldSlot);
            }

            _context.Commands.SetUnitExplorer(unitId, slotId);
        }

        // Cleared before the next slot is offered, so that a unit and a slot are not both pending.
        _selectUnitId.Value = None;
        _selectId.Publish(_slots.GetFreeSlot());
    }

    private sealed class TransportUnitData : ITransportUnitData, IDisposable
    {
        private readonly ObservableValue<bool> _select = new(false);
        private readonly ObservableValue<bool> _inCommand = new(false);
        private readonly IObservableValue<int?> _slot;
        private readonly DisposableList _subscriptions = [];

        public TransportUnitData(int id, IObservableValue<int> selectedUnit, IObservableValue<int?> slot)
        {
            Id = id;
            _slot = slot;
            _subscriptions.Add(selectedUnit.Subscribe(selected => _select.Value = selected == id));
            // Null and 0 both mean that the unit stands nowhere; Place folds them together in the
            // same way.
            _subscriptions.Add(slot.Subscribe(value => _inCommand.Value = value is not (null or None)));
        }

        public int Id { get; }

        public IObservableValue<bool> Select => _select;

        public IObservableValue<bool> InCommand => _inCommand;

        public int? Slot => _slot.Value;

        public void Dispose() => _subscriptions.Dispose();
    }
}
