using Client.Framework.Windows.States;
using Engine.Canvas;
using Engine.Objects;
using SkiaSharp;

namespace Preview.Commands;

/// <summary>Draws a template as the player sees it.</summary>
internal sealed class TemplateCommand : IPreviewCommand
{
    private static readonly SKColor Night = SKColor.Parse("#1B1F3B");

    public string Name => "template";

    public string Usage => "PATH [--state NAME,NAME] [--time SECONDS] [--background COLOUR]";

    public int Run(PreviewArguments arguments)
    {
        using var stage = new PreviewStage(arguments);
        var root = new SceneObject("Preview", null, new RectTransform());
        root.Add(new UiCanvas());
        if (arguments.Words is not [var path] || stage.Templates.Create(path, root) is not { } made)
        {
            Console.Error.WriteLine($"There are: {string.Join(' ', stage.Templates.Paths)}");
            return 1;
        }

        var executor = new PlainTransitionExecutor(stage.Loop);
        executor.Inject(made);
        foreach (var state in arguments["state"]?.Split(',') ?? [])
        {
            var owners = made.GetAllInChildren<StateTransitionContainer>(includeInactive: true).FindAll(states => states.States.Any(one => one.Id == state));
            if (owners.Count == 0)
            {
                Console.Error.WriteLine($"{path} has no state '{state}'");
                return 1;
            }

            owners.ForEach(states => states.SetState(state));
        }

        stage.Advance(arguments.Number("time", 1));
        stage.Write(arguments.Output, arguments["background"] is { } color ? SKColor.Parse(color) : Night);
        return stage.HasFaults || made.IsDestroyed ? 1 : 0;
    }
}
