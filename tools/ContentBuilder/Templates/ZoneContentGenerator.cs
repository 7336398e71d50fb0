/*
 * Builds a "zone-content" element for each zone that has a place named after it, and passes over
 * the other zones. Generate collects the zone's stages by number, and Build matches each stage
 * with a point and a layer of the same name in the place. Points are measured from a corner of the
 * drawing, slots from its middle, and all lengths are multiplied by Zoom before they are written.
 */
using System.Xml.Linq;
using Engine.Assets;
using RiziVuder.Logic.Static;
using static ContentBuilder.Templates.TemplateContext;

namespace ContentBuilder.Templates;

/// <summary>Writes the scrolled content of each zone's window: its drawing, with a slot on the isle of every stage.</summary>
public sealed class ZoneContentGenerator : ITemplateGenerator
{
    private const float DrawingWidth = 2560;

    /// <summary>The free space above the highest isle of a drawing.</summary>
    private const float TopMargin = 80;

    /// <summary>The drawing is shown smaller than it was drawn, so that three isles fit on the screen.</summary>
    private const float Zoom = 0.8f;

    public void Generate(TemplateContext context)
    {
        foreach (var zone in context.Data.ExplorerStatic.Zones.Values)
        {
            var name = zone.OrvanId + "_content";
            if (context.FindPlace(name) is { } place)
            {
                // The order matters: it decides the order of the slots and, through their count,
                // the pace of each.
                var stages = context.Data.ExplorerStatic.Stages.Values.Where(stage => stage.ZoneId == zone.Id).OrderBy(stage => stage.StageNumber);
                context.Write("Gui/Screens/Map/" + name, Build(context, place, [.. stages]));
            }
        }
    }

    private static XElement Build(TemplateContext context, Place place, List<IStage> stages)
    {
        // The highest upper edge of any point sets the height, so a place without points would
        // make Max throw.
        var height = place.Points.Max(point => point.Y + point.Height) + TopMargin;
        var size = Numbers(DrawingWidth * Zoom, height * Zoom);
        var slots = new List<XElement>();
        foreach (var stage in stages)
        {
            var point = place.Points.FirstOrDefault(point => point.Name == stage.OrvanId);
            var layer = place.Layers.FirstOrDefault(layer => layer.Name == stage.OrvanId);
            context.Rules.Of("stages", stage.Id).Must(point != null && layer != null, "orvan_id", $"{place.Name} needs a point and a layer '{stage.OrvanId}'");
            if (point == null || layer == null)
            {
                // A stage without its point or layer gets no slot and does not move the pace of
                // the next one on.
                continue;
            }

            // A point at 1400 that is 200 wide has its middle at 1500, which is 220 right of the
            // drawing's middle and gives 176 after the zoom.
            var x = (point.X + (point.Width / 2) - (DrawingWidth / 2)) * Zoom;
            var y = (point.Y + (point.Height / 2) - (height / 2)) * Zoom;
            // The isle picture has the size of the whole drawing, so the opposite offset in isleAt
            // puts it back in line with the drawing. The pace uses the count before this slot is
            // added: 0.8, 0.93, 1.06, 1.19, then 0.8 again. Without a "_won" layer the plain isle
            // serves for both.
            slots.Add(Element("stage-slot", [
                ("id", stage.OrvanId),
                ("at", Numbers(x, y)),
                ("isle", layer.Picture),
                ("wonIsle", (place.Layers.FirstOrDefault(other => other.Name == stage.OrvanId + "_won") ?? layer).Picture),
                ("isleSize", size),
                ("isleAt", Numbers(-x, -y)),
                ("pace", Numbers(0.8f + (0.13f * (slots.Count % 4)))),
            ]));
        }

        return Element(
            "zone-content",
            [("height", Numbers(height * Zoom)), ("drawing", place.Name), ("slots", string.Join(' ', slots.Select(slot => "#" + slot.Attribute("id")!.Value)))],
            slots);
    }
}
