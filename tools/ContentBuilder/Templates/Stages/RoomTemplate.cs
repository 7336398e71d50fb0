/*
 * Turns a RoomLayout into the XML object of one room; StageGenerator calls it for each room of a
 * scene. Of assembles the object: Data comes first and holds the settings, then follow the layers,
 * end points, path points, sounds and things. Data refers to these by id, so the ids and source
 * names that it writes must match those that Of, Layer and ThingId give out.
 */
using System.Xml.Linq;
using Engine.Assets;
using static ContentBuilder.Templates.TemplateContext;

namespace ContentBuilder.Templates;

/// <summary>Writes one room of a stage scene. All rooms share the scene's names, so each id begins with the room's own.</summary>
internal static class RoomTemplate
{
    /// <summary>
    /// Layers are placed at this y, and the dusk is centred at half of it, 540.
    /// </summary>
    private const float ViewHeight = 1080;
    private const int FrontSortingLayer = 4;

    /// <summary>Below the second of a room change, so that the next room's music is not refused as still playing.</summary>
    private const float FadeOutSeconds = 0.8f;

    /// <summary>
    /// Layers get negative orders that rise to -1, so three layers have -3, -2 and -1. Within one
    /// sorting layer, a later layer thus lies over an earlier one, and all stay below order 0.
    /// </summary>
    public static XElement Of(RoomLayout room) => Element(
        "object",
        [("id", room.Id)],
        Data(room),
        room.Place.Layers.Select((layer, index) => Layer(room, layer, order: index - room.Place.Layers.Count)),
        room.Air.Select(point => Element(point.Picture!, [("at", Numbers(point.X, point.Y))])),
        Element("dusk", [("id", $"{room.Id}-dusk"), ("at", Numbers((room.Left.X + room.Right.X) / 2, ViewHeight / 2))]),
        Point($"{room.Id}-left", room.Left),
        Point($"{room.Id}-right", room.Right),
        room.Path.Select((point, index) => Point($"{room.Id}-path{index}", point)),
        Element("room-source", [("source", "walking")]),
        Element("room-source", [("source", "battle")]),
        Element("room-source", [("source", "ambience"), ("channel", "Ambient"), ("group", "SFX")]),
        room.Things.Select(thing => ThingTemplate.Of(thing, room, ThingId(room, thing))));

    /// <summary>
    /// Entries are stored as a fraction of the path, after StandingX has moved them onto it: on a
    /// path from 400 to 2400, a point at 900 becomes 0.25 and one at 100 becomes 0. A layer without
    /// travel gets no parallax entry, and a dark room gets no dusk to enable.
    /// </summary>
    private static XElement Data(RoomLayout room) => Element(
        "RoomData",
        [("id", room.Id), ("trajectory", string.Join(' ', room.Path.Select((_, index) => $"#{room.Id}-path{index}")))],
        Element("cameraBoard", [("left", $"#{room.Id}-left"), ("right", $"#{room.Id}-right")]),
        room.Entries.Select(entry => Element("PlacePoint", [("id", entry.Name), ("value", Numbers(room.AlongPath(room.StandingX(entry))))])),
        room.Place.Layers.Where(layer => layer.Travel != 0).Select(layer =>
            Element("ParallaxData", [("parallaxType", "GameObject"), ("speed", Numbers(layer.Travel)), ("parallaxObjects", $"#{layer.Picture}")])),
        room.Things.Select(thing => Element("InteractiveData", [("instanceId", thing.Id), ("obj", $"#{ThingId(room, thing)}.body")])),
        Element(
            "musicData",
            [],
            Loop("outBattleMusic", "walking", "music_explore"),
            Loop("inBattleMusic", "battle", "music_battle"),
            Loop("ambience", "ambience", room.Place.Layers.Any(layer => layer.Name == "sky") ? "ambience_isles" : "ambience_temple")),
        Element("battleObjectsLayerData", [("enableObjects", room.IsDark ? null : $"#{room.Id}-dusk")]));

    private static XElement Loop(string field, string source, string clip) => Element(
        field, [("id", source), ("audioSourceId", source), ("audioClips", clip), ("loop", "yes"), ("fadeInTime", 1), ("fadeOutTime", Numbers(FadeOutSeconds))]);

    private static XElement Layer(RoomLayout room, PlaceLayer layer, int order)
    {
        (string, object?)[] place = [("id", layer.Picture), ("at", Numbers(room.Left.X, ViewHeight))];
        (string, object?)[] look = [("picture", layer.Picture), ("sortingLayer", layer.Travel > 0 ? FrontSortingLayer : null), ("sortingOrder", order)];
        if (layer.Clip == null)
        {
            return Element("sprite", [.. place, .. look]);
        }

        // The room moves the layer with the camera, so its clip needs an object of its own.
        var player = Element("ClipPlayer", [("book", "places"), ("plays", layer.Clip)]);
        // The id and the place in the room stay on the outer object, which is the one that
        // ParallaxData names. The sprite inside is shifted by the pivot with y negated, so a pivot
        // of (300, 200) gives (300, -200).
        return Element("object", place, Element("sprite", [.. look, ("at", Numbers(layer.PivotX, -layer.PivotY))], player));
    }

    private static XElement Point(string id, PlacePoint point) => Element("object", [("id", id), ("at", Numbers(point.X, point.Y))]);

    private static string ThingId(RoomLayout room, ThingLayout thing) => $"{room.Id}-thing-{thing.Id}";
}
