using Engine.Templates;
using RiziVuder;

namespace Client.Startup;

/// <summary>The texts that templates name by label: those of the design data, and the few that are shown before the data are read.</summary>
public sealed class GameTexts(string folder, string language) : ITexts
{
    private readonly Dictionary<string, string> _design = [];
    private readonly List<ITexts> _extra = [];
    private TextFile _early = ReadEarly(folder, language);

    /// <summary>Switches to the labels of the given design data.</summary>
    public void Use(IStaticData data, string locale)
    {
        _early = ReadEarly(folder, locale);
        _design.Clear();
        foreach (var text in data.SettingsStatic.Texts.Values)
        {
            _design.TryAdd(text.Label ?? "", text.Text ?? "");
        }
    }

    /// <summary>Adds labels that are not part of the game, such as those of the preview's galleries.</summary>
    public void Add(ITexts texts) => _extra.Add(texts);

    public string? Find(string label) =>
        _design.GetValueOrDefault(label) ?? _early.Find(label) ?? _extra.Select(texts => texts.Find(label)).FirstOrDefault(text => text != null);

    private static TextFile ReadEarly(string folder, string language) => TextFile.Read(Path.Combine(folder, language + ".json"));
}
