using System.Text.RegularExpressions;
using Base;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design;

/// <summary>The texts of all languages by their full key, such as <c>units.1901.ui_title</c>.</summary>
public sealed partial class DesignTexts
{
    /// <summary>Texts that belong to no record; each of them becomes one.</summary>
    public const string InterfaceCollection = "ui_text";

    private static readonly HashSet<(string, string)> ShownOfSomeRecords =
        [(nameof(ICutSceneEvent), "title"), (nameof(IPush), "title"), (nameof(IRarity), "title"), (nameof(IUIText), "text")];

    private static readonly HashSet<string> ShownTexts =
    [
        "btn_title", "description", "familiar_description", "familiar_title", "goal_description", "intro", "phrase", "plot_phrase",
        "prev_diff_description", "star_1_description", "star_2_description", "star_3_description", "ui_specialgoal_desc",
        "ui_specialgoal_title", "ui_title", "ui_title_full",
    ];

    private readonly SortedDictionary<string, SlotMap<string, DesignNode>> _languages = new(StringComparer.Ordinal);
    private readonly HashSet<string> _used = [];
    private readonly DesignFaults _faults;

    /// <param name="files">Their folder under <c>texts/</c> gives the language.</param>
    public DesignTexts(IEnumerable<DesignFile> files, DesignFaults faults)
    {
        _faults = faults;
        foreach (var file in files)
        {
            var language = file.Name.Split('/')[1];
            var texts = _languages.TryGetValue(language, out var known) ? known : _languages[language] = new();
            if (DesignNode.Read(file, faults) is { } root)
            {
                Add(texts, root, "");
            }
        }
    }

    public IEnumerable<string> Languages => _languages.Keys;

    /// <summary>The interface's own texts by their label.</summary>
    public IEnumerable<KeyValuePair<string, DesignNode>> InterfaceTexts => _languages.Values
        .SelectMany(texts => texts)
        .Where(text => text.Key.StartsWith(InterfaceCollection + ".", StringComparison.Ordinal))
        .Select(text => KeyValuePair.Create(text.Key[(InterfaceCollection.Length + 1)..], text.Value))
        .DistinctBy(text => text.Key)
        .OrderBy(text => text.Key, StringComparer.Ordinal);

    /// <summary>
    /// Returns the display text, with no line break between a number and its noun, after a one-letter word or before a dash. A text that is
    /// missing in one language is reported as such, so the rules see it in another.
    /// </summary>
    public string this[string language, string key] => _languages.Values.Prepend(_languages[language]).FirstOrDefault(texts => texts.ContainsKey(key)) is { } texts
        ? SpaceThatHolds().Replace((string)texts[key].Value!, "\u00A0")
        : "";

    /// <summary>Whether a field holds the key of a text that players read.</summary>
    public static bool IsShown(Type record, DesignFieldSchema field) =>
        field.Type == typeof(string)
        // The titles of windows are for authors.
        && (ShownTexts.Contains(field.Key) || ShownOfSomeRecords.Contains((record.Name, field.Key))) && record != typeof(IUIWindow);

    /// <summary>Whether any language has the text; it then counts as used.</summary>
    public bool Use(string key)
    {
        var isThere = _languages.Values.Any(texts => texts.ContainsKey(key));
        if (isThere)
        {
            _used.Add(key);
        }

        return isThere;
    }

    /// <summary>Reports texts that are missing in one language, contain different numbers than their translation, or are unused.</summary>
    public void Check()
    {
        foreach (var group in _languages.SelectMany(language => language.Value, (language, text) => (Language: language.Key, text.Key, text.Value)).GroupBy(text => text.Key))
        {
            var (_, key, first) = group.First();
            foreach (var language in _languages.Keys.Except(group.Select(text => text.Language)))
            {
                _faults.Add(first, key, $"has no text in '{language}'");
            }

            foreach (var (language, _, text) in group.Where(text => !Placeholders(text.Value).SetEquals(Placeholders(first))))
            {
                _faults.Add(text, key, $"the placeholders in '{language}' differ from those in '{group.First().Language}'");
            }

            if (!_used.Contains(key))
            {
                _faults.Add(first, key, "is never used");
            }
        }
    }

    [GeneratedRegex(@"\{(\d+)")]
    private static partial Regex Placeholder();

    [GeneratedRegex(@"(?<=\d) (?=\p{L})|(?<=(?:^|[\s(«])[АВИКОСУЯавикосуя]) | (?=—)")]
    private static partial Regex SpaceThatHolds();

    private static HashSet<string> Placeholders(DesignNode text) => [.. Placeholder().Matches((string)text.Value!).Select(match => match.Groups[1].Value)];

    private void Add(SlotMap<string, DesignNode> texts, DesignNode node, string key)
    {
        switch (node.Value)
        {
            case SlotMap<string, DesignNode> members:
                foreach (var (name, member) in members)
                {
                    Add(texts, member, key.Length == 0 ? name : $"{key}.{name}");
                }

                break;
            case string when texts.ContainsKey(key):
                _faults.Add(node, key, "is defined in two files");
                break;
            case string:
                texts[key] = node;
                break;
            default:
                _faults.Add(node, key, "expected a string");
                break;
        }
    }
}
