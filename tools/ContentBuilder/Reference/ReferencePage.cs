/*
 * Turns the types of the design data and their comments into one Markdown page. `Generate` reads
 * the present page for its examples, and `Write` then appends to `_text`: links first, then the
 * script families, the collections of each section and the named values. Two sets of notes steer
 * this: `_described` holds the types that need no further description, and `_enumerations`
 * collects the enumerations met while fields are described. The order matters, because the named
 * values are complete only after everything else is written.
 */
using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;
using ContentBuilder.Design;
using RiziVuder;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Reference;

/// <summary>Generates <c>docs/design-reference.md</c> from the comments on the design data's interfaces.</summary>
public sealed partial class ReferencePage
{
    private const string Introduction = """
        # Reference of the design data

        This page is generated from the comments in `src/Logic/StaticData`. After changing one, renew it with `dotnet run --project tools/ContentBuilder -- reference`.

        [content.md](content.md) explains how files, short forms and texts work. `id` is the key of a record and may be omitted, `orvan_id` its art id. Any other omitted field is 0, false or empty unless its sentence says otherwise. A field without a sentence does what its name says. A script without an example is not used by this game, or only in its short form.

        """;

    private readonly StringBuilder _text = new();
    private readonly HashSet<Type> _described = [];
    /// <summary>
    /// Sorted by ordinal so that the page is the same under every culture.
    /// </summary>
    private readonly SortedDictionary<string, Type> _enumerations = new(StringComparer.Ordinal);
    private readonly ReferenceExamples _examples;

    private ReferencePage(ReferenceExamples examples) => _examples = examples;

    /// <summary>Returns the path of the page in the project's folder.</summary>
    public static string PathIn(string project) => Path.Combine(project, "docs/design-reference.md");

    /// <summary>Returns the page as it should be.</summary>
    public static string Generate(string project)
    {
        var path = PathIn(project);
        // Without a page there is no old example to keep, so the examples are chosen afresh.
        var previous = File.Exists(path) ? File.ReadAllText(path) : "";
        return new ReferencePage(new(Path.Combine(project, "content/design"), previous)).Write();
    }

    private string Write()
    {
        (string Title, Type Family)[] families =
            [("impacts", typeof(IImpact)), ("formulas", typeof(IFormula)), ("conditions", typeof(ICondition)), ("triggers", typeof(ITrigger))];
        var sections = typeof(IStaticData).GetProperties().Select(section => section.PropertyType).ToList();
        _text.Append(Introduction).Append('\n');
        Line($"- Scripts: {string.Join(", ", families.Select(family => Link(family.Title, $"kinds of {family.Title}")))}");
        foreach (var section in sections)
        {
            Line($"- {Link(TitleOf(section))}: {string.Join(", ", FieldsOf(section).Select(field => Link($"`{field.Key}`")))}");
        }

        Line($"- {Link("Named values")}");

        // The families get sections of their own. Marking them first keeps `WriteInnerRecords`
        // from describing them again at a field that holds a script.
        _described.UnionWith(families.Select(family => family.Family));
        foreach (var (title, family) in families)
        {
            WriteFamily(title, family);
        }

        foreach (var section in sections)
        {
            Heading(2, TitleOf(section));
            FieldsOf(section).ForEach(WriteCollection);
        }

        Heading(2, "Named values");
        // Must come last: the fields written above fill this dictionary, and adding to it during
        // the loop would throw.
        foreach (var (name, type) in _enumerations)
        {
            WriteEnumeration(name, type);
        }

        // Headings and lists add blank lines without looking at what precedes them, so longer gaps
        // are cut to one blank line here.
        return Gap().Replace(_text.ToString(), "\n\n");
    }

