/*
 * Gathers the records of all design files, fills in their shapes and writes one document per
 * language. The constructor does the loading: it reads the files, registers shapes, then adds
 * records and finally the interface texts. Compile has Expand turn the records into a document,
 * writes it for each language and checks the rules on the first. Problems go to one shared list of
 * faults instead of stopping the work, so that a single build can report many; a single entry in
 * it is enough for Compile to return nothing.
 */
using System.Globalization;
using Base;
using ContentBuilder.Art;
using ContentBuilder.Design.Rules;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design;

/// <summary>Compiles all design files and texts into the one document per language that the game reads.</summary>
public sealed class DesignCompiler
{
    /// <summary>
    /// Used for an interface text whose entry names no font, or which has no entry.
    /// </summary>
    private const string UsualFont = "Inter-SemiBold";

    private readonly SlotMap<string, DesignNode> _singles = new();
    /// <summary>
    /// Records by collection, then by id in plain decimal form, as AddRecords normalises it.
    /// </summary>
    private readonly SlotMap<string, SlotMap<string, DesignNode>> _collections = new();
    private readonly DesignReferences _references = new();
    private readonly DesignFaults _faults;
    private readonly DesignTexts _texts;
    private readonly DesignShapes _shapes;
    private readonly AbilityLooks _looks;
    private readonly DrawnNames _drawn;
    /// <summary>
    /// False once a file could not be read or a record had to be replaced by an empty one; Compile
    /// then skips the rules.
    /// </summary>
    private bool _isWhole;

    public DesignCompiler(IEnumerable<DesignFile> design, IEnumerable<DesignFile> texts, AbilityLooks looks, DrawnNames drawn, DesignFaults faults)
    {
        _looks = looks;
        _drawn = drawn;
        _faults = faults;
        _texts = new(texts, faults);
        _shapes = new(faults);
        var files = design.Select(file => DesignNode.Read(file, faults)).ToList();
        // Must be set before records are added, because Fill may turn it to false and this line
        // would undo that.
        _isWhole = !files.Contains(null);
        var roots = files.OfType<DesignNode>().ToList();
        // Shapes of all files come before any record, since a record may use a shape from a file
        // that is read later.
        roots.Select(root => root[DesignShapes.Collection]).OfType<DesignNode>().ToList().ForEach(_shapes.Add);
        roots.ForEach(Add);
        // Needs the records of every file, both to find the entries for texts and to know which
        // ids are free.
        AddInterfaceTexts();
    }

    /// <summary>The documents by language; none if there is any fault.</summary>
    /// <param name="whenSound">Runs when the data have passed all rules; it may report further faults.</param>
    public IReadOnlyDictionary<string, byte[]> Compile(Action<DesignRules>? whenSound = null)
    {
        var document = Expand();
        _texts.Check();
        var written = _texts.Languages.ToDictionary(language => language, language => document.Write(key => _texts[language, key]));

        // Skip these checks if a file or record failed to load or a name is ambiguous: each would cause many false faults.
        if (_isWhole && !_references.HasAmbiguousName && written.Count > 0)
        {
            // One language is enough, as the documents differ only in the texts looked up while
            // writing. The rules see the data as the reader builds them from the written bytes.
            var rules = DesignRules.Check(StaticDataReader.ReadAndBuild(written.First().Value), this, _drawn, _faults);
            // Counts faults from every stage, including loading and texts, so the later checks run
            // only on data without any.
            if (_faults.Count == 0)
            {
                AbilityGrowthRules.Check(rules, written.First().Value);
                whenSound?.Invoke(rules);
            }
        }

        // Counted again because the growth rules and whenSound may have added faults.
        return _faults.Count == 0 ? written : [];
    }

    /// <summary>Expands all short forms.</summary>
    public DesignDocument Expand()
    {
        var expander = new DesignExpander(_references, _texts, _faults);
        var document = new DesignDocument();
        foreach (var (name, node) in _singles)
        {
            if (expander.ExpandRecord(node, DesignSchema.Root[name], name, null, name).Value is SlotMap<string, DesignNode> members)
            {
                document.Add(name, members);
            }
        }

        // Records creates a collection when it is merely asked for, so empty ones can exist and
        // are left out of the document.
        foreach (var (collection, records) in _collections.Where(collection => collection.Value.Count > 0))
        {
            var expanded = new SlotMap<string, DesignNode>();
            foreach (var (id, record) in records)
            {
                var field = $"{collection}[{id}]";
                // Looks are filled in before the expansion but after the shapes, so an impact_unit
                // that comes from a shape is linked as well.
                var full = collection == "abilities" ? _looks.Fill(record, FindOwner(record), field, _faults) : record;
                // The parse cannot fail: keys in a collection are always made from an integer.
                expanded[id] = expander.ExpandRecord(full, DesignSchema.Root[collection], collection, int.Parse(id, CultureInfo.InvariantCulture), field);
            }

            document.Add(collection, expanded);
        }

        return document;
    }

    /// <summary>Returns a field's node or, if the author omitted it, the node that should contain it.</summary>
    public DesignNode? Find(string collection, int? id, params ReadOnlySpan<string> fields)
    {
        var node = id == null ? _singles.GetValueOrDefault(collection) : _collections.GetValueOrDefault(collection)?.GetValueOrDefault($"{id}");
        // A missing field leaves the node where it is, and the next field is looked up from there.
        // Asked for params and mob_id in a record that has only params, this returns params. The
        // result is null only if the record itself is missing.
        foreach (var field in fields)
        {
            // Nodes that come from a shape are not locations in this record.
            node = node?[field] is { } inner && inner.File == node.File ? inner : node;
        }

        return node;
    }

