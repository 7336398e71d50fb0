using Client.Framework.App;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>The interface texts of the design data by label. Of two texts with one label, the later one is found.</summary>
internal sealed class TextIndex
{
    private readonly Dictionary<string, IUIText> _texts = [];

    public TextIndex(ISettingsStatic settings)
    {
        foreach (var text in settings.Texts.Values.Where(text => text.Label != null))
        {
            _texts[text.Label!] = text;
        }
    }

    /// <summary>Reports an unknown label and returns null for it.</summary>
    public IUIText? Find(string label)
    {
        if (!_texts.TryGetValue(label, out var text))
        {
            ErrorUtility.SendError(new ClientException($"no text id = [{label}]"));
        }

        return text;
    }
}
