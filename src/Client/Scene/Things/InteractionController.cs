/*
 * Runs the interactive objects of the current room and the map of the whole stage. Initialize must
 * come first, because it creates the map entry of each room that later changes write to. Update
 * then rebuilds the object list at a room entry and subscribes to each object's data and state;
 * every change ends in OnChanged, which renews reach, map and interface. Taps and contacts arrive
 * through WasActivate and leave as explorer commands through Activate, while scripted activations
 * take a path of their own. The object that last stopped the team is kept until it gives way or
 * the room is cleared.
 */
using System.Numerics;
using Base;
using Client.Battle;
using Client.Explorer;
using Client.Framework.App;
using Client.Hud;
using Client.Story;
using CoreGameplay;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using Systems.Common;
using DirectionType = Client.Scenes.InputController.DirectionType;

namespace Client.Scenes;

/// <inheritdoc cref="IInteractionControl"/>
public sealed partial class InteractionController
    : IInteractionControl, IInteractiveActivationHandler, IActivationListener, IDisposable,
        IImpactExecutor<IImpactBubbleIntObject>, IImpactExecutor<IImpactActivateInteractiveObject>
{
    private static readonly Dictionary<IconType, string> IoIconResources = new()
    {
        [IconType.Npc] = "io_Type_NPC",
        [IconType.Mob] = "io_Type_Mob",
        [IconType.Buffer] = "io_Type_Buff",
        [IconType.Exit] = "io_Type_Exit",
        [IconType.Go] = "io_Type_Go",
        [IconType.Scroll] = "io_Type_Scroll",
        [IconType.Chest] = "io_Type_Chest",
        [IconType.Block] = "io_Type_Block",
        [IconType.ClosedDoor] = "io_Type_ClosedDoor",
        [IconType.Knowledge] = "io_Type_Knowledge",
        [IconType.Trap] = "io_Type_Trap",
        [IconType.Boss] = "io_Type_Boss",
    };

    private readonly List<InternalState> _objects = [];
    private readonly DisposableList _subscriptions = [];
    private readonly Dictionary<string, Dictionary<string, (string? IconId, float Position)>> _stageMap = [];

    /// <summary>An obstacle or a way that has stopped the team.</summary>
    private InternalState? _stop;

    /// <summary>
    /// The last contact that got as far as activation, with the team's position at that moment;
    /// IsNewContact compares against it.
    /// </summary>
    private (InternalState Thing, float Position)? _lastContact;
    private bool _isEnabled = true;

    ImpactType IImpactExecutor<IImpactBubbleIntObject>.Id => ImpactType.ImpBubbleIntObject;

    ImpactType IImpactExecutor<IImpactActivateInteractiveObject>.Id => ImpactType.ImpActivateInteractive;

    // A lesson is part of a cut scene, but may ask for a click on a thing.
    public bool TakesTaps =>
        IIC.Find<ICutSceneProvider>() is { } story && IsListening && (!story.HasCutScene || SelectionService.Active) && Team.TakesPart;

    // The battle controller switches this off only at the end of the frame that prepares a battle. Another event of that frame must not start it again.
    private bool IsListening => _isEnabled && !Explorer.HasBattle;

    private static IExplorerData Explorer => IIC.Get<IExplorerData>();

    private static IEnviromentControl Rooms => IIC.Get<IEnviromentControl>();

    private static IUnitsControl Team => IIC.Get<IUnitsControl>();

    public void Initialize()
    {
        var records = Explorer.GetStageInteractiveObjects();
        var roomRecords = Explorer.RoomData.GetAllRooms().ToList();
        foreach (var (roomId, room) in IIC.Get<IRuntimeDataStorage>().Get<RoomTable>())
        {
            // Each room gets its entry even if it has no objects, because GetMapData and OnChanged
            // index the map without checking.
            _stageMap[roomId] = [];
            // An art id is unique only within its room.
            var roomRecord = roomRecords.Find(record => record.OrvanId == roomId);
            foreach (var entry in room.InteractiveObjects)
            {
                AddToMap(roomId, entry, records.Find(record => record.RoomId == roomRecord?.Id && record.OrvanId == entry.InstanceId));
            }
        }

        // The listener is what delivers SetStateActivation. Dispose takes the registration back.
        IIC.Get<IActivationProvider>().RegisterListener(this);
        LogicController.I.RegisterIDisposable(this);
    }

    public void Update()
    {
        // The old room's objects and subscriptions must go first, or their changes would be
        // written to the map of the new room.
        ClearCurrentInteractives();
        var records = Explorer.GetCurrentRoomInteractiveObjects();
        foreach (var entry in Rooms.CurrentRoom.InteractiveObjects.Where(entry => entry.Obj != null))
        {
            if (records.Find(record => record.OrvanId == entry.InstanceId) is { } record)
            {
                Add(new InternalState(record, entry.Obj!, this));
            }
            else
            {
                Error($"[Interactive Controller]: [Update] no interactive object found in server data [{entry.InstanceId}]");
            }
        }

        // Both commands come after the loop, since the tutorial list is gathered from the finished
        // objects.
        var commands = IIC.Get<IExplorerCommands>();
        commands.RestoreRoomData();
        commands.SetTutorialControls([.. _objects.Select(thing => thing.Tap).Where(tap => tap.UseForTutorial)]);
    }

    /// <summary>
    /// Only the flag changes, not the colliders: reports still arrive while it is off, and
    /// WasActivate drops them.
    /// </summary>
    public void Enable(bool value) => _isEnabled = value;

    public void UpdateForBattleState()
    {
        var state = IIC.Get<IBattleController>().State;
        // Other battle states change nothing, so what Preparing has hidden stays hidden until
        // NonActive.
        if (state is BattleStateType.Preparing or BattleStateType.NonActive)
        {
            _objects.ForEach(thing => thing.SetBattle(state == BattleStateType.Preparing));
        }
    }

    /// <summary>
    /// An unknown room throws, while an unknown object gives the default pair.
    /// </summary>
    public (string? IconId, float Position) GetMapData(string roomId, string id) => _stageMap[roomId].GetValueOrDefault(id);

    public Vector3 GetPosition(int id) => Find(id)?.Plate.GetTargetForStamina() ?? Vector3.Zero;

    public IReadOnlyDictionary<string, Dictionary<string, (string? IconId, float Position)>> GetStageInteractives() => _stageMap;

    public void WasActivate(string id, ActivationTriggerType triggerType, bool isImpassableCollider)
    {
        // The activators report the art id, which is unique within the room, so only the current
        // objects are searched.
        if (!IsListening || _objects.Find(thing => thing.Record.OrvanId == id) is not { } thing)
        {
            return;
        }

        if (triggerType == ActivationTriggerType.TapObject)
        {
            // TakesTaps covers the scene as a whole and Tap.IsEnabled this one object. A tap
            // refused by either still gets an answer from the interface.
            if (TakesTaps && thing.Tap.IsEnabled)
            {
                Activate(thing, triggerType);
            }
            else
            {
                IIC.Get<IUIController>().PointTheWay();
            }

            return;
        }

        // An obstacle or an open way stops the team whichever collider reports it.
        if (thing.IsObstacle || thing.IsOpenWay)
        {
            StopTeamAt(thing);
        }

        // The barrier only stops the team; activation is left to the contact area, so one obstacle
        // is not activated twice. An open way is not taken on contact either, but waits for
        // PressOn. IsNewContact stands last because it records the contact, which should happen
        // only when the other conditions hold.
        if (!isImpassableCollider && thing.IsActivatable && !thing.IsOpenWay && IsNewContact(thing))
        {
            Activate(thing, triggerType);
        }
    }

    public void PressOn()
    {
        // This does not pass through IsNewContact, so the same obstacle can be asked about again
        // from the same spot. A way whose request is still open is left alone.
        if (TakesTaps && _stop is { IsTapPending: false } thing && thing.HasTrigger(ActivationTriggerType.ContractGroup))
        {
            Activate(thing, ActivationTriggerType.ContractGroup);
        }
    }

    public string? StopAt(DirectionType side) => side != DirectionType.None && _stop is { } thing && side == Team.BlockedSide ? thing.Record.OrvanId : null;

    public DirectionType FindSideToGo()
    {
        var team = Team.UnitsContainer.Position.X;
        var usable = _objects.FindAll(thing => thing.IsActivatable);
        // To the right any usable thing counts while the team's Position is below 1; from 1 on,
        // only an open way does. With the team at X 5, a chest at 9 gives Right at Position 0.5
        // but not at Position 1.
        if (usable.Exists(thing => thing.X > team && (thing.IsOpenWay || Team.Position < 1)))
        {
            return DirectionType.Right;
        }

        // The left is offered only for an open way, and not at all if the room has a usable exit.
        // A thing at exactly the team's X counts for neither side.
        var isAtExit = usable.Exists(thing => thing.Record.IconType == IconType.Exit);
        return !isAtExit && usable.Exists(thing => thing.X < team && thing.IsOpenWay) ? DirectionType.Left : DirectionType.None;
    }

    public void Beckon()
    {
        if (TakesTaps)
        {
            _objects.FindAll(thing => thing.Tap.IsEnabled).ForEach(thing => thing.Hover?.Beckon());
        }
    }

    public void PointAtObstacle(Vector2 point)
    {
        // A usable thing under the point with no obstacle before it falls through to the general
        // hint, just like an empty spot.
        if (_objects.Find(thing => thing.IsActivatable && thing.Hover?.Contains(point) == true) is { } barred && FindObstacle(barred) is { } obstacle)
        {
            obstacle.Hover?.Beckon();
        }
        else
        {
            Beckon();
        }
    }

    /// <summary>A choice window that is closed without a choice ends its request without a callback.</summary>
    public void SetStateActivation(ActivationState state)
    {
        if (state == ActivationState.HideGui)
        {
            // The callback in Activate, which normally clears the mark, does not come in this
            // case, so a way would otherwise refuse taps from then on.
            _objects.ForEach(thing => thing.SetTapPending(false));
        }
    }

    public void Execute(IImpactBubbleIntObject data)
    {
        var speaker = Find(data.InteractiveObjectId);
        speaker?.Bubble.ShowBubble(data.Phrase);
        if (speaker == null)
        {
            Error($"no interactive object for id = {data.InteractiveObjectId} for show bubble");
        }
    }

    public void Execute(IImpactActivateInteractiveObject data) =>
        CoroutineTaskManager.Task.Create(Wait.EndOfFrame).Subscribe(() => ActivateByScript(data.InteractiveObjectId)).Start();

    public void Dispose()
    {
        IIC.Get<IActivationProvider>().UnregisteListener(this);
        _stageMap.Clear();
        ClearCurrentInteractives();
    }

    /// <summary>The picture of a thing on plates and maps; null for a thing without a kind.</summary>
    public static string? IconOf(IInteractiveObject record) => IoIconResources.GetValueOrDefault(record.IconType);

    /// <summary>
    /// NoVisibleActivate is left out, so hidden objects do not show up on the map although they can
    /// be activated.
    /// </summary>
    private static bool IsVisibleType(InteractiveType type) => type is InteractiveType.VisibleActivate or InteractiveType.VisibleNoActivate;

    private static void Error(string message) => ErrorUtility.Error(message, LogSystemType.Default);

    /// <summary>
    /// This is the numeric record id used by scripts and commands, not the art id that the
    /// activators report.
    /// </summary>
    private InternalState? Find(int id) => _objects.Find(thing => thing.Record.Id == id);

    private void AddToMap(string roomId, RoomData.InteractiveData entry, IInteractiveObject? record)
    {
        // The record is checked first because the last branch reads its id. An object that fails
        // either check is logged and left off the map.
        if (record == null)
        {
            Error($"[Interactive Controller]:[Initialize] no interactive object found in server data [{entry.InstanceId}]");
        }
        else if (entry.Obj == null)
        {
            Error($"[Interactive Controller]: [Initialize] no interactive object found in room [{entry.InstanceId}]");
        }
        else if (Explorer.GetInteractiveObjectData(record.Id).Value.MinimapVisability && IsVisibleType(Explorer.GetInteractiveObjectState(record.Id).Value.Type))
        {
            _stageMap[roomId][entry.InstanceId] = (IconOf(record), Rooms.GetObjectRelativePosition(roomId, entry.Obj.Transform.Position));
        }
    }

    private void Add(InternalState thing)
    {
        // The object joins the list before the subscriptions are made, so that the reach pass in
        // OnChanged already includes it.
        _objects.Add(thing);
        _subscriptions.Add(thing);
        _subscriptions.Add(Explorer.GetInteractiveObjectData(thing.Record.Id).Subscribe(data =>
        {
            thing.SetData(data);
            OnChanged(thing);
        }));
        _subscriptions.Add(Explorer.GetInteractiveObjectState(thing.Record.Id).Subscribe(state =>
        {
            thing.SetState(state);
            OnChanged(thing);
        }));
    }

    private void OnChanged(InternalState thing)
    {
        // The object already holds its new state here, so a door that has just opened is no longer
        // an obstacle. Dropping the stop also makes StopAt return null and PressOn do nothing.
        if (thing == _stop && !thing.IsObstacle && !thing.IsOpenWay)
        {
            _stop = null;
            Team.DeprecateCurrentMoveDirection(false);
        }

        // One change can bar or free any other object, for example when an obstacle disappears, so
        // all of them are checked again.
        _objects.ForEach(other => other.SetInReach(IsInReach(other)));

        var id = thing.Record.OrvanId!;
        var roomMap = _stageMap[Rooms.CurrentRoomId];
        if (thing.Data.MinimapVisability && thing.IsVisible)
        {
            // An existing entry is kept as it is, so the position on the map stays the one first
            // recorded until the object is removed.
            roomMap.TryAdd(id, (IconOf(thing.Record), Rooms.GetObjectRelativePosition(thing.Object.Transform.Position)));
        }
        else
        {
            roomMap.Remove(id);
        }

        // The interface is told last, so that it finds the map already up to date.
        IIC.Get<IUIController>().UpdateForInteractiveObject(Rooms.CurrentRoomId, id);
    }

    private void StopTeamAt(InternalState thing)
    {
        _stop = thing;
        // A thing at exactly the team's X counts as being on the left.
        Team.DeprecateMoveDirection(thing.X > Team.UnitsContainer.Position.X ? DirectionType.Right : DirectionType.Left);
    }

    // The team's collider is switched off under a panel. Switched on again, it reports what the team already stands in.
    private bool IsNewContact(InternalState thing)
    {
        // A second report of the same chest at Position 0.4 is ignored, while one at 0.5 is new.
        // Only the latest pair is remembered, so touching another thing in between makes the first
        // one new again.
        var contact = (thing, Team.Position);
        var isNew = _lastContact != contact;
        _lastContact = contact;
        return isNew;
    }

    private void Activate(InternalState thing, ActivationTriggerType trigger)
    {
        if (Explorer.TargetObject == thing.Record.Id)
        {
            // It is being activated, and its results come with a delay.
            return;
        }

        // Only a way is marked, and before the command is sent, so that a callback that comes at
        // once clears the mark instead of being overwritten by it.
        thing.SetTapPending(thing.Plate.IsJump());
        IIC.Get<IExplorerCommands>().InteractiveActivation(thing.Record.Id, trigger, view =>
        {
            // The room may have changed before the answer comes. A thing that has left the list is
            // already disposed and must not be refreshed; PlayActivation checks for a destroyed
            // object itself.
            if (_objects.Contains(thing))
            {
                thing.SetTapPending(false);
            }

            thing.PlayActivation(view);
        });
    }

    private bool IsInReach(InternalState thing) => FindObstacle(thing) == null;

    /// <summary>Returns what stands between the team and a thing, if anything.</summary>
    private InternalState? FindObstacle(InternalState thing)
    {
        var team = Team.UnitsContainer.Position.X;
        // The product is negative only if the obstacle lies strictly between the two. With the
        // team at 2 and the thing at 8, an obstacle at 5 gives 3 * -3 = -9, and one at 9 gives 7 *
        // 1 = 7. A thing is never its own obstacle, since its product is 0. The first match in
        // list order is returned, not the nearest.
        return _objects.Find(other => other.IsObstacle && (other.X - team) * (other.X - thing.X) < 0);
    }

    // Unlike taps and contacts, this works during a battle too.
    private void ActivateByScript(int id) => IIC.Get<IExplorerCommands>().InteractiveActivation(id, ActivationTriggerType.Impact, view =>
    {
        // The object is looked up only when the answer arrives, so a script that outlives its room
        // ends in the error below.
        var thing = Find(id);
        thing?.PlayActivation(view);
        if (thing == null)
        {
            Error($"[Interaction Controller]: impact activate, interactive object not found [{id}]");
        }
    });

    private void ClearCurrentInteractives()
    {
        // This disposes the objects as well, which detaches the controller from their activators
        // and plates before the list forgets them.
        _subscriptions.Dispose();
        _objects.Clear();
        _stop = null;
        _lastContact = null;
    }
}
