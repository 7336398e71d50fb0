/*
 * Builds the pier's scene from the model and keeps it in step with the slots. Init registers the
 * services, creates a mat for each position, shows the units already placed and then follows the
 * model's slot and selection values. Taps go back to the model through SetSlot, and the scene
 * changes only when the model's values do. Characters appear later than their slot's change,
 * because their templates are loaded through a callback, so each load checks the slot again before
 * it creates anything. Disabling the component ends the subscriptions and removes characters, mats
 * and map.
 */
using System.Numerics;
using Base;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Hud;
using Client.Hud.UI;
using Client.Models;
using Client.Personages;
using Client.Scenes;
using Client.Story;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using RiziVuder.Data;
using Systems.Common;

namespace Client.Screens.Units;

/// <summary>The pier under the team window: a mat for each team slot, the units that stand on them, and the stage's map.</summary>
public sealed class TransportRoot : Component
{
    private const string MarkerTemplate = "system_TransportSelection";
    private const string SlotControlId = "tutor_transport_slot";
    /// <summary>
    /// Context id of a slot's control while no unit stands there.
    /// </summary>
    private const int NoUnit = -1;
    private const int UnitSortingOrder = 3;
    private const float DropSeconds = 0.2f;
    private const float DropHeight = 70;

    private static readonly Vector2 SlotControlSize = new(250, 150);

    private readonly SceneObject _templeContainer = null!;

    /// <summary>Shown for stages that are reached by ship.</summary>
    private readonly SceneObject _container = null!;
    /// <summary>
    /// Slot ids start at 1 and this list at 0, so slot 1 stands at index 0. Each id in the model's
    /// AllSlots needs a position here, or the lookup in _slots throws.
    /// </summary>
    private readonly List<Transform> _slotPositions = [];
    private readonly Dictionary<int, Slot> _slots = [];
    private readonly DisposableList _subscriptions = [];
    private ITransportAPI _api = null!;
    /// <summary>
    /// Stays null if the stage has no map or no layout, so its users must allow for that.
    /// </summary>
    private IMapModel? _mapModel;

    public void Init(ITransportAPI api, UIData.MapData mapData, Camera raycastCamera)
    {
        _api = api;
        IIC.Register(api);
        IIC.Register(api.Data);
        IIC.Register(api.Room);
        IIC.Register(api.Resource);
        IIC.Get<IRuntimeDataStorage>().Set(Constants.UIRoot, mapData.Container.Object);
        IIC.Get<IInputController>().Initialize(raycastCamera);

        // The services above must be registered by now, as CreateSlot asks the registry for the
        // input controller. All mats must exist before the loop below shows units on them.
        for (var slot = 1; slot <= _slotPositions.Count; slot++)
        {
            _slots[slot] = CreateSlot(slot);
        }

        api.RegisterControls(_slots.Values.Select(slot => slot.Control));
        foreach (var slot in api.AllSlots)
        {
            var unit = api.GetUnitSlot(slot);
            // Only later changes come through here. The unit already in the slot is shown by the
            // next line as initial, so it stands on its mat without the drop.
            _subscriptions.Add(unit.SubscribeToChanges(value => ChangeUnitInSlot(slot, value)));
            ShowUnit(slot, unit.Value, isInitial: true);
        }

        _subscriptions.Add(api.SelectId.Subscribe(SelectUnitInSlot));
        InitMap(mapData);
    }

    public void CloseFullMap() => _mapModel?.FullMap(false);

    public void ChangeUnitInSlot(int slot, ITransportUnit? value)
    {
        RemoveUnit(slot);
        ShowUnit(slot, value, isInitial: false);
    }

    /// <summary>
    /// The check compares the unit itself, not just whether the slot is filled. If a slot changes
    /// from unit A to unit B while A loads, A's callback finds B and returns, and only B's callback
    /// creates a character.
    /// </summary>
    public void AddUnit(int slot, ITransportUnit unit, bool isInitial) =>
        _api.Resource.LoadResource<Template>(ResourceUtility.BuildId(unit.StaticData.OrvanId, ResourceType.Sprite), template =>
        {
            // The slot may have changed, or the pier closed, while the template was loading.
            if (!IsLive || _api.GetUnitSlot(slot).Value != unit)
            {
                return;
            }

            if (template == null)
            {
                ErrorUtility.SendError(new ClientException(
                    $"[Units Controller]: failed to create unit {unit.StaticData.OrvanId}, no prefab found in client data"));
                return;
            }

            CreateCharacter(slot, unit, template, isInitial);
        });

    public void RemoveUnit(int slot)
    {
        if (_slots[slot].Character is not { } character)
        {
            return;
        }

        // Does nothing further for a slot whose character has not loaded yet; the check in AddUnit
        // then stops the late one.
        _slots[slot].Character = null;
        _slots[slot].Control.UpdateContextId(NoUnit);
        character.RequireModule<ISelectionModule>().CanBeSelected(false);
        character.Dispose();
        character.Object.Destroy();
    }