    /// <summary>Any record of a collection, or the single record of that name.</summary>
    public DesignNode? FindCollection(string name) => _singles.GetValueOrDefault(name) ?? _collections.GetValueOrDefault(name)?.Values.FirstOrDefault();

    private void Add(DesignNode root)
    {
        if (root.Value is not SlotMap<string, DesignNode> members)
        {
            _faults.Add(root, "", "expected an object with collections");
            return;
        }

        foreach (var (name, node) in members.Where(member => member.Key != DesignShapes.Collection))
        {
            // The order of cases matters: collections with records by id are handled first and may
            // be spread over several files, so the check for a second definition concerns single
            // records only, of which the first is kept.
            switch (DesignSchema.Root.GetValueOrDefault(name))
            {
                case null:
                    _faults.Add(node, name, $"unknown collection; expected one of {string.Join(", ", DesignSchema.Root.Keys)}");
                    break;
                case { IsMap: true } when node.Value is SlotMap<string, DesignNode> records:
                    AddRecords(name, records);
                    break;
                case { IsMap: true }:
                    _faults.Add(node, name, "expected an object with records by id");
                    break;
                case var _ when _singles.ContainsKey(name):
                    _faults.Add(node, name, $"is also defined in {_singles[name].File.Name}");
                    break;
                default:
                    _singles[name] = Fill(node, name, name);
                    break;
            }
        }
    }

    /// <summary>Returns an empty record, once reported, if there is none or its shape is unknown.</summary>
    private DesignNode Fill(DesignNode written, string id, string field)
    {
        if (written.Value == null)
        {
            _faults.Add(written, field, "expected an object");
        }

        var record = _shapes.Fill(written, id, field);
        if (record.Value != null)
        {
            return record;
        }

        // The empty object keeps the record's id taken and known to references, while the rules,
        // which would stumble over its missing fields, are skipped.
        _isWhole = false;
        return record.With(new SlotMap<string, DesignNode>());
    }

    private void AddRecords(string collection, SlotMap<string, DesignNode> records)
    {
        var known = Records(collection);
        foreach (var (key, written) in records)
        {
            var record = Fill(written, key, $"{collection}[{key}]");
            // Accepts digits only, without sign or spaces, and within the range of int. The id is
            // then written afresh, so 007 becomes 7 and clashes with a record 7.
            if (!int.TryParse(key, NumberStyles.None, CultureInfo.InvariantCulture, out var id))
            {
                _faults.Add(record, $"{collection}[{key}]", "the id must be a whole number");
            }
            else if (known.ContainsKey($"{id}"))
            {
                _faults.Add(record, $"{collection}[{key}]", $"the id is already used in {known[$"{id}"].File.Name}");
            }
            else
            {
                known[$"{id}"] = record;
                _references.Add(collection, id, record);
            }
        }
    }

    /// <summary>The art id of the traveller or foe whose ability it is.</summary>
    private string FindOwner(DesignNode ability)
    {
        var owner = ability["params"];
        // A mob_id takes precedence over a unit_id. With mob_id 5, the orvan_id of record 5 in
        // mobs is returned; if there is no such record or it has no orvan_id, the result is 5
        // itself, and with neither id it is empty.
        var (name, records) = owner?["mob_id"] is { } mob ? (mob, Records("mobs")) : (owner?["unit_id"], Records("units"));
        var key = name?.Value?.ToString() ?? "";
        return records.GetValueOrDefault(key)?["orvan_id"]?.Value as string ?? key;
    }

    /// <summary>
    /// Returns the stored map, not a copy, so what callers add to it becomes part of the
    /// collection.
    /// </summary>
    private SlotMap<string, DesignNode> Records(string collection) =>
        _collections.TryGetValue(collection, out var records) ? records : _collections[collection] = new();

    /// <summary>Each text of the interface is a record; only one with a font or a fixed id needs an entry in the design data.</summary>
    private void AddInterfaceTexts()
    {
        var records = Records(DesignTexts.InterfaceCollection);
        // Labels must be unique among the entries, as ToDictionary throws on a second. Records
        // without a label in text form are passed over.
        var entries = records.Where(record => record.Value["label"]?.Value is string).ToDictionary(record => (string)record.Value["label"]!.Value!, record => record.Value);
        var id = 0;
        foreach (var (label, text) in _texts.InterfaceTexts)
        {
            if (!entries.TryGetValue(label, out var entry))
            {
                // Takes the next free id; the counter runs on from text to text. With 1 and 3
                // taken, the first two texts without an entry get 2 and 4. Such ids can shift when
                // texts are added, so one that must stay needs an entry.
                do
                {
                    id++;
                }
                while (records.ContainsKey($"{id}"));

                entry = records[$"{id}"] = text.With(new SlotMap<string, DesignNode> { ["label"] = text.With(label) });
            }

            var members = (SlotMap<string, DesignNode>)entry.Value!;
            // Replaces any text the entry had, whereas a font it names is kept.
            members["text"] = text.With($"{DesignTexts.InterfaceCollection}.{label}");
            members["font"] = entry["font"] ?? text.With(UsualFont);
        }
    }
}
