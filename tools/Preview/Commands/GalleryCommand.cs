/*
 * Puts a WidgetGallery into a newly started game, clicks the given controls in order and saves the
 * screen.
 */
using Harness;

namespace Preview.Commands;

/// <summary>Draws every shared widget on the data of a running game.</summary>
internal sealed class GalleryCommand : IPreviewCommand
{
    public string Name => "gallery";

    public string Usage => "[TEXT-OR-ID]... [--time SECONDS]: clicks these in turn";

    public int Run(PreviewArguments arguments)
    {
        using var game = arguments.StartGame();
        _ = new WidgetGallery(game);
        foreach (var control in arguments.Words)
        {
            new TestPlayer(game).Click(control);
        }

        // The clicks come first, so this time lets their effects play out before the picture is
        // taken.
        game.Run(arguments.Number("time", 1));
        PreviewStage.Save(game, arguments.Output);
        return 0;
    }
}
