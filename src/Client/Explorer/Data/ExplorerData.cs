/*
 * Turns the logic's explorer state into observables for one stage at a time. Update clears the old
 * stage, selects the new one in ExplorerRoomData, enters its start room and then follows buffs,
 * units, assist, mana and stamina. What belongs to a stage is collected in _stageSubscriptions,
 * which ClearExplorer disposes. Interactive objects have their own list, because
 * UpdateInteractiveObjects renews those subscriptions at each room change as well.
 */
using Base;
using Client.Battle;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Systems.Common;
using IBuffBattleData = Client.Battle.IBuffBattleData;

namespace Client.Explorer;

/// <summary>Follows the player state during a run. One instance serves all stages; <see cref="Update"/> binds it to the next.</summary>
public sealed class ExplorerData : IExplorerData, IDisposable
{
    // This unit takes part in every run, whatever its slot.
    private const int AlwaysListedUnitId = 193;

    private readonly IClientLogicContext _context;
    private readonly GameLoop _loop;
    private readonly IExplorerStateClient _explorer;
    private readonly ExplorerRoomData _room;
    /// <summary>
    /// Owns the buffs, units, scorer subscriptions and pending assist routines of the stage. It is
    /// filled again after each Dispose.
    /// </summary>
    private readonly DisposableList _stageSubscriptions = [];
    private readonly DisposableList _objectSubscriptions = [];
    /// <summary>
    /// Entries are added and updated but not removed, so an observable handed out for an object
    /// stays the same one across rooms and stages.
    /// </summary>
    private readonly Dictionary<int, (ObservableValue<InteractiveObjectData> Data, ObservableValue<InteractiveState> State)> _objects = [];
    private readonly ObservableValue<IExplorerUnit?> _assist = new(null);
    private readonly ObservableList<IBuffBattleData> _playerBuffs = new();
    private readonly ObservableValue<int> _mana = new(0);
    private readonly ObservableValue<IStaminaData?> _stamina = new(null);

    public ExplorerData(IClientLogicContext context, GameLoop loop)
    {
        _context = context;
        _loop = loop;
        _explorer = context.State.ExplorerState;
        _room = new ExplorerRoomData(_explorer);
        // Read once, so the player settings must be loaded before construction. Player goes
        // through _context, which therefore has to be assigned first.
        MaxMana = Player.ManaMax;
    }

    public IObservableValue<bool> IsExplorerRun => _explorer.IsRun;

    public IObservableValue<int> Mana => _mana;

    public int MaxMana { get; }

    public IObservableValue<IStaminaData?> Stamina => _stamina;

    public IObservableList<IBuffBattleData> PlayerBuffs => _playerBuffs;

    public string? Point { get; set; }

    public IObservableValue<IExplorerUnit?> Assist => _assist;

    public IReadOnlyList<IExplorerUnit> Units { get; private set; } = [];

    public IRoomData RoomData => _room;

    public ExplorerPositionData? InitPosition => _explorer.Position.Value;

    public float Zoom => Game.BattleZoom;

    public IPlayerSettings Player => State.SettingsState.SettingsStatic.PlayerSettings!;

    public IGameSettings Game => State.SettingsState.SettingsStatic.GameSettings!;

    public bool IsBattle => State.BattleState.Data.Value?.Status.Value == BattleStatus.Running;

    public bool HasBattle => State.BattleState.Data.Value != null;

    public IReadOnlyDictionary<int, IInteractiveObject> InteractiveObjects => _explorer.ObjectsStatic;

    public int? TargetObject { get; set; }

    private IStateData State => _context.State;

