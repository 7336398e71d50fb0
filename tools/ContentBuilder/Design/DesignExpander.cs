/*
 * Turns the node tree of one record into a new tree in which enumeration members and references
 * are numbers, lists given for maps are keyed objects, and shown texts are TextKey placeholders.
 * ExpandRecord starts a recursion: ExpandValue picks the treatment by the schema's type,
 * ExpandMembers goes through the fields of a record, and ExpandField leads each of them back to
 * ExpandValue. ExpandRecord also sets the two fields that deeper calls read, so an instance can
 * work on just one record at a time. The names must be in DesignReferences beforehand. After a
 * fault the work goes on, for example with null as the value.
 */
using System.Globalization;
using Base;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design;

/// <summary>
/// Expands what an author wrote into the full form that the game reads: short forms are written out, names become numbers, and anything
/// the game would not understand is a fault.
/// </summary>
public sealed class DesignExpander(DesignReferences references, DesignTexts texts, DesignFaults faults)
{
    /// <summary>
    /// Prefix of the record's own text keys, such as units.1901, or just the collection's name for
    /// a single record.
    /// </summary>
    private string _record = "";
    private bool _isBattle;

    /// <summary>One record of a collection, or one of the single records.</summary>
    /// <param name="field">The field path, such as <c>units[1901]</c>.</param>
    public DesignNode ExpandRecord(DesignNode node, DesignFieldSchema schema, string collection, int? id, string field)
    {
        _record = id == null ? collection : $"{collection}.{id}";
        // DesignScriptRules.Check needs this, because some formulas must name a target in these
        // two collections.
        _isBattle = collection is "abilities" or "buffs";
        if (collection == "embed_impacts")
        {
            return ExpandShared(node, field);
        }

        // No record surrounds this one, so void is passed as the parent type and matches none of
        // the special cases in CollectionOf.
        var record = ExpandValue(node, schema, typeof(void), id, field);
        if (id != null && record.Value is SlotMap<string, DesignNode> members)
        {
            foreach (var text in DesignSchema.Of(schema.Type).FieldsOf(0).Values.Where(text => DesignTexts.IsShown(schema.Type, text)))
            {
                // Left out, the key is the field's own name.
                if (!members.ContainsKey(text.Key) && texts.Use($"{_record}.{text.Key}"))
                {
                    // This map is the one inside the record, so the addition shows in the returned
                    // node.
                    members[text.Key] = node.With(new TextKey($"{_record}.{text.Key}"));
                }
            }
        }

        return record;
    }

    /// <summary>Of a shared script only <c>impact</c> runs; the entry around it just has a name.</summary>
    private DesignNode ExpandShared(DesignNode node, string field)
    {
        var members = new SlotMap<string, DesignNode>();
        foreach (var (name, member) in Members(node, field))
        {
            switch (name)
            {
                case "impact":
                    // No interface declares this field, so its schema is made here.
                    members[name] = ExpandValue(member, new(name, typeof(IImpact), IsMap: false), typeof(IImpact), null, $"{field}.{name}");
                    break;
                case "description":
                    // Kept as written: it is the name by which impact_id finds the script.
                    members[name] = member;
                    break;
                default:
                    faults.Add(member, $"{field}.{name}", "a shared script can only have a description and an impact");
                    break;
            }
        }

        return node.With(members);
    }

