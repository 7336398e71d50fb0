/*
 * Each SVG directly under art/ui is drawn at one pixel per unit of its cull rectangle and stored
 * as a PNG named after the file alone. The files run in parallel, and one that loads no picture is
 * reported while the others go on.
 */
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Steps;

/// <summary>Draws the interface kit once, so that the game reads plain pictures.</summary>
internal sealed class PictureStep : IContentStep
{
    public string Name => "pictures";

    public IReadOnlyList<string> Inputs => ["art/ui/*.svg"];

    public void Run(ContentContext context) => Parallel.ForEach(context.Files, file =>
    {
        using var svg = new SKSvg();
        if (svg.Load(file.Path) is not { } picture)
        {
            context.Fault(file.Path, 1, "not a picture");
            return;
        }

        // The casts drop fractions: a width of 24.5 gives 24 pixels.
        using var surface = SKSurface.Create(new SKImageInfo((int)picture.CullRect.Width, (int)picture.CullRect.Height));
        surface.Canvas.DrawPicture(picture);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        context.Write($"pictures/{Path.GetFileNameWithoutExtension(file.Path)}.png", png.Span);
    });
}