    /// <summary>Rebuilds the view for a stage and enters its start room.</summary>
    public void Update(int stage)
    {
        // Clearing precedes the check, so an unknown stage leaves no units, buffs or assist, while
        // the room data keeps its earlier values.
        ClearExplorer();
        if (!_explorer.Stages.ContainsKey(stage))
        {
            return;
        }

        // The stage must be set before the room: entering a room looks up the objects of
        // CurrentStage, and FollowScorer below reads CurrentData.
        _room.SetStage(stage);
        SetCurrentRoom(_room.CurrentStage.StartRoomId);

        foreach (var id in _explorer.PlayerBuffs.Keys)
        {
            AddBuff(id);
        }

        _stageSubscriptions.Add(_explorer.PlayerBuffs.Changes.Subscribe(OnPlayerBuffsChanged));
        Units = [.. State.UnitsState.Units.Where(TakesPart).Select(CreateUnit)];
        _stageSubscriptions.Add(State.UnitsState.Assist.Subscribe(TryUpdateAssist));
        FollowScorer(State.ScorersState.ManaIdStatic, value => _mana.Value = value);
        FollowScorer(State.ScorersState.StaminaIdStatic, value => _stamina.Value = new StaminaData(value, TargetObject));
    }

    public IExplorerUnit AddUnit(int unitId)
    {
        // First throws if the player has no unit with this id. Units is then replaced by a new
        // list, so a list fetched earlier does not show the addition.
        var unit = CreateUnit(State.UnitsState.Units.First(record => record.Id == unitId));
        Units = [.. Units, unit];
        return unit;
    }

    public void SetCurrentRoom(int roomId)
    {
        // The room is changed locally first and then reported to the logic; the objects are
        // evaluated last, so their conditions are checked after the command.
        _room.SetCurrentRoom(roomId);
        _context.Commands.SetRoom(roomId);
        UpdateInteractiveObjects();
    }

    public List<IInteractiveObject> GetCurrentRoomInteractiveObjects() =>
        [.. InteractiveObjects.Values.Where(interactive => interactive.RoomId == _room.CurrentRoom.Id)];

    public List<IInteractiveObject> GetStageInteractiveObjects()
    {
        var rooms = _room.GetAllRooms().Select(room => room.Id).ToHashSet();
        return [.. InteractiveObjects.Values.Where(interactive => rooms.Contains(interactive.RoomId))];
    }

    /// <summary>
    /// Throws for an id that UpdateInteractiveObjects has not yet come across in any stage.
    /// </summary>
    public IObservableValue<InteractiveState> GetInteractiveObjectState(int id) => _objects[id].State;

    public IObservableValue<InteractiveObjectData> GetInteractiveObjectData(int id) => _objects[id].Data;

    /// <summary>Evaluates the conditions of all objects of the stage again and notifies their subscribers.</summary>
    public void UpdateInteractiveObjects()
    {
        // Without this, each call would leave one more handler per object. Subscribing anew is
        // what makes the conditions run again.
        _objectSubscriptions.Dispose();
        foreach (var interactive in GetStageInteractiveObjects())
        {
            var stored = _explorer.Stages[_room.CurrentStage.Id].GetObjectAvailibilityProperty(interactive.Id);
            // An object without stored data gets the data that its static description yields.
            _objectSubscriptions.Add(stored.Subscribe(data => SetObject(interactive, data ?? InteractiveObjectData.Create(interactive))));
        }
    }

