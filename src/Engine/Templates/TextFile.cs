using Engine.Assets;

namespace Engine.Templates;

/// <summary>The texts of one language, read from its file: a label and its text each.</summary>
public sealed class TextFile : ITexts
{
    private readonly Dictionary<string, string> _texts;

    private TextFile(Dictionary<string, string> texts) => _texts = texts;

    /// <exception cref="IOException">There is no such language.</exception>
    public static TextFile Read(string path) => new(ContentJson.ReadStrings(path));

    public string? Find(string label) => _texts.GetValueOrDefault(label);
}
