using Client.Startup;
using Engine.Assets;
using Engine.Graphics;
using Engine.Loop;
using Harness;
using SkiaSharp;

namespace Preview;

/// <summary>A loop with the game's art but without the game, for drawing pictures, puppets and places.</summary>
internal sealed class PreviewStage : IDisposable
{
    private readonly GameContent _content;

    public PreviewStage(PreviewArguments arguments)
    {
        _content = new GameContent(Path.Combine(AppContext.BaseDirectory, "content"), arguments.Language);
        Loop = new GameLoop { Assets = _content.Assets };
        Loop.Screen.Size = arguments.Size * arguments.Scale;
    }

    public GameLoop Loop { get; }

    public IAssets Assets => _content.Assets;

    public IEnumerable<string> PictureNames => _content.PictureNames;

    /// <summary>Runs the loop for a while, in frames of a sixtieth of a second.</summary>
    public void Advance(float seconds)
    {
        for (var frame = 0; frame < Math.Max(1, (int)(seconds * 60)); frame++)
        {
            Loop.Advance(1 / 60.0);
        }
    }

    public void Write(string path, SKColor background)
    {
        var size = Loop.Screen.Size;
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        surface.Canvas.Clear(background);
        new Renderer(Loop).Draw(surface.Canvas);
        using var image = surface.Snapshot();
        Save(image, path);
    }

    /// <summary>
    /// Runs the game for <paramref name="seconds"/>, unless --time says otherwise, and draws it; with --frames as a filmstrip. A .wav file
    /// gets what is heard meanwhile.
    /// </summary>
    public static void Save(TestPlayer player, PreviewArguments arguments, float seconds)
    {
        var time = arguments.Number("time", seconds);
        if (Path.GetExtension(arguments.Output) == ".wav")
        {
            using var sound = new SoundRecording(player.Game);
            player.Wait(time);
            sound.Save(arguments.Output);
            Console.WriteLine($"{Path.GetFullPath(arguments.Output)}: {sound.Seconds:0.0} s");
            return;
        }

        var frames = (int)arguments.Number("frames", 0);
        if (frames > 0)
        {
            player.Filmstrip(arguments.Output, frames, time / frames);
            Console.WriteLine($"{Path.GetFullPath(arguments.Output)}: {frames} frames");
            return;
        }

        player.Wait(time);
        Save(player.Game, arguments.Output);
    }

    public static void Save(OffscreenGame game, string path)
    {
        using var image = game.Snapshot((int)game.Loop.Screen.Size.X);
        Save(image, path);
    }

    public static void Save(SKImage image, string path)
    {
        Screenshots.Save(image, path);
        Console.WriteLine($"{Path.GetFullPath(path)}: {image.Width}x{image.Height}");
    }

    public void Dispose()
    {
        Loop.Dispose();
        _content.Dispose();
    }
}
