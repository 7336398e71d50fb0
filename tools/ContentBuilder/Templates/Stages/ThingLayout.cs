using ContentBuilder.Design.Rules;
using Engine.Animation;
using Engine.Assets;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using SkiaSharp;

namespace ContentBuilder.Templates;

/// <summary>An interactive object's design record joined with its point and its art: either the states of a drawing or some figures.</summary>
internal sealed record ThingLayout(IInteractiveObject Record, PlacePoint Point, List<Picture> States, List<ThingLayout.Figure> Figures, List<IImpact> Impacts)
{
    public const float FigureScale = 0.85f;

    /// <summary>How far a traveller reaches ahead of its place, with the familiar.</summary>
    private const float TravellerFront = 150;

    /// <summary>Figures of a group stand closer than their widths, in alternating rows.</summary>
    private const float FigureOverlap = 0.8f;

    private static readonly float[] FigureRows = [0, 24, -16];

    public string Id => Record.OrvanId!;

    public bool IsWay => Record.IconType == IconType.Go;

    public bool StartsOnContact => HasTrigger(ActivationTriggerType.ContractGroup);

    /// <summary>How far its contact area reaches to either side of its point. A fight begins where the first foe and the foremost traveller meet.</summary>
    public float Reach => IsWay ? 20 : Figures.Count > 0 && Record.Impassable ? (Figures[0].Width / FigureOverlap / 2) + TravellerFront : Record.Impassable ? 200 : 60;

    /// <summary>What it covers around its point, y downwards as in drawings.</summary>
    public SKRect Bounds => States.Count > 0 ? States[0].Drawn : Figures.Select(figure => figure.Bounds).Aggregate(SKRect.Union);

    public bool HasTrigger(ActivationTriggerType trigger) =>
        Record.Activations.Values.Any(activation => activation.Settings?.Triggers.Values.Contains(trigger) == true);

    /// <summary>Returns null, after reporting it, when the object has no point or no art.</summary>
    public static ThingLayout? Read(TemplateContext context, Place place, IInteractiveObject record)
    {
        var check = context.Rules.Of("interactive_objects", record.Id);
        if (place.Points.FirstOrDefault(point => point.Name == record.OrvanId) is not { Picture: { } picture } point)
        {
            check.Must(false, "orvan_id", $"art/places/{place.Name}.svg needs a point '{record.OrvanId}' with a data-picture");
            return null;
        }

        var impacts = context.Data.ImpactsOf(record).ToList();
        var states = context.FindThingStates(picture);
        var fights = record.Activations.Values.Where(activation => activation.Settings?.Triggers.Values.Contains(ActivationTriggerType.TapObject) == true)
            .SelectMany(activation => context.Data.Impacts(activation.Impact)).OfKind<IImpactMobAttack>(ImpactType.ImpMobsAttack).ToList();
        check.Must(states.Count > 0 || fights.Count <= 1, "activations", "shows the foes of one fight only; each other fight needs a thing of its own");
        var names = FoesOf(context, fights.FirstOrDefault()) is { Count: > 0 } foes ? foes : [.. picture.Split(' ')];
        var puppets = states.Count > 0 ? [] : names.Select(context.FindPuppet).ToList();
        if (puppets.Contains(null))
        {
            check.Must(false, "orvan_id", $"'{picture}' in art/places/{place.Name}.svg is neither a thing nor a list of puppets");
            return null;
        }

        return new ThingLayout(record, point, states, LineUp(puppets!), impacts);
    }

    /// <summary>The art ids of the fight's first wave.</summary>
    private static List<string> FoesOf(TemplateContext context, IImpactMobAttack? fight)
    {
        var foes = fight?.Mobs.Values.Where(foe => foe.Wave == 1).OrderBy(foe => foe.Position) ?? Enumerable.Empty<IImpactMobData>();
        return [.. foes.Select(foe => context.Data.ExplorerStatic.Mobs[foe.MobId].OrvanId!)];
    }

    private static List<Figure> LineUp(List<Puppet> puppets)
    {
        var figures = new List<Figure>();
        foreach (var (index, puppet) in puppets.Index())
        {
            var figure = new Figure(puppet.Shape, 0, FigureRows[index % FigureRows.Length]);
            figures.Add(figures is [.., var last] ? figure with { X = last.X + ((last.Width + figure.Width) / 2 * FigureOverlap) } : figure);
        }

        return figures;
    }

    public sealed record Figure(PuppetShape Shape, float X, float Y)
    {
        /// <summary>The body's width, without what sticks out on one side only.</summary>
        public float Width => 2 * Math.Min(Shape.Hit.X - Shape.Box.Left, Shape.Box.Right - Shape.Hit.X) * FigureScale * FigureOverlap;

        public SKRect Bounds => new(X - (Width / 2), (Shape.Top.Y * FigureScale) - Y, X + (Width / 2), -Y);
    }
}
