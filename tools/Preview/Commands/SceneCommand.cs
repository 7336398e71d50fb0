/*
 * Shows one template in a running game and saves the view, with the camera placed by the options.
 */
using System.Numerics;
using Engine.Graphics;
using Harness;

namespace Preview.Commands;

/// <summary>Draws a template that stands in the world, as a camera sees it.</summary>
internal sealed class SceneCommand : IPreviewCommand
{
    public string Name => "scene";

    public string Usage => "PATH [--time SECONDS] [--at X] [--up Y] [--zoom FACTOR]";

    public int Run(PreviewArguments arguments)
    {
        using var game = arguments.StartGame();
        var stage = new TemplateStage(game);
        var made = stage.Show(string.Join(' ', arguments.Words));
        stage.Camera.IsMain = true;
        // The size is half the height seen: 540 shows 1080 units, and a zoom of 2 shows 540.
        stage.Camera.OrthographicSize = 540 / arguments.Number("zoom", 1);
        stage.Camera.Transform.LocalPosition = new Vector3(arguments.Number("at", 0), arguments.Number("up", 0), 0);
        // A template that brings its own camera turns this one off, and with it the options set
        // above.
        stage.Camera.IsEnabled = made.GetInChildren<Camera>() == null;
        game.Run(arguments.Number("time", 1));
        PreviewStage.Save(game, arguments.Output);
        return 0;
    }
}
