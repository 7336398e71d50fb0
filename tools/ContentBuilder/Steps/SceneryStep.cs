/*
 * Turns each scenery drawing into a picture sheet, and a drawing whose root has data-floor also
 * into a JSON description of a place. Run works through the files in parallel, while the files in
 * the shapes folder are only lent to other drawings and get no sheet. Draw renders the groups and
 * ReadPlace reads their attributes; both take names from drawing and group id, so a place's layers
 * refer to pictures in the sheet. The group "points" is never drawn: it holds the markers that
 * ReadPoint reads.
 */
using System.Text.Json;
using System.Xml.Linq;
using ContentBuilder.Art;
using Engine.Assets;
using SkiaSharp;

namespace ContentBuilder.Steps;

/// <summary>
/// Draws places, things, maps and backdrops. The group <c>open</c> of <c>chest.svg</c> becomes the picture <c>chest_open</c>;
/// the plain name stands for all groups over each other, or for the first state of a thing.
/// </summary>
internal sealed class SceneryStep : IContentStep
{
    private const string ShapesFolder = "art/shapes/";
    private const float FarEdge = 0.28f;
    private const float NearEdge = 0.32f;

    public string Name => "scenery";

    public IReadOnlyList<string> Inputs => ["art/places/*.svg", "art/things/*.svg", "art/maps/*.svg", "art/backdrops/*.svg", ShapesFolder + "*.svg"];

    public IReadOnlyList<string> Code => ["tools/ContentBuilder/Art/*.cs", "src/Engine/Assets/PictureSheet.cs", "src/Engine/Assets/Place.cs"];

    public void Run(ContentContext context)
    {
        var shared = context.Files.Where(file => file.Name.StartsWith(ShapesFolder, StringComparison.Ordinal)).ToList();
        Parallel.ForEach(context.Files.Except(shared), file => ArtStep.Try(context, () =>
        {
            // The folder becomes part of the name: art/things/chest.svg gives things_chest.
            var name = Path.ChangeExtension(file.Name["art/".Length..], null).Replace('/', '_');
            var drawing = new Drawing(file.Path);
            // Only the shapes that this drawing borrows are listed as its sources, not the whole
            // shapes folder.
            ArtStep.Make(context, [file, .. shared.Where(lender => drawing.Borrowed.Contains(lender.Path))], $"pictures/{name}.sheet", output => Draw(drawing).Write(output));
            if (ReadPlace(drawing) is { } place)
            {
                context.Write($"places/{place.Name}.json", JsonSerializer.SerializeToUtf8Bytes(place));
            }
        }));
    }

    private static Place? ReadPlace(Drawing drawing)
    {
        // The attribute data-floor is what makes a drawing a place; without it only the sheet is
        // written.
        if (drawing.Number(drawing.Root, "data-floor") is not { } floor)
        {
            return null;
        }

        // Heights are turned to count upwards: in a box 1080 high, a floor drawn at 200 becomes
        // 880. A layer with data-only is left out of the place, though Draw still puts it into the
        // sheet. The speed is stored relative to 1, so a data-speed of 0.4 becomes -0.6 and 1
        // becomes 0.
        return new Place(drawing.Name, drawing.Box.Height - floor, [.. Layers(drawing).Where(layer => Drawing.Text(layer, "data-only") == null).Select(layer => new PlaceLayer(
            drawing.Id(layer),
            $"{drawing.Name}_{drawing.Id(layer)}",
            (drawing.Number(layer, "data-speed") ?? throw drawing.Fault(layer, "the layer has no data-speed")) - 1,
            Drawing.Text(layer, "data-clip"),
            Pivot(drawing, layer).X,
            Pivot(drawing, layer).Y))])
        {
            // What Layers leaves over is the group "points"; its child elements are the points.
            Points = [.. drawing.Groups.Except(Layers(drawing)).Elements().Select(point => ReadPoint(drawing, point))],
        };
    }

    private static PlacePoint ReadPoint(Drawing drawing, XElement point)
    {
        var name = Drawing.Text(point, "data-point") ?? throw drawing.Fault(point, "the point has no data-point");
        var picture = Drawing.Text(point, "data-picture");
        var isArea = point.Name.LocalName == "rect";
        var (width, height) = isArea ? (Read("width"), Read("height")) : (0, 0);
        // A rect is an area placed by its lower left corner: in a box 1080 high, y 300 and height
        // 100 give 1080 - 300 - 100 = 680. Any other element is placed by its centre and has no
        // size.
        return new PlacePoint(name, Read(isArea ? "x" : "cx"), drawing.Box.Height - Read(isArea ? "y" : "cy") - height, picture, width, height);

        float Read(string attribute) => drawing.Number(point, attribute) ?? throw drawing.Fault(point, $"the point has no {attribute}");
    }

    private static SKPoint Pivot(Drawing drawing, XElement layer) => drawing.Point(layer, "data-pivot") ?? SKPoint.Empty;

    private static IEnumerable<XElement> Layers(Drawing drawing) => drawing.Groups.Where(group => drawing.Id(group) != "points");

    private static SheetWriter Draw(Drawing drawing)
    {
        var isThing = IsThing(drawing);
        var sheet = new SheetWriter();
        // AsOrdered keeps the groups in document order despite the parallel drawing. The joined
        // picture below depends on it, for the stacking of layers and for which state comes first.
        var groups = Layers(drawing).AsParallel().AsOrdered().Select(group =>
        {
            var density = drawing.Number(group, "data-scale") ?? 1;
            var pixels = Paper.Draw(drawing, group, density, drawing.Number(group, "data-shadow") ?? 1, isThing ? NearEdge : FarEdge, endsAtBox: !isThing);
            return (Name: $"{drawing.Name}_{drawing.Id(group)}", Pivot: Pivot(drawing, group), Pieces: Pixels.Cut(pixels, density));
        }).ToList();
        if (groups.Count == 0)
        {
            throw drawing.Fault(drawing.Root, "nothing to draw: each layer or state is a <g> with an id");
        }

        foreach (var (name, pivot, pieces) in groups)
        {
            // The pivot is made relative to the box's corner: with a left edge of -50, a pivot at
            // x 0 becomes 50.
            sheet.Add(new PictureInfo(name, drawing.Box.Size, pivot - drawing.Box.Location, default, []), drawing.Box, pieces);
        }

        // States of a thing exclude each other, so its plain name takes only the first; the layers
        // of other drawings are all joined, in order.
        sheet.Join(drawing.Name, isThing ? [groups[0].Name] : groups.Select(group => group.Name));
        return sheet;
    }

    // A thing's origin is at its base; a drawing that fills the view starts at its origin.
    private static bool IsThing(Drawing drawing) => drawing.Box.Left < 0;
}
