/*
 * Shows a template in a running game, sets the named states on it one after another and saves the
 * screen. OwnersOf finds the containers that know a state, because several parts of one template
 * may have a state of the same name.
 */
using Client.Framework.Windows.States;
using Engine.Objects;
using Harness;
using SkiaSharp;

namespace Preview.Commands;

/// <summary>Draws a template as the player sees it, injected with the services of a running game.</summary>
internal sealed class TemplateCommand : IPreviewCommand
{
    public string Name => "template";

    public string Usage => "PATH [--state NAME,NAME] [--time SECONDS] [--background COLOUR]";

    public int Run(PreviewArguments arguments)
    {
        using var game = arguments.StartGame();
        var stage = new TemplateStage(game);
        var made = stage.Show(string.Join(' ', arguments.Words));
        made.SetActive(true);
        if (arguments["background"] is { } color)
        {
            stage.Camera.Background = SKColor.Parse(color);
        }

        // States are applied in the order given, and each is looked up just before it is set. An
        // unknown name ends the command without a picture, even if earlier ones were found.
        foreach (var state in arguments["state"]?.Split(',') ?? [])
        {
            var owners = OwnersOf(made, state);
            if (owners.Count == 0)
            {
                Console.Error.WriteLine($"The template has no state '{state}'");
                return 1;
            }

            game.Loop.Enter(() => owners.ForEach(states => states.SetState(state)));
        }

        game.Run(arguments.Number("time", 1));
        PreviewStage.Save(game, arguments.Output);
        return 0;
    }

    /// <summary>
    /// Inactive objects are searched too, so a state can be set on a part that is hidden at that
    /// moment.
    /// </summary>
    private static List<StateTransitionContainer> OwnersOf(SceneObject view, string state) =>
        view.GetAllInChildren<StateTransitionContainer>(includeInactive: true).FindAll(states => states.States.Any(one => one.Id == state));
}
