/*
 * Renders one SVG at several pixel sizes and packs the results as PNGs into a single icon.ico. Run
 * opens the drawing once and has Draw rasterise it for each size. It then writes a header, one
 * directory entry per image and finally the image data, so all lengths must be known before the
 * first entry is written.
 */
using ContentBuilder.Art;
using SkiaSharp;

namespace ContentBuilder.Steps;

/// <summary>Draws the icon of the program's file and window in all sizes that desktops ask for.</summary>
internal sealed class ProgramIconStep : IContentStep
{
    /// <summary>
    /// These must match the bytes that Run writes, or the offsets point to the wrong place: three
    /// two-byte fields make 6, and 1 + 1 + 2 + 2 + 2 + 4 + 4 make 16.
    /// </summary>
    private const int HeaderBytes = 6;
    private const int EntryBytes = 16;

    private static readonly int[] Sizes = [16, 24, 32, 48, 64, 128, 256];

    public string Name => "program icon";

    public IReadOnlyList<string> Inputs => ["art/program-icon.svg"];

    public IReadOnlyList<string> Code => ["tools/ContentBuilder/Art/Drawing.cs"];

    public void Run(ContentContext context)
    {
        var drawing = new Drawing(context.Files.Single().Path);
        using var picture = drawing.Whole();
        var images = Sizes.Select(size => Draw(picture, size, size / drawing.Box.Width)).ToList();

        using var icon = new MemoryStream();
        using var writer = new BinaryWriter(icon);
        writer.Write((ushort)0);
        writer.Write((ushort)1);
        writer.Write((ushort)images.Count);
        // Image data starts behind the header and all entries: with seven sizes, at 6 + 16 * 7 =
        // 118. If the first PNG is 500 bytes long, the second starts at 618.
        var offset = HeaderBytes + (EntryBytes * images.Count);
        foreach (var (size, png) in Sizes.Zip(images))
        {
            // Width and height; 256 is written as 0.
            writer.Write((byte)size);
            writer.Write((byte)size);
            writer.Write((ushort)0);
            writer.Write((ushort)1);
            writer.Write((ushort)32);
            writer.Write(png.Length);
            writer.Write(offset);
            offset += png.Length;
        }

        // The data must follow in the order of the entries, because the offsets were summed in
        // that order.
        images.ForEach(writer.Write);
        context.Write("icon.ico", icon.ToArray());
    }

    private static byte[] Draw(SKPicture picture, int size, float scale)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Scale(scale);
        surface.Canvas.DrawPicture(picture);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
