using Harness;

namespace Preview.Commands;

/// <summary>Starts the game, plays some steps and draws where they lead.</summary>
internal sealed class PlayCommand : IPreviewCommand
{
    public string Name => "play";

    public string Usage => Steps.Usage + " [--time SECONDS] [--frames COUNT]: does these in turn; --frames writes a filmstrip";

    public int Run(PreviewArguments arguments)
    {
        using var player = new TestPlayer(arguments.StartGame());
        Steps.Take(player, arguments.Words);
        PreviewStage.Save(player, arguments, seconds: 1.5f);
        return 0;
    }
}
