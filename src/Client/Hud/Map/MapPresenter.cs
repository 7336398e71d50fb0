/*
 * Builds the map from its template and stands between the room data of the model and the drawing
 * of the view. It finds rooms by the names of the map's children, which must equal the room ids.
 * The view calls back for the team's place, which is computed from the current room's rectangle
 * and the team's share of the way along it. Adding an icon is prepared here, and a change of room
 * is noted here first; other states go straight to the view.
 */
using System.Numerics;
using Client.Explorer;
using Client.Framework.App;
using Client.Scenes;
using Engine.Canvas;
using Engine.Templates;

namespace Client.Hud;

public interface IMapPresenter : IDisposable
{
    void RoomEvent(string id, Vector2 position);

    void FullMapEvent();

    /// <summary>The pivot that puts the team's place on the map under the marker.</summary>
    Vector2 GetUnitRelativePositionPresent();

    /// <summary>The team's place, from the map's lower left corner.</summary>
    Vector2 GetUnitAbsolutePositionPresent();

    bool GetRoomActivePresent(string roomId);

    bool GetRoomHiddenPresent(string roomId);

    void UpdateView(MapPresenter.StateType state, params object[] parameters);
}

/// <summary>Creates the map from its template and converts positions along a room to places on the map.</summary>
public sealed class MapPresenter : IMapPresenter
{
    // The team walks and the icons stand this far inside a room's rectangle.
    private const float SideIndent = 30, EdgeIndent = 25;

    private readonly IMapModel _model;
    private readonly IMapView _view;
    private readonly RectTransform _map;
    private readonly Dictionary<string, RectTransform> _rooms = [];
    /// <summary>
    /// Read once, while the marker is in the minimap, because the full map moves it.
    /// </summary>
    private readonly float _markerX;
    private RectTransform _currentRoom;

    public MapPresenter(IMapModel model, UIData.MapData uiData, Template mapTemplate)
    {
        _model = model;
        _map = (RectTransform)mapTemplate.Create(uiData.MiniMapContainer.Object).Transform;
        _map.Object.SetAsFirstSibling();
        foreach (var room in _map.Object.Children)
        {
            if (room.Transform is not RectTransform rect)
            {
                ErrorUtility.Error($"[Map]: object in child map prefab [{_map.Object.Name}] not RectTransform", LogSystemType.Default);
                continue;
            }

            // A room object needs a text label somewhere below it, even an inactive one.
            var title = room.GetInChildren<TextLabel>(includeInactive: true)!;
            UIController.SetTextWithStyle(title, model.RoomTitle(room.Name), IIC.Get<IUXData>().GetText("explore_map_room_title"));
            _rooms[room.Name] = rect;
        }

        // The template must contain the starting room, or this lookup throws.
        _currentRoom = _rooms[model.GetCurrentRoom()];
        _markerX = uiData.UnitPoint.AnchoredPosition.X;
        _view = new MapView(this, uiData, _map);
    }

    public enum StateType { Show, Hide, AddIcon, RemoveIcon, FullMode, MiniMode, Update, UpdateRoom }

    public void RoomEvent(string id, Vector2 position) => _model.RoomInfo(id, position);

    public void FullMapEvent()
    {
        // Without a UI controller the model switches the map directly; otherwise the controller is
        // asked to change the mode.
        if (IIC.Find<IUIController>() is not { } ui)
        {
            _model.FullMap(true);
            return;
        }

        ui.AudioEvent(UIAudioEventTypeEnum.MiniMapTouch);
        ui.FullMapMode(true);
    }

    /// <summary>
    /// With the team at (430, 25), the marker at x = -70 and a map of 1000 by 200, the pivot is
    /// (500, 25) / (1000, 200) = (0.5, 0.125). The team then lies 70 left of the pivot, just where
    /// the marker is.
    /// </summary>
    public Vector2 GetUnitRelativePositionPresent() => (GetUnitAbsolutePositionPresent() - new Vector2(_markerX, 0)) / _map.Size;

    public Vector2 GetUnitAbsolutePositionPresent() =>
        _currentRoom.AnchoredPosition + new Vector2(Along(_currentRoom, _model.GetUnitsPosition()), EdgeIndent);

    public bool GetRoomActivePresent(string roomId) => _model.RoomIsActive(roomId);

    public bool GetRoomHiddenPresent(string roomId) => _model.RoomIsHidden(roomId);

    public void UpdateView(StateType state, params object[] parameters)
    {
        if (state == StateType.AddIcon)
        {
            // The order is room id, object id, icon name, position. The position must be boxed as
            // a float, or the cast fails.
            AddIcon((string)parameters[0], (string)parameters[1], (string)parameters[2], (float)parameters[3]);
            return;
        }

        if (state == StateType.UpdateRoom)
        {
            // Set before the view is told, because the view asks for the team's place at once. An
            // unknown room is logged and the former one stays.
            _currentRoom = FindRoom(_model.GetCurrentRoom()) ?? _currentRoom;
        }

        _view.UpdateView(state, parameters);
    }

    // The icons are children of the map and are destroyed with it.
    public void Dispose() => _map.Object.Destroy();

    /// <summary>
    /// In a room 200 wide, position 0 gives 30, 0.25 gives 65 and 1 gives 170; values outside 0 to
    /// 1 stop at the ends.
    /// </summary>
    private static float Along(RectTransform room, float position) => float.Lerp(SideIndent, room.Width - SideIndent, Math.Clamp(position, 0, 1));

    private void AddIcon(string roomId, string id, string icon, float position)
    {
        if (FindRoom(roomId) is { } room)
        {
            var picture = UIController.FindImage(icon);
            var place = new Vector2(Along(room, position), -EdgeIndent);
            // The last argument tells the view that the default picture stands in for one that was
            // not found, so that it sets a fixed size.
            _view.UpdateView(StateType.AddIcon, id, picture ?? UIController.GetDeafultImage()!, room, place, picture == null);
        }
    }

    private RectTransform? FindRoom(string roomId)
    {
        if (!_rooms.TryGetValue(roomId, out var room))
        {
            ErrorUtility.Error($"[Map]: no information about room was found in prefab of stage minimap [{roomId}]", LogSystemType.Default);
        }

        return room;
    }
}
