/*
 * Shows one map object in two places by changing its parent, together with the team's marker. In
 * the minimap the marker stays still and the map moves beneath it; in the full map the marker
 * becomes a child of the map and scrolls with it. A change of mode attaches both, switches the two
 * panels and then refreshes the rooms, whose covers, clicks and marks depend on the mode. Object
 * icons are children of their rooms and so move along.
 */
using System.Numerics;
using Client.Scenes;
using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using StateType = Client.Hud.MapPresenter.StateType;

namespace Client.Hud;

public interface IMapView
{
    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>Moves the one map between the minimap's window and the full map's scroll view.</summary>
public sealed class MapView : IMapView
{
    private static readonly Vector2 Centre = new(0.5f, 0.5f), LeftMiddle = new(0, 0.5f), DefaultIconSize = new(25, 25);

    private readonly IMapPresenter _presenter;
    private readonly UIData.MapData _uiData;
    private readonly RectTransform _map;
    /// <summary>
    /// Only children of the map with a button count as rooms here.
    /// </summary>
    private readonly List<Button> _rooms;
    private readonly Dictionary<string, SceneObject> _icons = [];
    private readonly List<SceneObject> _covers = [];
    /// <summary>
    /// The marker's place in the minimap, kept so that it can return there from the full map.
    /// </summary>
    private readonly Vector2 _markerPosition;

