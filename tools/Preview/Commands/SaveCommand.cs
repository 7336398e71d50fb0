/*
 * Makes a saved game, either from just before a stage or from the chosen player, and writes it
 * into the output folder.
 */
using Engine.Storage;
using Harness;

namespace Preview.Commands;

/// <summary>Writes a saved game that can be played on in the window.</summary>
internal sealed class SaveCommand : IPreviewCommand
{
    public string Name => "save";

    public string Usage => "[STAGE] [--seed 1] FOLDER: what a player has who first sets out to the stage with this art id, or --player; play it with --data FOLDER";

    public int Run(PreviewArguments arguments)
    {
        // Only exactly one word counts as a stage; otherwise the player option decides, and the
        // seed is not used.
        var saved = arguments.Words is [var stage] ? SavedGame.Before(stage, (int)arguments.Number("seed", 1)) : SavedGame.Of(arguments.Player);
        if (saved == null)
        {
            Console.Error.WriteLine($"No player reached {arguments.Words[0]}");
            return 1;
        }

        using var preferences = PreferenceStore.TryOpen(arguments.Output)!;
        saved.WriteTo(preferences);
        return 0;
    }
}
