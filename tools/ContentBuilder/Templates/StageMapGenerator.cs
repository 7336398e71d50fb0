/*
 * Goes through the stages and writes one image element for each that has a drawing named after it
 * with the ending _Map. The stage's rooms are matched by their OrvanId to points of that drawing,
 * whose place and size become map-room elements.
 */
using System.Xml.Linq;
using Engine.Assets;
using static ContentBuilder.Templates.TemplateContext;

namespace ContentBuilder.Templates;

/// <summary>
/// Writes "StageMaps/STAGE_Map" for every stage whose map is drawn: the drawing, and one rectangle for each room that it marks.
/// </summary>
internal sealed class StageMapGenerator : ITemplateGenerator
{
    public void Generate(TemplateContext context)
    {
        var explorer = context.Data.ExplorerStatic;
        foreach (var stage in explorer.Stages.Values)
        {
            if (context.FindPlace($"{stage.OrvanId}_Map") is not { } map)
            {
                continue;
            }

            var root = Element("image", [("picture", map.Name)]);
            foreach (var room in explorer.Rooms.Values.Where(room => room.StageId == stage.Id))
            {
                // A room without an area is reported but does not stop the map: adding null to an
                // XElement changes nothing, so the other rooms are still written.
                var area = map.Points.FirstOrDefault(point => point.Name == room.OrvanId);
                context.Rules.Of("rooms", room.Id).Must(area != null, "orvan_id", $"{map.Name}.svg has no area '{room.OrvanId}'");
                root.Add(area == null ? null : Room(area));
            }

            context.Write($"StageMaps/{map.Name}", root);
        }
    }

    private static XElement Room(PlacePoint area) =>
        Element("map-room", [("id", area.Name), ("at", Numbers(area.X, area.Y)), ("size", Numbers(area.Width, area.Height))]);
}