    public MapView(IMapPresenter presenter, UIData.MapData uiData, RectTransform map)
    {
        _presenter = presenter;
        _uiData = uiData;
        _map = map;
        _rooms = [.. map.Object.Children.Select(room => room.Get<Button>()).OfType<Button>()];
        _markerPosition = uiData.UnitPoint.AnchoredPosition;
        // The button belongs to the HUD data and not to this view, so earlier handlers are cleared
        // to leave just this one.
        uiData.FullMapButton.Click.RemoveAll();
        uiData.FullMapButton.Click.Add(presenter.FullMapEvent);

        // Rooms take clicks away from the map that they lie on. The pier has a map too, but no controller.
        foreach (var area in _rooms.Select(room => room.Object).Append(uiData.FullMapMode.Object))
        {
            area.Add<PointerEvents>().Click.Add(_ => IIC.Find<IUIController>()?.PointTheWay());
        }
    }

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Show or StateType.Hide:
                _uiData.SetActive(state == StateType.Show);
                break;
            case StateType.AddIcon:
                AddIcon((string)parameters[0], (Picture)parameters[1], (RectTransform)parameters[2], (Vector2)parameters[3], (bool)parameters[4]);
                break;
            // An id without an icon matches no case and is ignored.
            case StateType.RemoveIcon when _icons.Remove((string)parameters[0], out var icon):
                icon.Destroy();
                break;
            case StateType.Update:
                FollowTeam();
                break;
            case StateType.UpdateRoom:
                RefreshRooms(isFull: false);
                FollowTeam();
                break;
            case StateType.FullMode:
                ShowFull();
                break;
            case StateType.MiniMode:
                ShowMini();
                break;
        }
    }

    private static void Attach(RectTransform rect, RectTransform parent, Vector2 anchor, Vector2 position)
    {
        rect.Object.SetParent(parent.Object, keepWorld: false);
        // The anchors come before the position, which is measured from them.
        rect.AnchorMin = anchor;
        rect.AnchorMax = anchor;
        rect.AnchoredPosition = position;
    }

    private void AddIcon(string id, Picture picture, RectTransform room, Vector2 position, bool isDefault)
    {
        // The first icon for an id stays until it is removed; a second request does not change its
        // picture or place.
        if (_icons.ContainsKey(id))
        {
            return;
        }

        var icon = _uiData.IconIOPrefab.Create<Image>(room.Object);
        icon.Object.Name = id + "_Icon";
        icon.Picture = picture;
        icon.Rect.AnchoredPosition = position;
        if (isDefault)
        {
            icon.Rect.Size = DefaultIconSize;
        }

        _icons[id] = icon.Object;
    }

    private void FollowTeam()
    {
        // The map is moved by its pivot: the presenter picks the point of the map that should lie
        // on the container's origin, and the reset of the position then puts it there.
        _map.Pivot = _presenter.GetUnitRelativePositionPresent();
        _map.LocalPosition = Vector3.Zero;
    }

    private void ShowFull()
    {
        // A scroll view pins small content to its left edge; shrinking the view to the map centres it instead.
        var scroller = _uiData.FullMapScroller;
        // A map of 600 by 200 in a parent of 800 by 500 gives a view of 600 by 200; a map 1200
        // wide gets a view 800 wide and scrolls.
        scroller.Rect.Size = Vector2.Min(_map.Size, scroller.Rect.ParentRect!.Size);
        scroller.Content = _map;
        _map.Pivot = LeftMiddle;
        Attach(_map, _uiData.FullMapContainer, LeftMiddle, Vector2.Zero);
        // The lower left anchor matches the corner from which the presenter measures the team's
        // place.
        Attach(_uiData.UnitPoint, _map, Vector2.Zero, _presenter.GetUnitAbsolutePositionPresent());
        ShowMode(isFull: true);
        // The legend shows an entry only if some icon on the map has the same picture name.
        var signs = _icons.Values.Select(SignOf).ToHashSet();
        foreach (var entry in _uiData.Legend.Children)
        {
            entry.SetActive(signs.Contains(SignOf(entry)));
        }
    }

    private static string? SignOf(SceneObject icon) => icon.GetInChildren<Image>(includeInactive: true)?.Picture?.Name;

    private void ShowMini()
    {
        Attach(_map, _uiData.MiniMapContainer, Centre, Vector2.Zero);
        Attach(_uiData.UnitPoint, _uiData.MiniMapContainer, Centre, _markerPosition);
        // Needed here because the full map has changed the pivot, and updates may not run yet.
        FollowTeam();
        ShowMode(isFull: false);
    }

    private void ShowMode(bool isFull)
    {
        // Done again after each change of parent, to keep the map ahead of the marker that shares
        // the minimap's container.
        _map.Object.SetAsFirstSibling();
        _uiData.FullMapMode.Object.SetActive(isFull);
        _uiData.MiniMapMode.Object.SetActive(!isFull);
        RefreshRooms(isFull);
    }

    private void RefreshRooms(bool isFull)
    {
        // Covers are rebuilt from nothing, so a room that is no longer hidden loses its cover.
        _covers.ForEach(cover => cover.Destroy());
        _covers.Clear();
        foreach (var room in _rooms)
        {
            var id = room.Object.Name;
            // The minimap does not hide rooms; there the rooms stay active and get no cover.
            var isHidden = isFull && _presenter.GetRoomHiddenPresent(id);
            room.Object.SetActive(!isHidden);
            if (isHidden)
            {
                Cover(room.Rect);
            }

            foreach (var control in room.Object.GetAllInChildren<Selectable>(includeInactive: true))
            {
                control.Interactable = _presenter.GetRoomActivePresent(id);
            }

            // Reads the button's own flag, so it must come after the loop that sets the controls:
            // only the team's current room gets the mark, and only on the full map.
            room.Object.Find("here")?.SetActive(isFull && room.Interactable);
            // This method runs again at a change of mode or room, and handlers would otherwise
            // pile up. In the minimap the rooms are left with none.
            room.Click.RemoveAll();
            if (isFull)
            {
                room.Click.Add(() => _presenter.RoomEvent(id, room.Rect.AnchoredPosition));
            }
        }
    }

    // The room's drawing is part of the map's picture, so deactivating the room does not hide it.
    private void Cover(RectTransform room)
    {
        var cover = (RectTransform)_uiData.HiddenRoomPrefab.Create(_map.Object).Transform;
        cover.MoveTo(room);
        // Pivot and size are both copied, so that the cover spans the same rectangle as the room.
        cover.Pivot = room.Pivot;
        cover.Size = room.Size;
        _covers.Add(cover.Object);
    }
}
