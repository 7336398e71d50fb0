using System.Diagnostics;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;
using Harness;

namespace Bench.Groups;

internal sealed class TemplatesGroup : IGroup
{
    private const int Copies = 20;

    public string Name => "templates";

    public string Measures => "how long each template of the content takes to build, for the first time and again";

    public void Run(Figures figures)
    {
        using var game = OffscreenGame.Start(new(NamedPlayer.Midgame));
        game.Log.Expect("");
        var stage = new TemplateStage(game);
        var templates = stage.Templates.Paths.Where(path => !path.StartsWith("scenes/")).Select(path => Measure(stage, path)).ToList();
        figures.Note("objects of all templates", $"{templates.Sum(template => template.Objects)}");
        figures.Note("first copy, median for an object", $"{Median(templates, times => times[0]):0.0} µs");
        figures.Note("second copy", $"{Median(templates, times => times[1]):0.0} µs");
        figures.Note("further copies", $"{Median(templates, times => times.Skip(2).Order().ElementAt(Copies / 2)):0.0} µs");
    }

    private static double Median(List<(int Objects, List<double> Times)> templates, Func<List<double>, double> time) =>
        templates.Select(template => 1000 * time(template.Times) / template.Objects).Order().ElementAt(templates.Count / 2);

    private static (int Objects, List<double> Times) Measure(TemplateStage stage, string path)
    {
        var template = stage.Templates.Find(path)!;
        var parent = template.NeedsCanvas ? new SceneObject("parent", stage.Canvas, new RectTransform()) : new SceneObject("parent");
        // The components have no model to run on.
        parent.SetActive(false);
        var times = new List<double>();
        var objects = 0;
        for (var copy = 0; copy < Copies; copy++)
        {
            times.Add(Build(template, parent));
            objects = parent.GetAllInChildren<Transform>(includeInactive: true).Count - 1;
            parent.DestroyChildren();
        }

        parent.Destroy();
        return (objects, times);
    }

    // Inside an outer call, the components are told of their creation only after the measurement.
    private static double Build(Template template, SceneObject parent) => SceneObject.Build(() =>
    {
        var start = Stopwatch.GetTimestamp();
        template.Create(parent);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    });
}