    /// <summary>Marks the picked slot; a tap on any other character picks that one's slot. A reserve slot or 0 marks none.</summary>
    public void SelectUnitInSlot(int selectedSlot)
    {
        foreach (var (id, slot) in _slots)
        {
            slot.Marker.SetSelection(id == selectedSlot);
            var selection = slot.Character?.RequireModule<ISelectionModule>();
            selection?.CanBeSelected(false, withoutSelection: true);
            // The picked slot's character gets no action, while the others pass on their own slot
            // id, as their mats do.
            selection?.CanBeSelected(true, withoutSelection: true, id == selectedSlot ? null : () => _api.SetSlot(id));
        }
    }

    protected override void OnDisabled()
    {
        // Goes first, so that no slot change can add a character during the removal below. The
        // slots are cleared only after the loop, because RemoveUnit still looks them up by id.
        _subscriptions.Dispose();
        foreach (var (id, slot) in _slots)
        {
            RemoveUnit(id);
            slot.Marker.Object.Destroy();
        }

        _slots.Clear();
        _mapModel?.Dispose();
        _mapModel = null;
    }

    private Slot CreateSlot(int id)
    {
        var marker = _api.Resource.GetSync<Template>(MarkerTemplate)!.Create<TransportSelectionData>(Object);
        marker.Object.Name = $"place-{id}";
        marker.Object.SetAsFirstSibling();
        marker.Transform.LocalPosition = _slotPositions[id - 1].LocalPosition;
        marker.Tapped += () => _api.SetSlot(id);
        IIC.Get<IInputController>().RegisterITap(marker);
        // Lessons reach the slot through this control, which picks it just as a tap on the mat
        // does.
        return new Slot(marker, new TutorHelper(SlotControlId, SlotControlSize, marker.Transform, () => _api.SetSlot(id)));
    }

    private void ShowUnit(int slot, ITransportUnit? unit, bool isInitial)
    {
        _slots[slot].Marker.SetEmpty(unit == null);
        _slots[slot].Control.UpdateContextId(unit?.StaticData.Id ?? NoUnit);
        if (unit != null)
        {
            AddUnit(slot, unit, isInitial);
        }
    }

    private void CreateCharacter(int slot, ITransportUnit unit, Template template, bool isInitial)
    {
        var character = template.Create<AbstractUnit>(Object);
        character.Transform.LocalPosition = _slotPositions[slot - 1].LocalPosition;
        character.Initialize(unit, (int)UnitModuleConfiguration.Transport);
        character.RequireModule<IViewModule>().SortingOrder = UnitSortingOrder;
        character.Object.SetActive(true);
        _slots[slot].Character = character;
        // The selection was last applied before this character existed, so it is applied again to
        // give the character its tap action.
        SelectUnitInSlot(_api.SelectId.Value);
        if (!isInitial)
        {
            Object.Loop.Start(DropOntoMat(character.Transform, _slots[slot].Marker), character.Object);
        }
    }

    /// <summary>
    /// Lets the character fall with growing speed. The height is 70 * (1 - part²): 70 at the start,
    /// 52.5 halfway through the time and 0 at the end. With frames of 0.05 seconds, part grows by
    /// 0.25 and the fall takes four steps.
    /// </summary>
    private IEnumerator<Wait?> DropOntoMat(Transform character, TransportSelectionData marker)
    {
        var ground = character.LocalPosition;
        for (var part = 0f; part < 1; part += Object.Loop.Time.Delta / DropSeconds)
        {
            character.LocalPosition = ground + new Vector3(0, DropHeight * (1 - (part * part)), 0);
            yield return null;
        }

        // The loop ends once part reaches or passes 1, without drawing that step, so the exact
        // position is set here before the landing effect plays.
        character.LocalPosition = ground;
        marker.SetPlace();
    }

    private void InitMap(UIData.MapData mapData)
    {
        // The map needs both the prefab and the layout; if either is missing, the map is hidden
        // and both containers are left as they are.
        if (_api is not { StageMapPrefab: { } mapTemplate, StageData: { } stage })
        {
            mapData.SetActive(false);
            return;
        }

        _templeContainer.SetActive(stage.Type == TransportType.Temple);
        _container.SetActive(stage.Type == TransportType.Ship);
        _mapModel = new MapModel(mapData, mapTemplate, _api.Room.GetAllRooms());
        _mapModel.ChangeVisible(true);
        _mapModel.UpdateMap(stage.Rooms.ToDictionary(room => room.Id, GetIcons));
    }

    /// <summary>
    /// Maps the id of each thing in the room to its icon and position. Things without a record,
    /// hidden from the minimap or without an icon type are left out. A layout room that matches no
    /// room of the model makes First throw.
    /// </summary>
    private Dictionary<string, (string? IconId, float Position)> GetIcons(StageIOPersistantData.RoomData room)
    {
        // Art ids repeat between stages and rooms, so only the records of this room count.
        var roomId = _api.Room.GetAllRooms().First(record => record.OrvanId == room.Id).Id;
        var records = _api.GetAllRoomInteractiveObjects().FindAll(record => record.RoomId == roomId);
        var icons = new Dictionary<string, (string?, float)>();
        foreach (var thing in room.Interactives)
        {
            if (records.Find(record => record.OrvanId == thing.Id) is { MinimapVisability: true, IconType: not IconType.None } record)
            {
                icons[thing.Id] = (InteractionController.IconOf(record), thing.Position);
            }
        }

        return icons;
    }

    private sealed record Slot(TransportSelectionData Marker, TutorHelper Control)
    {
        public AbstractUnit? Character { get; set; }
    }
}