    private void WriteFamily(string title, Type family)
    {
        var schema = DesignSchema.Of(family);
        Heading(2, $"Kinds of {title}");
        Line(DesignComments.Find(family)!);
        WriteFields(FieldsOf(family), family);

        // Of two names for one kind, the later one is in use.
        var kinds = schema.KindType!.GetFields(BindingFlags.Public | BindingFlags.Static)
            .GroupBy(member => (int)member.GetRawConstantValue()!, (kind, members) => (Kind: kind, Member: members.Last()))
            .Where(kind => kind.Kind != 0).ToDictionary(kind => kind.Kind, kind => kind.Member);
        // The first kind of a topic decides its family, so a topic must have at least one kind and
        // may not mix families.
        var topics = ReferenceTopics.All.Where(topic => topic.Kinds[0].GetType() == schema.KindType)
            .Select(topic => (topic.Title, Kinds: topic.Kinds.Select(Convert.ToInt32).ToList())).ToList();
        var others = kinds.Keys.Except(topics.SelectMany(topic => topic.Kinds)).ToList();
        // Kinds outside the topics go last under "Other". If the family has no topics at all, the
        // title is empty and the kinds follow without a subheading.
        foreach (var (topic, members) in others.Count > 0 ? topics.Append((topics.Count > 0 ? $"Other {title}" : "", others)) : topics)
        {
            if (topic.Length > 0)
            {
                Heading(3, topic);
            }

            foreach (var kind in members)
            {
                WriteKind(family, kinds[kind]);
            }
        }
    }

    private void WriteKind(Type family, FieldInfo member)
    {
        var view = DesignSchema.Of(family).ViewOf((int)member.GetRawConstantValue()!);
        Heading(4, $"`{member.Name}`");
        // The comment on the kind wins over the one on its view. An example starts with a space,
        // which is trimmed when there is no comment before it.
        Line($"{DesignComments.Find(member) ?? (view == null ? null : DesignComments.Find(view))}{_examples.FindKind(member.Name)}".TrimStart());
        var fields = view == null ? [] : FieldsOf(view);
        WriteFields(fields, family);
        // A script has no collection to search, so its inner records get no example.
        WriteInnerRecords(fields, collection: null);
    }

    private void WriteCollection(DesignFieldSchema collection)
    {
        Heading(3, $"`{collection.Key}`");
        // `Add` is false when an earlier collection or record already described this type. Then
        // the collection's own comment and an example suffice, as the fields are on the page.
        if (!_described.Add(collection.Type))
        {
            Line($"{collection.Comment}{_examples.FindCollection(collection.Key)}");
            return;
        }

        Line($"{DesignComments.Find(collection.Type)}{_examples.FindCollection(collection.Key)}");
        var fields = FieldsOf(collection.Type);
        WriteFields(fields, collection.Type);
        WriteInnerRecords(fields, collection.Key);
    }

    /// <summary>Records that only occur inside others follow the first record that has them.</summary>
    private void WriteInnerRecords(List<DesignFieldSchema> fields, string? collection)
    {
        // The filter marks types as it goes and runs lazily, one field at a time. If the records A
        // and B are fields here and A also contains B, the recursion describes B under A and this
        // loop then skips it. As each type is added once, records that contain each other can't
        // recurse forever.
        foreach (var field in fields.Where(field => field.IsRecord && _described.Add(field.Type)))
        {
            Heading(4, NameOf(field.Type));
            var example = collection == null ? "" : _examples.FindInner(NameOf(field.Type), collection, field.Key);
            Line($"{DesignComments.Find(field.Type)}{example}");
            var inner = FieldsOf(field.Type);
            WriteFields(inner, field.Type);
            foreach (var kind in DesignSchema.Of(field.Type).KindType?.GetFields(BindingFlags.Public | BindingFlags.Static) ?? [])
            {
                WriteKind(field.Type, kind);
            }

            WriteInnerRecords(inner, collection);
        }
    }

    private void WriteFields(List<DesignFieldSchema> fields, Type owner)
    {
        if (fields.Count > 0)
        {
            _text.Append('\n');
        }

        foreach (var field in fields)
        {
            Line($"- `{field.Key}`, {Describe(field, owner)}{(field.Comment is { } comment ? $": {comment}" : "")}");
        }
    }

