/*
 * Answers the map's questions about rooms and the team's position, and decides when the map
 * follows the team. While the model is registered with the logic controller, its update makes the
 * view follow the team; battles and the full map unregister it. Room data comes from the list
 * given at construction, live data from controllers that may be absent.
 */
using System.Numerics;
using Client.Framework.App;
using Client.Scenes;
using CoreGameplay;
using Engine.Templates;
using RiziVuder.Logic.Static;
using StateType = Client.Hud.MapPresenter.StateType;

namespace Client.Hud.UI;

/// <summary>The stage map. It also serves the scene in which the team is placed, which has no UI, team or environment controller.</summary>
public sealed class MapModel : IMapModel, IUpdate
{
    private readonly LogicController _driver = LogicController.I;
    /// <summary>
    /// Keeps the order in which the rooms were given, because the first one stands in when no
    /// current room is known.
    /// </summary>
    private readonly OrderedDictionary<string, IRoom> _rooms = [];
    private readonly IMapPresenter _presenter;

    public MapModel(UIData.MapData uiData, Template mapTemplate, IEnumerable<IRoom> rooms)
    {
        foreach (var room in rooms)
        {
            // Room ids must be present and unique, since a null or repeated key throws.
            _rooms.Add(room.OrvanId!, room);
        }

        // The presenter asks for room titles and the current room while it is built, so the rooms
        // must be filled in before.
        _presenter = new MapPresenter(this, uiData, mapTemplate);
        StageMode();
    }

    public void Update() => _presenter.UpdateView(StateType.Update);

    public void UpdateMap(IReadOnlyDictionary<string, Dictionary<string, (string? IconId, float Position)>> table)
    {
        foreach (var (roomId, objects) in table)
        {
            foreach (var (id, (icon, position)) in objects)
            {
                _presenter.UpdateView(StateType.AddIcon, roomId, id, icon ?? "", position);
            }
        }
    }

    public void UpdateInteractive(string roomId, string id, string? icon, float position)
    {
        if (string.IsNullOrEmpty(icon))
        {
            // Icons are kept by object id alone, so ids must differ between rooms too. Adding an
            // id that already has an icon changes nothing; to swap a picture, remove the icon
            // first.
            _presenter.UpdateView(StateType.RemoveIcon, id);
        }
        else
        {
            _presenter.UpdateView(StateType.AddIcon, roomId, id, icon, position);
        }
    }

    public void UpdateRoom() => _presenter.UpdateView(StateType.UpdateRoom);

    public void BattleMode() => _driver.UnregisterIUpdate(this);

    public void StageMode() => _driver.RegisterIUpdate(this);

    // A click on a room of the full map has no action.
    public void RoomInfo(string id, Vector2 position)
    {
    }

    public void FullMap(bool state)
    {
        _presenter.UpdateView(state ? StateType.FullMode : StateType.MiniMode);
        if (state)
        {
            // An update would set the pivot and position for the minimap and so shift the full
            // map.
            _driver.UnregisterIUpdate(this);
        }
        else
        {
            _driver.RegisterIUpdate(this);
        }
    }

    public bool RoomIsActive(string roomId) => roomId == GetCurrentRoom();

    /// <summary>
    /// The room where the team stands counts as visible even if it is marked hidden. An unknown
    /// room is logged and counts as not hidden.
    /// </summary>
    public bool RoomIsHidden(string roomId) => !RoomIsActive(roomId) && FindRoom(roomId) is { Hidden: true };

    public string? RoomTitle(string roomId) => FindRoom(roomId)?.Title ?? "";

    public void ChangeVisible(bool isShow) => _presenter.UpdateView(isShow ? StateType.Show : StateType.Hide);

    public float GetUnitsPosition() => IIC.Find<IUnitsControl>()?.GetLocationRelativePosition(true) ?? 0;

    public string GetCurrentRoom() => IIC.Find<IEnviromentControl>()?.CurrentRoomId is { Length: > 0 } id ? id : _rooms.GetAt(0).Key;

    public void Dispose()
    {
        // Comes first, so that no update reaches a destroyed map.
        _driver.UnregisterIUpdate(this);
        _presenter.Dispose();
    }

    private IRoom? FindRoom(string roomId)
    {
        if (!_rooms.TryGetValue(roomId, out var room))
        {
            ErrorUtility.Error($"[Map]: no room found with id [{roomId}]", LogSystemType.Default);
        }

        return room;
    }
}
