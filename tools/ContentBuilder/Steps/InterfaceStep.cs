/*
 * Each folder of drawings becomes one picture sheet, and the folders are worked on in parallel.
 * Run derives the sheet's name from the folder and hands its files to the first Draw, which has
 * the second turn each into pixels and then adds them with their sizes and borders.
 */
using ContentBuilder.Art;
using Engine.Assets;
using SkiaSharp;

namespace ContentBuilder.Steps;

/// <summary>Draws the interface kit: <c>art/ui/icons/coin.svg</c> becomes the picture <c>ui_icons_coin</c>.</summary>
internal sealed class InterfaceStep : IContentStep
{
    /// <summary>Pixels to a unit: edges stay sharp on screens twice as fine as the design.</summary>
    private const float Density = 2;

    public string Name => "interface pictures";

    public IReadOnlyList<string> Inputs => ["art/ui/**/*.svg"];

    public IReadOnlyList<string> Code => ["tools/ContentBuilder/Art/*.cs", "src/Engine/Assets/PictureSheet.cs"];

    public void Run(ContentContext context) => Parallel.ForEach(context.Files.GroupBy(file => Path.GetDirectoryName(file.Name)!.Replace('\\', '/')), folder =>
    {
        // The folder art/ui/icons gives ui_icons, which names the sheet and, with an underscore,
        // starts the name of each picture in it.
        var name = folder.Key["art/".Length..].Replace('/', '_');
        ArtStep.Make(context, [.. folder], $"pictures/{name}.sheet", file => Draw([.. folder], name + "_").Write(file));
    });

    private static SheetWriter Draw(IReadOnlyList<ContentFile> files, string prefix)
    {
        var sheet = new SheetWriter();
        // Drawn in parallel but added in the order of the files, so the sheet does not depend on
        // which drawing is finished first.
        foreach (var (drawing, pixels) in files.AsParallel().AsOrdered().Select(Draw))
        {
            var (root, box) = (drawing.Root, drawing.Box);
            var outset = drawing.Number(root, "data-outset") ?? 0;
            var borders = drawing.Numbers(root, "data-slice", 4) is [var left, var top, var right, var bottom] ? new SKRect(left, top, right, bottom) : default;
            // The stated size shrinks by the outset on each side, while the pixels, already drawn,
            // still cover the full box: with an outset of 4, a box of 48 counts as 40.
            box.Inflate(-outset, -outset);
            sheet.Add(new PictureInfo(prefix + drawing.Name, box.Size, new SKPoint(box.Width / 2, box.Height / 2), borders, []), box, pixels);
            sheet.AddOtherNames(drawing, prefix + drawing.Name);
        }

        return sheet;
    }

    private static (Drawing Drawing, Pixels Pixels) Draw(ContentFile file)
    {
        var drawing = new Drawing(file.Path);
        // A drawing can ask for finer or coarser pixels: a data-scale of 1.5 gives 3 to a unit.
        var density = Density * (drawing.Number(drawing.Root, "data-scale") ?? 1);
        using var flat = drawing.Whole();
        using var surface = Pixels.NewSurface(drawing.Box, density);
        surface.Canvas.DrawPicture(flat, drawing.Box.Location);
        // The borders of a picture that can be stretched are measured from its whole size.
        return (drawing, drawing.Root.Attribute("data-slice") != null ? Pixels.Whole(surface, drawing.Box) : Pixels.Trim(surface, drawing.Box, density));
    }
}