    /// <summary>
    /// Only map entries pass on their key as an id; a plain field passes null, so DesignDefaults
    /// gives its record no id.
    /// </summary>
    private DesignNode ExpandField(DesignNode node, DesignFieldSchema schema, Type record, string field)
    {
        if (!schema.IsMap)
        {
            return ExpandValue(node, schema, record, null, field);
        }

        var entries = new SlotMap<string, DesignNode>();
        if (node.Value is List<DesignNode> list)
        {
            for (var index = 0; index < list.Count; index++)
            {
                // A list is short for a map with counted keys: [a, b] becomes 0 with a and 1 with
                // b.
                Add(index, list[index], $"{field}[{index}]");
            }
        }
        else
        {
            foreach (var (name, value) in Members(node, field))
            {
                if (FindKey(name, schema, value, field) is { } key)
                {
                    Add(key, value, $"{field}[{name}]");
                }
            }
        }

        return node.With(entries);

        // Unreadable values have already been reported; the game's reader rejects entries without a value.
        void Add(int key, DesignNode value, string place)
        {
            if (ExpandValue(value, schema, record, key, place) is { Value: not null } entry)
            {
                // The key is written anew from its number, so 007 becomes 7 and a record's name
                // becomes its id.
                entries[key.ToString()] = entry;
            }
        }
    }

    private int? FindKey(string name, DesignFieldSchema schema, DesignNode value, string field)
    {
        if (DesignReferences.CollectionOfKeys(schema.Key) is { } collection)
        {
            return references.Find(collection, value, name, field, schema, faults);
        }

        // NumberStyles.None takes digits alone, so -1 or a key with a space is a fault.
        if (int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var key))
        {
            return key;
        }

