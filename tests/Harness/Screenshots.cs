using SkiaSharp;

namespace Harness;

/// <summary>Writes what an off-screen game shows to PNG files.</summary>
public static class Screenshots
{
    /// <param name="width">Of the picture, in pixels; the height follows from the window's shape.</param>
    public static void Screenshot(this OffscreenGame game, string path, int width = 1280)
    {
        using var image = game.Snapshot(width);
        Save(image, path);
    }

    /// <summary>Plays on and writes so many moments, left to right and top to bottom, into one picture.</summary>
    public static void Filmstrip(this OffscreenGame game, string path, int frames = 12, double secondsBetween = 0.15, int columns = 3, int width = 640)
    {
        var height = HeightFor(game, width);
        using var surface = SKSurface.Create(new SKImageInfo(columns * width, (frames + columns - 1) / columns * height));
        for (var frame = 0; frame < frames; frame++)
        {
            using var image = game.Snapshot(width);
            surface.Canvas.DrawImage(image, frame % columns * width, frame / columns * height, SKSamplingOptions.Default);
            game.Run(secondsBetween);
        }

        using var strip = surface.Snapshot();
        Save(strip, path);
    }

    public static SKImage Snapshot(this OffscreenGame game, int width)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, HeightFor(game, width)));
        surface.Canvas.Clear(SKColors.Black);
        surface.Canvas.Scale(width / game.Loop.Screen.Size.X);
        game.Draw(surface.Canvas);
        return surface.Snapshot();
    }

    public static void Save(SKImage image, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var pixels = image.PeekPixels();
        // Light compression: the default takes several times as long as painting the frame.
        using var png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 2))!;
        File.WriteAllBytes(path, png.Span);
    }

    private static int HeightFor(OffscreenGame game, int width) => (int)MathF.Round(width * game.Loop.Screen.Size.Y / game.Loop.Screen.Size.X);
}
