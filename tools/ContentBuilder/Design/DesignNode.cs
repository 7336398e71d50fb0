using Base;

namespace ContentBuilder.Design;

/// <summary>A file of design data or texts, as its author wrote it.</summary>
public sealed class DesignFile(string name, string path, byte[] text)
{
    /// <summary>The path under <c>content/</c>.</summary>
    public string Name => name;

    public string Path => path;

    public byte[] Text => text;

    public int LineAt(int position) => text.AsSpan(0, position).Count((byte)'\n') + 1;
}

/// <summary>
/// A value of a design file with its source location: null, a bool, a double, a string, a list of nodes, or nodes by name. An expanded
/// short form keeps the short form's location.
/// </summary>
public sealed record DesignNode(DesignFile File, int Position, object? Value)
{
    /// <summary>Reports a fault and returns null if the text is not valid JSON.</summary>
    public static DesignNode? Read(DesignFile file, DesignFaults faults)
    {
        var reader = new JsonReader(file.Text);
        try
        {
            var node = Read(reader, file, faults);
            reader.End();
            return node;
        }
        catch (JsonFormatException fault)
        {
            faults.Add(file, fault.Line, fault.Path, fault.Problem);
            return null;
        }
    }

    public DesignNode With(object? value) => this with { Value = value };

    /// <summary>The member of that name, if this is an object that has one.</summary>
    public DesignNode? this[string name] => Value is SlotMap<string, DesignNode> members && members.TryGetValue(name, out var member) ? member : null;

    private static DesignNode Read(JsonReader reader, DesignFile file, DesignFaults faults)
    {
        var first = reader.Peek();
        var node = new DesignNode(file, reader.Position, null);
        switch (first)
        {
            case '{':
                var members = new SlotMap<string, DesignNode>();
                reader.BeginObject();
                while (reader.NextMember())
                {
                    var name = reader.NameText;
                    var member = Read(reader, file, faults);
                    if (members.ContainsKey(name))
                    {
                        faults.Add(member, name, "duplicate key");
                    }

                    members[name] = member;
                }

                return node.With(members);
            case '[':
                return node.With(reader.ReadList(element => Read(element, file, faults)));
            case '"':
                return node.With(reader.ReadString());
            case 't' or 'f':
                return node.With(reader.ReadBool());
            case 'n':
                reader.ReadNull();
                return node;
            default:
                return node.With(reader.ReadDouble());
        }
    }
}
