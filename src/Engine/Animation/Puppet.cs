using Engine.Assets;
using SkiaSharp;

namespace Engine.Animation;

/// <summary>A jointed figure of paper with its clips. Many <see cref="Figure"/>s may play the same puppet.</summary>
public sealed class Puppet
{
    public Puppet(PuppetShape shape, IReadOnlyList<Picture> pictures, IReadOnlyDictionary<string, Clip> clips)
    {
        (Shape, Pictures, Clips) = (shape, pictures, clips);
        Order = JointOrder.All(shape.Parts);
        Lagging = [.. shape.Parts.Where(part => part.LagSeconds > 0).GroupBy(part => part.LagSeconds).Select(group => new LaggingParts(
            group.Key,
            [.. group.Select(part => IndexOf(part.Name))],
            JointOrder.For(shape.Parts, Order, group.Select(part => IndexOf(part.Name)))))];
    }

    public PuppetShape Shape { get; }

    /// <summary>One for each part.</summary>
    public IReadOnlyList<Picture> Pictures { get; }

    public IReadOnlyDictionary<string, Clip> Clips { get; }

    /// <summary>Part indices, sorted so that each comes after the parts it depends on.</summary>
    internal int[] Order { get; }

    internal LaggingParts[] Lagging { get; }

    /// <summary>-1 when there is no such part.</summary>
    public int IndexOf(string part) => Shape.IndexOf(part);

    /// <inheritdoc cref="Picture.Prepare"/>
    public void Prepare(bool isUrgent = true)
    {
        foreach (var picture in Pictures)
        {
            picture.Prepare(isUrgent);
        }
    }
}

internal sealed record LaggingParts(float Seconds, int[] Parts, int[] Order);

/// <summary>The joints of a puppet as they are drawn. Its y grows downwards, and its feet stand on 0.</summary>
/// <param name="Size">How much larger than a traveller it moves.</param>
/// <param name="Box">The bounds of the drawing.</param>
/// <param name="Hit">Where blows land.</param>
/// <param name="Hand">Where shots start.</param>
/// <param name="Top">Where signs hang.</param>
/// <param name="Rests">Idle clips by state number; an effect has only the one that it plays.</param>
/// <param name="Effect">Effect placement; null for a figure.</param>
public sealed record PuppetShape(
    string Name, float Size, SKRect Box, SKPoint Hit, SKPoint Hand, SKPoint Top, IReadOnlyList<string> Rests, EffectPlace? Effect, IReadOnlyList<PuppetPart> Parts)
{
    /// <summary>A one-part placeholder for a puppet that cannot be loaded.</summary>
    internal static PuppetShape Missing(string name) => new(
        name, 1, new SKRect(-100, -200, 100, 20), default, default, new SKPoint(0, -200), ["idle"], null, [new PuppetPart(name, -1, default, default, 0, 0, -1, -1)]);

    public int IndexOf(string part)
    {
        for (var index = 0; index < Parts.Count; index++)
        {
            if (Parts[index].Name == part)
            {
                return index;
            }
        }

        return -1;
    }
}

/// <summary>Where an effect belongs.</summary>
/// <param name="Spot">On a figure: hit, feet or top; field for the ground between several. Empty for what flies.</param>
/// <param name="IsBehind">The figure stays readable in front of it.</param>
public sealed record EffectPlace(string Spot, bool IsBehind);

/// <param name="Parent">The index of its parent part, or -1.</param>
/// <param name="LagSeconds">How late its tip follows.</param>
/// <param name="Steady">How far it stays upright when its parent turns, 0 to 1.</param>
/// <param name="Leg">For a foot, the upper of the two parts that bend to reach it; else -1.</param>
/// <param name="Shin">For a foot, the lower of the two.</param>
public sealed record PuppetPart(string Name, int Parent, SKPoint Pivot, SKPoint Tip, float LagSeconds, float Steady, int Leg, int Shin)
{
    public bool IsFoot => Leg >= 0;
}

internal static class JointOrder
{
    public static int[] All(IReadOnlyList<PuppetPart> parts)
    {
        var order = new List<int>();
        var seen = new bool[parts.Count];
        for (var index = 0; index < parts.Count; index++)
        {
            Visit(index);
        }

        return [.. order];

        void Visit(int index)
        {
            if (index < 0 || seen[index])
            {
                return;
            }

            seen[index] = true;
            foreach (var needed in Needed(parts, index))
            {
                Visit(needed);
            }

            // A foot places its leg as well.
            if (FootOf(parts, index) < 0)
            {
                order.Add(index);
            }
        }
    }

    /// <summary>Returns only the requested parts and the parts they depend on.</summary>
    public static int[] For(IReadOnlyList<PuppetPart> parts, int[] all, IEnumerable<int> wanted)
    {
        var needed = new HashSet<int>();
        var open = new Stack<int>(wanted);
        while (open.TryPop(out var index))
        {
            if (index >= 0 && needed.Add(index))
            {
                foreach (var next in Needed(parts, index))
                {
                    open.Push(next);
                }
            }
        }

        return [.. all.Where(needed.Contains)];
    }

    // A foot depends on the hips, and a child of a leg depends on the foot that bends that leg.
    private static IEnumerable<int> Needed(IReadOnlyList<PuppetPart> parts, int index)
    {
        var part = parts[index];
        if (part.IsFoot)
        {
            return [part.Parent, parts[part.Leg].Parent];
        }

        return [FootOf(parts, index) is >= 0 and var foot ? foot : part.Parent];
    }

    private static int FootOf(IReadOnlyList<PuppetPart> parts, int leg)
    {
        for (var index = 0; index < parts.Count; index++)
        {
            if (parts[index].Leg == leg || parts[index].Shin == leg)
            {
                return index;
            }
        }

        return -1;
    }
}
