using System.Globalization;
using System.Text.RegularExpressions;
using Base;

namespace ContentBuilder.Design;

/// <summary>
/// A shape defines once what many records share. A value with <c>"like": "way"</c> inherits that shape: its other members fill the
/// shape's <c>{names}</c>, and the remaining ones override or extend the shape's members.
/// </summary>
public sealed partial class DesignShapes(DesignFaults faults)
{
    /// <summary>The member of a design file that holds shapes by name.</summary>
    public const string Collection = "shapes";

    private const string Reference = "like";

    // Far deeper than any real nesting; catches a shape that contains itself.
    private const int MaxDepth = 50;

    private readonly Dictionary<string, DesignNode> _shapes = [];

    public void Add(DesignNode shapes)
    {
        if (shapes.Value is not SlotMap<string, DesignNode> members)
        {
            faults.Add(shapes, Collection, "expected an object with shapes by name");
            return;
        }

        foreach (var (name, shape) in members)
        {
            if (!_shapes.TryAdd(name, shape))
            {
                faults.Add(shape, $"{Collection}[{name}]", $"the name is already used in {_shapes[name].File.Name}");
            }
        }
    }

    /// <summary>The value with all shapes filled in.</summary>
    /// <param name="id">What <c>{id}</c> stands for: the key of the record.</param>
    /// <param name="field">The field path, such as <c>units[1901]</c>.</param>
    public DesignNode Fill(DesignNode node, string id, string field) => Fill(node, id, field, depth: 0);

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Name();

    private DesignNode Fill(DesignNode node, string id, string field, int depth)
    {
        switch (node.Value)
        {
            case List<DesignNode> list:
                return node.With(list.SelectMany(element => Spread(Fill(element, id, field, depth), HasShape(element))).ToList());
            case SlotMap<string, DesignNode> members:
                var filled = new SlotMap<string, DesignNode>();
                foreach (var (name, member) in members)
                {
                    filled[name] = Fill(member, id, field, depth);
                }

                return HasShape(node) ? TakeOver(node, filled, id, field, depth) : node.With(filled);
            default:
                return node;
        }
    }

    private DesignNode TakeOver(DesignNode node, SlotMap<string, DesignNode> own, string id, string field, int depth)
    {
        var name = own[Reference];
        if (name.Value is not string key || !_shapes.TryGetValue(key, out var shape) || depth == MaxDepth)
        {
            faults.Add(name, $"{field}.{Reference}", depth == MaxDepth ? $"the shape '{name.Value}' contains itself" : $"unknown shape '{name.Value}'");
            return node.With(null);
        }

        var used = new HashSet<string> { Reference };
        var copy = Copy(shape, own, node.With(id), used) ?? node;
        foreach (var (other, value) in own.Where(member => !used.Contains(member.Key)))
        {
            if (copy.Value is SlotMap<string, DesignNode> members)
            {
                members[other] = value;
            }
            else
            {
                faults.Add(value, $"{field}.{other}", $"the shape '{key}' has no such parameter");
            }
        }

        // The node keeps the location of its use; only the shape's inner values keep the shape's location.
        return Fill(node.With(copy.Value), id, field, depth + 1);
    }

    /// <summary>Returns the shape with its names substituted. Members with no value given are omitted.</summary>
    private static DesignNode? Copy(DesignNode shape, SlotMap<string, DesignNode> own, DesignNode id, HashSet<string> used)
    {
        switch (shape.Value)
        {
            case List<DesignNode> list:
                return shape.With(list.SelectMany(element => Spread(Copy(element, own, id, used), isFilled: IsName(element))).ToList());
            case SlotMap<string, DesignNode> members:
                var copies = new SlotMap<string, DesignNode>();
                foreach (var (name, member) in members)
                {
                    if (Copy(member, own, id, used) is { } copy)
                    {
                        copies[name] = copy;
                    }
                }

                return shape.With(copies);
            case string text when IsName(shape):
                return Find(text[1..^1]);
            case string text:
                return shape.With(Name().Replace(text, match => Convert.ToString(Find(match.Groups[1].Value)?.Value, CultureInfo.InvariantCulture) ?? ""));
            default:
                return shape;
        }

        DesignNode? Find(string name)
        {
            used.Add(name);
            return own.TryGetValue(name, out var value) ? value : name == "id" ? id : null;
        }
    }

    /// <summary>A list substituted for one element is spliced in.</summary>
    private static IEnumerable<DesignNode> Spread(DesignNode? node, bool isFilled) => node switch
    {
        null => [],
        { Value: List<DesignNode> list } when isFilled => list,
        _ => [node],
    };

    private static bool IsName(DesignNode node) => node.Value is string text && Name().Match(text).Value == text && text.Length > 0;

    private static bool HasShape(DesignNode node) => node.Value is SlotMap<string, DesignNode> members && members.ContainsKey(Reference);
}
