/*
 * Starts a game in a temporary folder, draws one frame into a bitmap and checks the label and the
 * pixels.
 */
using Engine.Canvas;
using SkiaSharp;

namespace Client.Tests.Startup;

public sealed class LoadingScreenTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("game").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void FillsItsBarBeforeAWholePicture()
    {
        using var game = new TestGame(_folder);
        using var drawn = new SKBitmap(960, 540);
        using var canvas = new SKCanvas(drawn);
        // The screen gets the size of the bitmap, so the frame has to cover it exactly.
        game.Loop.Screen.Size = new(960, 540);

        game.Start().Advance(3);
        game.Game.Draw(canvas);

        Assert.Contains(game.Loop.Scenes.Active.GetAll<TextLabel>(), label => label.Text == "100 %");
        // Magenta stands where a picture is missing.
        Assert.DoesNotContain(SKColors.Magenta, drawn.Pixels);
        // One pixel that is not fully opaque would betray a gap in the picture.
        Assert.DoesNotContain(drawn.Pixels, pixel => pixel.Alpha < 255);
    }
}