    private void WriteEnumeration(string name, Type type)
    {
        Heading(3, name);
        Line(DesignComments.Find(type) ?? "");
        _text.Append('\n');
        var members = type.GetFields(BindingFlags.Public | BindingFlags.Static).Where(member => member.Name != "None")
            .Select(member => (member.Name, Comment: DesignComments.Find(member))).ToList();
        // Names without any comments fit on one line; a single comment is enough to give each name
        // its own.
        if (members.TrueForAll(member => member.Comment == null))
        {
            Line(string.Join(", ", members.Select(member => $"`{member.Name}`")));
            return;
        }

        members.ForEach(member => Line($"- `{member.Name}`{(member.Comment == null ? "" : $": {member.Comment}")}"));
    }

    private string Describe(DesignFieldSchema field, Type owner)
    {
        var value = DescribeValue(field, owner);
        // A map whose key names a collection reads like "whole number for each of several
        // `units`"; other maps are lists to an author.
        return !field.IsMap ? value
            : DesignReferences.CollectionOfKeys(field.Key) is { } keys ? $"{value} for each of several {Link($"`{keys}`")}"
            : $"list: {value}";
    }

    private string DescribeValue(DesignFieldSchema field, Type owner)
    {
        var type = field.Type;
        if (type.IsEnum)
        {
            // The kinds are already listed under headings, so this enumeration is neither linked
            // nor added to the named values.
            if (field.Key == "template_id" && DesignSchema.Of(owner).KindType != null)
            {
                return "the kind";
            }

            _enumerations.TryAdd(type.Name, type);
            return Link(type.Name);
        }

        // The first match wins, so the order counts: script families come before records to link
        // to their kinds, and references before plain whole numbers.
        return type switch
        {
            _ when type == typeof(IImpact) => Link("impact", "kinds of impacts"),
            _ when type == typeof(IFormula) => Link("formula", "kinds of formulas"),
            _ when type == typeof(ICondition) => Link("condition", "kinds of conditions"),
            _ when type == typeof(ITrigger) => Link("trigger", "kinds of triggers"),
            _ when field.IsRecord => DesignSchema.Root.Values.FirstOrDefault(collection => collection.Type == type) is { } collection
                ? Link($"`{collection.Key}`")
                : Link(NameOf(type)),
            _ when type == typeof(int) && DesignReferences.CollectionOf(owner, field.Key) is { } collection => $"one of {Link($"`{collection}`")}",
            _ when type == typeof(int) => "whole number",
            _ when type == typeof(float) => "number",
            _ when type == typeof(bool) => "true or false",
            _ => DesignTexts.IsShown(owner, field) ? "text for players" : "text",
        };
    }

    private void Heading(int level, string title) => _text.Append('\n').Append('#', level).Append(' ').Append(title).Append("\n\n");

    private void Line(string text) => _text.Append(text).Append('\n');

    [GeneratedRegex("\n{3,}")]
    private static partial Regex Gap();

    /// <summary>
    /// For an interface, `GetProperties` returns only what it declares itself. Inherited fields are
    /// therefore not repeated in each kind; `WriteFamily` lists those of the family once.
    /// </summary>
    private static List<DesignFieldSchema> FieldsOf(Type type) => [.. type.GetProperties().Select(DesignFieldSchema.Of)];

    /// <summary>
    /// A section's comment serves as its title, so each section needs one.
    /// </summary>
    private static string TitleOf(Type section) => DesignComments.Find(section)!.TrimEnd('.');

    /// <summary>
    /// Drops the interface's leading I.
    /// </summary>
    private static string NameOf(Type record) => record.Name[1..];

    /// <summary>
    /// Builds the anchor that Markdown viewers derive from a heading: "Kinds of impacts" becomes
    /// `kinds-of-impacts`, and backticks vanish. `heading` is needed when the link's text differs
    /// from the heading; a renamed heading breaks its links unless both change.
    /// </summary>
    private static string Link(string text, string? heading = null)
    {
        var letters = (heading ?? text).ToLowerInvariant().Where(letter => char.IsLetterOrDigit(letter) || letter is ' ' or '-' or '_');
        return $"[{text}](#{string.Concat(letters).Replace(' ', '-')})";
    }
}
