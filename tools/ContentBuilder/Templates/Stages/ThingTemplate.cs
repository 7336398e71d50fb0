/*
 * Turns one laid-out thing into a "thing" element: Of works out the sizes and places, Drawing adds
 * the attributes of a thing with states, and Companion adds a shadow and a puppet for each figure
 * after the first. A thing without states is itself a puppet, taken from its first figure, so it
 * must have at least one. Apart from "at", the places are offsets from the thing's own point,
 * while the limits of the room are absolute. That is why the plate is clamped in room coordinates
 * and the point is subtracted afterwards.
 */
using System.Xml.Linq;
using RiziVuder.Data;
using static ContentBuilder.Templates.TemplateContext;

namespace ContentBuilder.Templates;

/// <summary>Fills in the pattern <c>thing.xml</c> for one interactive object.</summary>
internal static class ThingTemplate
{
    private const float PlateAboveTop = 60;
    private const float PlateHalfHeight = 38;
    private const float HighestPlate = 800;
    private const float PlateMargin = 300;
    private const float NarrowestTap = 180;
    private const float AreaHeight = 300;
    private const float ShadowWidth = 200;

    /// <summary>A barrier is a little narrower than the contact area, so that the team is not stopped just short of the contact.</summary>
    private const float BarrierInset = 10;

    /// <summary>
    /// An icon type without an entry here gets a null sound and 0 sparks from the lookup in Of.
    /// </summary>
    private static readonly Dictionary<IconType, (string Sound, int Sparks)> UseByKind = new()
    {
        [IconType.Go] = ("door", 0),
        [IconType.Chest] = ("chest_open", 14),
        [IconType.Trap] = ("trap", 0),
        [IconType.Buffer] = ("heal", 10),
        [IconType.Exit] = ("keystone", 24),
        [IconType.Scroll] = ("scroll", 10),
        [IconType.Knowledge] = ("keystone", 8),
        [IconType.Block] = ("blunt", 8),
        [IconType.ClosedDoor] = ("door", 8),
    };

    public static XElement Of(ThingLayout thing, RoomLayout room, string id)
    {
        var (record, point, bounds) = (thing.Record, thing.Point, thing.Bounds);
        // With the room from 0 to 3000 and a lone figure at 100, the clamp gives 300 and the
        // offset is 200. A room narrower than twice the margin would make Math.Clamp throw, as its
        // lower limit would pass the upper one.
        var plateX = Math.Clamp(point.X + (thing.Figures.Count > 1 ? bounds.MidX : 0), room.Left.X + PlateMargin, room.Right.X - PlateMargin) - point.X;
        // Bounds.Top is negative above the point: with the point at 200 and a top of -400 the
        // plate comes to 660, which is under the limit, so the offset is 460.
        var plateY = Math.Min(point.Y - bounds.Top + PlateAboveTop, HighestPlate) - point.Y;
        // The tap area reaches from the point up to the plate's upper edge or the thing's top,
        // whichever is higher: 460 + 38 = 498 beats 400, and its middle is then at 249.
        var tapHeight = Math.Max(-bounds.Top, plateY + PlateHalfHeight);
        var (sound, sparks) = UseByKind.GetValueOrDefault(record.IconType);
        return Element(
            "thing",
            [
                ("id", id), ("at", Numbers(point.X, point.Y)), ("control", $"tutor_{thing.Id}"), ("outlinePart", $"#{id}.outline"),
                .. thing.States.Count > 0 ? Drawing(thing, id) : [("puppet", thing.Figures[0].Shape.Name), ("shadow", ShadowScale(thing.Figures[0]))],
                ("plateAt", Numbers(plateX, plateY)),
                ("asks", record.Activations.Values.Any(activation => activation.Settings?.Auto != true && activation.Cost?.Stamina != null) ? "yes" : null),
                ("tapAt", Numbers(bounds.MidX, tapHeight / 2)), ("tapSize", Numbers(Math.Max(bounds.Width, NarrowestTap), tapHeight)),
                ("contactSize", Numbers(2 * thing.Reach, AreaHeight)), ("barrierSize", Numbers(2 * (thing.Reach - BarrierInset), AreaHeight)),
                ("sound", sound), ("sparks", sparks),
            ],
            thing.Figures.Skip(1).SelectMany(Companion));
    }

    private static (string, object?)[] Drawing(ThingLayout thing, string id)
    {
        // A thing that has not appeared yet leaves no remains, and a way that is gone is not shown as merely closed.
        var leavesRemains = thing.States.Count > 1 && thing.Record.Availibility == AvailibilityType.VisibleAndEnable && !thing.IsWay;
        // Of calls this only when there are states, so the first one exists. It is the picture at
        // the start, and the last one serves as the remains.
        return
        [
            ("picture", thing.States[0].Name), ("states", string.Join(' ', thing.States.Select(state => state.Name))),
            ("order", thing.IsWay ? -1 : 1),
            ("afterUse", thing.IsWay ? "Same" : thing.Record.IconType == IconType.Knowledge ? "Toggled" : null),
            ("remains", leavesRemains ? thing.States[^1].Name : null), ("remainsPart", leavesRemains ? $"#{id}.remains" : null),
        ];
    }

    private static XElement[] Companion(ThingLayout.Figure figure) =>
    [
        Element("sprite", [("picture", "shadow"), ("at", Numbers(figure.X, figure.Y)), ("scale", ShadowScale(figure))]),
        Element(
            "puppet",
            [
                ("puppet", figure.Shape.Name), ("at", Numbers(figure.X, figure.Y)), ("scale", Numbers(ThingLayout.FigureScale)), ("turn", "0 180 0"),
                ("sortingOrder", figure.Y > 0 ? 1 : 3),
            ]),
    ];

    /// <summary>
    /// A figure 200 wide has a shadow of scale 1; one of 100 is held at 0.7 and one of 400 at 1.8.
    /// </summary>
    private static string ShadowScale(ThingLayout.Figure figure) => Numbers(Math.Clamp(figure.Width / ShadowWidth, 0.7f, 1.8f));
}
