using ContentBuilder.Art;
using Engine.Assets;
using SkiaSharp;

namespace ContentBuilder.Steps;

/// <summary>
/// Draws the icons for design data records. They have their plain names: <c>art/icons/abilities/abl_blade_1.svg</c> becomes
/// <c>abl_blade_1</c>.
/// </summary>
internal sealed class IconStep : IContentStep
{
    // Pixels per unit. Most icons are shown at their own size or smaller, but dialogs show things and rewards at over twice that.
    private const float Density = 1.5f;
    private const float LargeDensity = 2.25f;

    // They are small, and should look like those of the interface kit.
    private const float Shadow = 0.7f;
    private const float Edge = 0.5f;

    private const string ShapesFolder = "art/shapes/";

    private static readonly string[] LargeGroups = ["chests", "gacha", "goods", "items", "money", "perks", "tasks"];

    public string Name => "icons";

    public IReadOnlyList<string> Inputs => ["art/icons/*/*.svg", ShapesFolder + "*.svg"];

    public IReadOnlyList<string> Code => ["tools/ContentBuilder/Art/*.cs", "src/Engine/Assets/PictureSheet.cs"];

    public void Run(ContentContext context)
    {
        var shared = context.Files.Where(file => file.Name.StartsWith(ShapesFolder, StringComparison.Ordinal)).ToList();
        Parallel.ForEach(context.Files.Except(shared).GroupBy(file => Path.GetDirectoryName(file.Name)!), folder => ArtStep.Try(context, () =>
        {
            var drawings = folder.Select(file => new Drawing(file.Path)).ToList();
            var lenders = drawings.SelectMany(drawing => drawing.Borrowed).ToHashSet();
            List<ContentFile> sources = [.. folder, .. shared.Where(file => lenders.Contains(file.Path))];
            var group = Path.GetFileName(folder.Key);
            var density = LargeGroups.Contains(group) ? LargeDensity : Density;
            ArtStep.Make(context, sources, $"pictures/icons_{group}.sheet", file => Draw(drawings, density).Write(file));
        }));
    }

    private static SheetWriter Draw(List<Drawing> drawings, float density)
    {
        var sheet = new SheetWriter();
        foreach (var (drawing, pixels) in drawings.AsParallel().AsOrdered().Select(drawing => (drawing, Paper.Draw(drawing, drawing.Root, density, Shadow, Edge))))
        {
            var box = drawing.Box;
            sheet.Add(new PictureInfo(drawing.Name, box.Size, new SKPoint(box.Width / 2, box.Height / 2), default, []), box, pixels);
            sheet.AddOtherNames(drawing, drawing.Name);
        }

        return sheet;
    }
}
