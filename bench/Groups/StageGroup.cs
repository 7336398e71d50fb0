/*
 * Adds up the memory that decoded pictures take for one stage: rooms, figures and the interface
 * kit. `Run` passes each set to `Measure`, which draws the pictures, reads the store's byte count
 * and releases them again. The sum at the end holds only if no set is still loaded when the next
 * one is measured.
 */
using Engine.Animation;
using Engine.Assets;
using SkiaSharp;

namespace Bench.Groups;

/// <summary>A team of three with its familiars before three foes, in the room that needs most, and the room that it left.</summary>
internal sealed class StageGroup : IGroup
{
    private static readonly string[] People =
        ["blade", "guard", "healer", "blade_familiar", "guard_familiar", "healer_familiar", "blade_familiar_small", "guard_familiar_small", "healer_familiar_small", "snuffer", "pagehulk", "sootling"];

    public string Name => "stage";

    public string Measures => "pixels that one stage keeps in memory";

    public void Run(Figures figures)
    {
        var content = Path.Combine(AppContext.BaseDirectory, "content");
        using var assets = new AssetStore(content, Console.WriteLine);
        // Measures the rooms one at a time and puts the largest first. The total below uses the
        // first two, so the folder needs at least two files.
        var rooms = Directory.EnumerateFiles(Path.Combine(content, "places")).Select(Path.GetFileNameWithoutExtension)
            .Select(room => (Name: room, Bytes: Measure(assets, assets.Get<Picture>(room!)))).OrderByDescending(room => room.Bytes).ToList();
        var people = Measure(assets, [.. People.SelectMany(name => assets.Get<Puppet>(name).Pictures)]);
        var kit = Measure(assets, [.. assets.PictureNames.Where(name => name.StartsWith("ui_")).Select(assets.Get<Picture>)]);

        figures.AtMost($"largest room ({rooms[0].Name})", rooms[0].Bytes, "MB", 35);
        figures.AtMost("twelve figures", people, "MB", 30);
        figures.AtMost("the whole interface kit", kit, "MB", 35);
        // Stricter than the single limits together, which would allow 35 + 35 + 30 + 35 = 135 MB.
        figures.AtMost("a stage: two rooms, figures, kit", rooms[0].Bytes + rooms[1].Bytes + people + kit, "MB", 120);
    }

    private static double Measure(AssetStore assets, params Picture[] pictures)
    {
        using var surface = SKSurface.Create(new SKImageInfo(8, 8));
        // Shrinks the 4000 units of each picture to 4 pixels, which fit the tiny surface: the
        // drawing is there to load the pictures, not to be seen.
        surface.Canvas.Scale(1 / 1000f);
        foreach (var picture in pictures)
        {
            picture.Draw(surface.Canvas, SKRect.Create(4000, 4000));
        }

        // Has to be read before the release, which is there to drop these pictures from the count.
        var bytes = assets.PixelBytes;
        assets.ReleaseUnused();
        assets.ReleaseUnused();
        return bytes / 1e6;
    }
}
