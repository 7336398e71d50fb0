using System.Text.Json;
using ContentBuilder.Art;
using Engine.Assets;

namespace ContentBuilder.Steps;

/// <summary>
/// Draws places, things, maps and backdrops. The group <c>open</c> of <c>chest.svg</c> becomes the picture <c>chest_open</c>;
/// the plain name stands for all groups over each other, or for the first state of a thing.
/// </summary>
internal sealed class SceneryStep : IContentStep
{
    private const float FarEdge = 0.28f;
    private const float NearEdge = 0.32f;

    public string Name => "scenery";

    public IReadOnlyList<string> Inputs => ["art/places/*.svg", "art/things/*.svg", "art/maps/*.svg", "art/backdrops/*.svg"];

    public IReadOnlyList<string> Code => ["tools/ContentBuilder/Art/*.cs", "src/Engine/Assets/PictureSheet.cs"];

    public void Run(ContentContext context) => Parallel.ForEach(context.Files, file =>
    {
        var name = Path.ChangeExtension(file.Name["art/".Length..], null).Replace('/', '_');
        ArtStep.Make(context, [file], $"pictures/{name}.sheet", output => Draw(new Drawing(file.Path)).Write(output));
        ArtStep.Try(context, () =>
        {
            if (ReadPlace(new Drawing(file.Path)) is { } place)
            {
                context.Write($"places/{place.Name}.json", JsonSerializer.SerializeToUtf8Bytes(place));
            }
        });
    });

    private static Place? ReadPlace(Drawing drawing)
    {
        if (drawing.Numbers(drawing.Root, "data-rooms", 0) is not { } rooms)
        {
            return null;
        }

        var floor = drawing.Number(drawing.Root, "data-floor") ?? throw drawing.Fault(drawing.Root, "a place needs its data-floor");
        return new Place(drawing.Name, rooms, drawing.Box.Height - floor, [.. drawing.Groups.Select(layer => new PlaceLayer(
            drawing.Id(layer),
            $"{drawing.Name}_{drawing.Id(layer)}",
            (drawing.Number(layer, "data-speed") ?? throw drawing.Fault(layer, "a layer needs its data-speed")) - 1))]);
    }

    private static SheetWriter Draw(Drawing drawing)
    {
        var isThing = IsThing(drawing);
        var sheet = new SheetWriter();
        var groups = drawing.Groups.AsParallel().AsOrdered().Select(group => (
            Name: $"{drawing.Name}_{drawing.Id(group)}",
            Pieces: Pixels.Cut(Paper.Draw(drawing, group, 1, drawing.Number(group, "data-shadow") ?? 1, isThing ? NearEdge : FarEdge), 1))).ToList();
        if (groups.Count == 0)
        {
            throw drawing.Fault(drawing.Root, "nothing to draw: each layer or state is a <g> with an id");
        }

        foreach (var (name, pieces) in groups)
        {
            sheet.Add(name, drawing.Box, pieces);
        }

        sheet.Join(drawing.Name, isThing ? [groups[0].Name] : groups.Select(group => group.Name));
        return sheet;
    }

    // A thing stands on its own origin; whatever fills the view begins there.
    private static bool IsThing(Drawing drawing) => drawing.Box.Left < 0;
}
