using System.Globalization;
using Harness;

namespace Preview.Commands;

/// <summary>Starts the game, clicks through it and draws where that leads.</summary>
internal sealed class PlayCommand : IPreviewCommand
{
    public string Name => "play";

    public string Usage => "[TEXT-OR-ID | wait:SECONDS]... [--time SECONDS] [--frames COUNT]: clicks these in turn; --frames writes a filmstrip";

    public int Run(PreviewArguments arguments)
    {
        using var player = new TestPlayer(arguments.StartGame());
        foreach (var step in arguments.Words)
        {
            if (step.Split(':') is ["wait", var seconds])
            {
                player.Wait(double.Parse(seconds, CultureInfo.InvariantCulture));
            }
            else
            {
                player.Click(step);
            }
        }

        var (time, frames) = (arguments.Number("time", 1.5f), (int)arguments.Number("frames", 0));
        if (frames > 0)
        {
            player.Filmstrip(arguments.Output, frames, time / frames);
            return 0;
        }

        player.Wait(time);
        PreviewStage.Save(player.Game, arguments.Output);
        return 0;
    }
}