        faults.Add(value, $"{field}[{name}]", "the key must be a whole number", schema);
        return null;
    }

    /// <summary>
    /// The record parameter is the type that holds the field, needed because one key can refer to
    /// different collections in different types.
    /// </summary>
    private DesignNode ExpandValue(DesignNode node, DesignFieldSchema schema, Type record, int? id, string field)
    {
        if (schema.IsRecord)
        {
            // The short form is only wrapped here; ExpandMembers then treats the result like a
            // written script. For a formula, 5 first becomes template_id FormulaFloat with value
            // 5, and then the name FormulaFloat becomes its number.
            return ExpandShortForm(node, schema.Type) is { } script
                ? ExpandMembers(script, schema.Type, id, field)
                : ExpandMembers(node, schema.Type, id, field);
        }

        if (schema.Type.IsEnum)
        {
            return node.With(FindMember(node, schema.Type, field, schema));
        }

        // A bool, list, object or null is not looked up but falls through to the type check below,
        // which reports it.
        if (schema.Type == typeof(int) && DesignReferences.CollectionOf(record, schema.Key) is { } collection && node.Value is double or string)
        {
            return node.With((double)references.Find(collection, node, node.Value!, field, schema, faults));
        }

        if (schema.Type == typeof(string) && DesignTexts.IsShown(record, schema) && node.Value is string text)
        {
            return node.With(FindText(node, text, field));
        }

        // 2.5 is not a whole number because its cast to int gives 2. Null fits none of these
        // types, so it is a fault here, although a record may be null.
        var (fits, expected) = schema.Type switch
        {
            var type when type == typeof(int) => (node.Value is double number && number == (int)number, "a whole number"),
            var type when type == typeof(float) => (node.Value is double, "a number"),
            var type when type == typeof(bool) => (node.Value is bool, "true or false"),
            _ => (node.Value is string, "a text"),
        };
        if (!fits)
        {
            faults.Add(node, field, $"expected {expected}", schema);
        }

        return fits ? node : node.With(null);
    }

    /// <summary>A number or a name in place of a formula, a name or a list in place of a script.</summary>
    private DesignNode? ExpandShortForm(DesignNode node, Type type)
    {
        var isScript = type == typeof(IImpact);
        return node.Value switch
        {
            double when type == typeof(IFormula) => Script(nameof(FormulaType.FormulaFloat), "value"),
            string when type == typeof(IFormula) => Script(nameof(FormulaType.FormulaConst), "const_id"),
            string when isScript => Script(nameof(ImpactType.ImpEmbed), "impact_id"),
            List<DesignNode> when isScript => Script(nameof(ImpactType.ImpContainer), "block"),
            _ => null,
        };

        DesignNode Script(string kind, string field) => node.With(new SlotMap<string, DesignNode> { ["template_id"] = node.With(kind), [field] = node });
    }

    private DesignNode ExpandMembers(DesignNode node, Type type, int? id, string field)
    {
        // Null in place of a record is not reported: a plain field keeps it, and a map drops the
        // entry.
        if (node.Value == null)
        {
            return node;
        }

        var schema = DesignSchema.Of(type);
        var members = new SlotMap<string, DesignNode>();
        // Stays 0 for a type without kinds, for which FieldsOf returns the type's own fields.
        var kind = 0;
        if (schema.KindType != null)
        {
            // The indexer also returns null for a value that is no object, hence the two messages.
            // Without a kind the valid fields are unknown, so the script is given up.
            if (node["template_id"] is not { } kindNode)
            {
                faults.Add(node, field, node.Value is SlotMap<string, DesignNode> ? "template_id is missing" : $"expected {Name(type)}");
                return node.With(null);
            }

            if (NumberOf(kindNode, schema.KindType) is not { } number)
            {
                // Called just for its fault. The 0 it returns must not serve as the kind, or the
                // fields would be checked against the wrong one.
                FindMember(kindNode, schema.KindType, $"{field}.template_id");
                return node.With(null);
            }

            kind = (int)number;
        }

        var fields = schema.FieldsOf(kind);
        foreach (var (name, member) in Members(node, field))
        {
            if (fields.TryGetValue(name, out var known))
            {
                members[name] = ExpandField(member, known, type, $"{field}.{name}");
            }
            else
            {
                var owner = schema.KindType == null ? Name(type) : Enum.GetName(schema.KindType, kind);
                faults.Add(member, $"{field}.{name}", $"{owner} has no such field");
            }
        }

        var record = node.With(members);
        // The defaults go into the same map before the check, so the rules see the finished
        // record.
        DesignDefaults.Fill(record, type, kind, fields, id);
        DesignScriptRules.Check(record, type, kind, fields, field, _isBattle, faults);
        return record;
    }

    private TextKey FindText(DesignNode node, string text, string field)
    {
        // A key with a dot is a full key, which refers to another record's text.
        var key = text.Contains('.') ? text : $"{_record}.{text}";
        // Within units.1901, ui_title becomes units.1901.ui_title. An unknown key is reported, but
        // its placeholder is still returned.
        if (!texts.Use(key))
        {
            faults.Add(node, field, $"unknown text '{key}'");
        }

        return new TextKey(key);
    }

    /// <summary>
    /// Reports an unknown member with the list of valid names, and returns 0 so that the expansion
    /// can go on.
    /// </summary>
    private double FindMember(DesignNode node, Type type, string field, DesignFieldSchema? about = null)
    {
        if (NumberOf(node, type) is { } number)
        {
            return number;
        }

        faults.Add(node, field, $"'{node.Value}' is not one of {string.Join(", ", Enum.GetNames(type))}", about);
        return 0;
    }

    /// <summary>The number of an enumeration's member, if there is one of that name or number.</summary>
    private static double? NumberOf(DesignNode node, Type type) => node.Value switch
    {
        string name when Enum.IsDefined(type, name) => Convert.ToInt32(Enum.Parse(type, name)),
        double number when number == (int)number && Enum.IsDefined(type, (int)number) => number,
        _ => null,
    };

    /// <summary>
    /// After a fault the result is empty, so the caller's loop does nothing and needs no check of
    /// its own.
    /// </summary>
    private IEnumerable<KeyValuePair<string, DesignNode>> Members(DesignNode node, string field)
    {
        if (node.Value is SlotMap<string, DesignNode> members)
        {
            return members;
        }

        faults.Add(node, field, "expected an object");
        return [];
    }

    private static string Name(Type type) => type.Name[1..];
}

/// <summary>A placeholder in the full form for a text that differs by language.</summary>
public sealed record TextKey(string Key);
