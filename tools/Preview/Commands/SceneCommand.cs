using System.Numerics;
using Engine.Graphics;
using Engine.Objects;
using SkiaSharp;

namespace Preview.Commands;

/// <summary>Draws a template that stands in the world, as a camera sees it.</summary>
internal sealed class SceneCommand : IPreviewCommand
{
    public string Name => "scene";

    public string Usage => "PATH [--time SECONDS] [--at X] [--zoom FACTOR]";

    public int Run(PreviewArguments arguments)
    {
        using var stage = new PreviewStage(arguments);
        if (arguments.Words is not [var path] || stage.Templates.Create(path) is not { } made)
        {
            Console.Error.WriteLine($"There are: {string.Join(' ', stage.Templates.Paths)}");
            return 1;
        }

        if (made.GetInChildren<Camera>(includeInactive: true) == null)
        {
            var camera = new SceneObject("Camera").Add(new Camera { OrthographicSize = 540 / arguments.Number("zoom", 1) });
            camera.Transform.LocalPosition = new Vector3(arguments.Number("at", 0), 0, 0);
        }

        stage.Advance(arguments.Number("time", 1));
        stage.Write(arguments.Output, SKColors.Black);
        return stage.HasFaults || made.IsDestroyed ? 1 : 0;
    }
}
