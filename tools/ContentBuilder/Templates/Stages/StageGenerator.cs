using System.Xml.Linq;
using RiziVuder.Logic.Static;
using static ContentBuilder.Templates.TemplateContext;

namespace ContentBuilder.Templates;

/// <summary>
/// Writes the scene of every playable stage, and the outline of it that the pier shows. The patterns that the scenes are made of are
/// in <c>content/templates/scenes/</c>.
/// </summary>
public sealed class StageGenerator : ITemplateGenerator
{
    public void Generate(TemplateContext context)
    {
        var world = context.Data.ExplorerStatic;
        foreach (var stage in world.Stages.Values.Where(stage => !stage.ComingSoon))
        {
            var rooms = world.Rooms.Values.Where(room => room.StageId == stage.Id).Select(room => RoomLayout.Read(context, room)).OfType<RoomLayout>().ToList();
            StageCheck.Run(context, stage, rooms);
            context.Write($"scenes/{stage.OrvanId}", Scene(context, stage, rooms));
            context.Write($"StageIO/{stage.OrvanId}", Outline(rooms, isTemple: stage.ZoneId == world.Zones.Keys.Min()));
        }
    }

    // The driver comes first: a scene is destroyed in order, and the driver must end it while the rest still exists.
    private static XElement Scene(TemplateContext context, IStage stage, List<RoomLayout> rooms)
    {
        var actions = context.Data.ActionScenesOf(stage).Where(id => context.FindFile($"templates/scenes/{id}.xml") != null).ToList();
        return Element(
            "scene",
            [],
            Element("object", [("id", "driver")], Element("LogicController", [("configType", "Base")])),
            Element(
                "stage-base",
                [
                    ("team", "#team"),
                    ("map", context.FindPlace($"{stage.OrvanId}_Map") == null ? null : $"StageMaps/{stage.OrvanId}_Map"),
                    ("actions", actions.Count == 0 ? null : string.Join(", ", actions.Select(id => $"{id} #{id}"))),
                ],
                actions.Select(id => Element(id, [("id", id), ("active", "no")]))),
            Element("stage-team", [("id", "team")]),
            rooms.Select(RoomTemplate.Of));
    }

    private static XElement Outline(List<RoomLayout> rooms, bool isTemple) => Element(
        "object",
        [],
        Element("StageIOPersistantData", [("type", isTemple ? "Temple" : "Ship")], rooms.Select(room => Element(
            "RoomData",
            [("id", room.Id)],
            room.Things.Select(thing => Element("InteractiveData", [("id", thing.Id), ("position", Numbers(room.AlongPath(thing.Point.X)))]))))));
}
