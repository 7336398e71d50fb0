/*
 * Resolves what an author wrote as a reference, a name or a number, to the id of a record. Add
 * must first have seen the records that may be referred to, since Find searches just the names
 * gathered so far. CollectionOf and CollectionOfKeys tell the expander which collection a field's
 * value or a map's keys belong to, and return null if they are no reference. Add remembers a name
 * that two records share, and the first Find that uses it reports the clash.
 */
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design;

/// <summary>Which fields name another record, and which record a name means.</summary>
public sealed class DesignReferences
{
    /// <summary>
    /// Applies to whole-number fields, and in a map of whole numbers to each value. Similar keys
    /// can differ: param leads to params, but parameter to scorers.
    /// </summary>
    private static readonly Dictionary<string, string> Collections = new()
    {
        ["ability_id"] = "abilities",
        ["achiev_scorer_id"] = "scorers",
        ["achievement_id"] = "achievements",
        ["bonus_unit_id"] = "units",
        ["buff_id"] = "buffs",
        ["buff_type"] = "buff_types",
        ["buff_type_id"] = "buff_types",
        ["class_id"] = "unit_classes",
        ["const_id"] = "consts",
        ["cutscene_id"] = "cutscenes",
        ["event_id"] = "events",
        ["gacha_id"] = "gacha",
        ["good_id"] = "goods",
        ["impact_id"] = "embed_impacts",
        ["interactive_object_id"] = "interactive_objects",
        ["io_id"] = "interactive_objects",
        ["item_id"] = "items",
        ["mob_id"] = "mobs",
        ["mod"] = "mods",
        ["money_type"] = "money_types",
        ["money_type_id"] = "money_types",
        ["offer_id"] = "offers",
        ["param"] = "params",
        ["parameter"] = "scorers",
        ["perk_class_id"] = "perk_classes",
        ["perk_id"] = "perks",
        ["price_real"] = "real_prices",
        ["push_type"] = "pushes",
        ["push_types"] = "pushes",
        ["resources"] = "money_types",
        ["room_id"] = "rooms",
        ["scorer"] = "scorers",
        ["scorer_id"] = "scorers",
        ["stage_id"] = "stages",
        ["start_room_id"] = "rooms",
        ["unit_id"] = "units",
        ["units_add"] = "units",
        ["world_id"] = "worlds",
        ["zone_id"] = "zones",
    };

    /// <summary>Maps whose keys are the ids.</summary>
    private static readonly Dictionary<string, string> CollectionsOfKeys = new()
    {
        ["perk_charges"] = "perks",
        ["resources_head"] = "money_types",
        ["reward_items"] = "items",
        ["reward_money_types"] = "money_types",
        ["reward_units"] = "units",
    };

    /// <summary>
    /// By collection, then by name or by id as text, so both ways of referring to a record share
    /// one lookup.
    /// </summary>
    private readonly Dictionary<string, Dictionary<string, int>> _names = [];

    // The second record of a name that two share. Records may share a picture, so it is a fault only once the name is used.
    private readonly Dictionary<(string Collection, string Name), (int Id, DesignNode Node)> _repeated = [];

    /// <summary>Whether a name was used that two records share.</summary>
    public bool HasAmbiguousName { get; private set; }

    /// <summary>The field that holds the name of a record in that collection.</summary>
    public static string NameField(string collection) => collection switch
    {
        "consts" or "mods" => "title",
        "embed_impacts" => "description",
        "scorers" or "params" => "label",
        _ => "orvan_id",
    };

    /// <summary>
    /// The type decides first: class_id means perk_classes in an IPerk but unit_classes elsewhere,
    /// and type is a reference only in an IAblityActionBlock.
    /// </summary>
    public static string? CollectionOf(Type record, string key) => (record.Name, key) switch
    {
        (nameof(IPerk), "class_id") => "perk_classes",
        (nameof(IAblityActionBlock), "type") => "abl_action_info_types",
        _ => Collections.GetValueOrDefault(key),
    };

    public static string? CollectionOfKeys(string key) => CollectionsOfKeys.GetValueOrDefault(key);

    public void Add(string collection, int id, DesignNode record)
    {
        var names = _names.TryGetValue(collection, out var known) ? known : _names[collection] = [];
        // This overwrites an equal name added earlier, while TryAdd below leaves an existing id
        // alone, so digits that match an id always mean that id.
        names[id.ToString()] = id;
        if (record[NameField(collection)] is { Value: string name } node && !names.TryAdd(name, id))
        {
            // The first record keeps the name; of the later ones, just the first is remembered for
            // the fault.
            _repeated.TryAdd((collection, name), (id, node));
        }
    }

    /// <summary>Returns the record's id, or reports a fault.</summary>
    public int Find(string collection, DesignNode node, object value, string field, DesignFieldSchema schema, DesignFaults faults)
    {
        // Zero means "none".
        if (value is 0.0)
        {
            return 0;
        }

        // A number is looked up as text, so 1901.0 is sought as 1901. The value must be a double
        // or a string, or the cast fails; callers see to that.
        var name = value is double number ? number.ToString() : (string)value;
        var names = _names.GetValueOrDefault(collection) ?? [];
        if (!names.TryGetValue(name, out var id))
        {
            // The failed lookup has set the id to 0, which is returned after the fault.
            faults.Add(node, field, $"{collection} has no '{name}'", schema);
        }
        else if (_repeated.Remove((collection, name), out var second))
        {
            // Removing the entry lets the clash be reported once per name; later uses get the
            // first record's id without a fault.
            HasAmbiguousName = true;
            faults.Add(
                second.Node,
                $"{collection}[{second.Id}].{NameField(collection)}",
                $"{collection}[{id}] is also named '{name}', so {field} in {node.File.Name} is ambiguous: rename one, or refer to them by id");
        }

        return id;
    }
}