    public InteractiveState GetInteractiveType(AvailibilityType type, IInteractiveObject interactive)
    {
        // The list of passing activations is returned for every type, but it decides the type only
        // for VisibleAndEnableForActivation: with one of two activations passing the object is
        // VisibleActivate, with none it is NoVisibleNoActivate.
        var available = interactive.Activations.Values.Where(activation => _context.Logic.CheckUnit(activation.Actable, 0)).ToList();
        var interactiveType = type switch
        {
            AvailibilityType.VisibleAndEnable => InteractiveType.VisibleActivate,
            AvailibilityType.VisibleAndEnableForActivation => available.Count > 0 ? InteractiveType.VisibleActivate : InteractiveType.NoVisibleNoActivate,
            AvailibilityType.NoVisible => InteractiveType.NoVisibleNoActivate,
            AvailibilityType.VisibleNoEnable => InteractiveType.VisibleNoActivate,
            AvailibilityType.NoVisibleEnable => InteractiveType.NoVisibleActivate,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
        return new InteractiveState(interactiveType, available);
    }

    public void ClearExplorer()
    {
        // Observers of the assist see null before the unit behind it is disposed with the stage
        // subscriptions. Mana, stamina and the interactive objects keep their last values.
        _assist.Value = null;
        _stageSubscriptions.Dispose();
        _playerBuffs.Clear();
        Units = [];
    }

    public void Dispose()
    {
        ClearExplorer();
        _objectSubscriptions.Dispose();
    }

    /// <summary>
    /// One reason is enough. A unit at position 0 is still listed if it belongs to LastTeam.
    /// </summary>
    private bool TakesPart(IUnitDataClient unit) =>
        unit.Id == AlwaysListedUnitId || unit.ExplorerPosition.Value > 0 || State.UnitsState.LastTeam.ContainsKey(unit.Id);

    private void SetObject(IInteractiveObject interactive, InteractiveObjectData data)
    {
        var state = GetInteractiveType(data.Availibility, interactive);
        if (_objects.TryGetValue(interactive.Id, out var known))
        {
            // Data is set before the state, so a subscriber to the state that reads the data finds
            // the matching value.
            known.Data.Value = data;
            known.State.Value = state;
        }
        else
        {
            _objects[interactive.Id] = (new(data), new(state));
        }
    }

    /// <summary>
    /// Binds to the stage data that is current at the call, so it must be repeated for each stage.
    /// A missing value counts as 0, and the cast drops any fraction.
    /// </summary>
    private void FollowScorer(int scorerId, Action<int> onValue) =>
        _stageSubscriptions.Add(_room.CurrentData.GetValuesProperty(scorerId).Subscribe(value => onValue((int)(value ?? 0))));

    private void OnPlayerBuffsChanged(DictionaryChange<int, int> change)
    {
        // The guard covers both Add and Replace, so a key has at most one entry: Add 5 followed by
        // Replace 5 creates one buff. That buff holds the observable property of its key.
        var listed = _playerBuffs.FirstOrDefault(buff => buff.StaticData.Id == change.Key);
        switch (change.Kind)
        {
            case CollectionChangeKind.Add or CollectionChangeKind.Replace when listed == null:
                AddBuff(change.Key);
                break;
            case CollectionChangeKind.Remove when listed is BuffBattleData buff:
                // The buff also stays in _stageSubscriptions, so it is disposed a second time when
                // the stage is cleared and must tolerate that.
                buff.Dispose();
                _playerBuffs.Remove(buff);
                break;
        }
    }

    private void AddBuff(int id)
    {
        var buff = new BuffBattleData(State.BattleState.StaticStatic.Buffs[id], _explorer.GetPlayerBuffsProperty(id));
        _stageSubscriptions.Add(buff);
        _playerBuffs.Add(buff);
    }

    /// <summary>
    /// The unit is owned by the stage: ClearExplorer ends its subscription, so callers need not
    /// dispose it.
    /// </summary>
    private ExplorerUnitData CreateUnit(IUnitDataClient record)
    {
        var unit = new ExplorerUnitData(State.UnitsState.UnitsStatic[record.Id], record);
        _stageSubscriptions.Add(unit);
        return unit;
    }

    private void TryUpdateAssist(IUnitDataClient? record)
    {
        if (record != null)
        {
            // Registered with the stage, so that clearing it also disposes a routine that is still
            // waiting.
            _stageSubscriptions.Add(_loop.Start(AddAssist(record)));
            return;
        }

        // Null is published before the old unit is disposed, so observers let go of it while it is
        // still live.
        var old = _assist.Value as IDisposable;
        _assist.Value = null;
        old?.Dispose();
    }

    // The logic stores the record first and gives it its health afterwards.
    private IEnumerator<Wait?> AddAssist(IUnitDataClient record)
    {
        yield return Wait.EndOfFrame;
        // The assist may have changed during the wait. If A is replaced by B within a frame, only
        // B still matches and becomes a unit.
        if (State.UnitsState.Assist.Value == record)
        {
            _assist.Value = CreateUnit(record);
        }
    }
}
