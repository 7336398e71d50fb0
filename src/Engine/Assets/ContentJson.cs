using System.Text.Json;

namespace Engine.Assets;

/// <summary>Reads the JSON files that the first frame needs. The serializer would take about 70 ms to set up at every start.</summary>
internal static class ContentJson
{
    /// <summary>Reads an object whose values are all strings.</summary>
    public static Dictionary<string, string> ReadStrings(string path)
    {
        using var document = JsonDocument.Parse(File.ReadAllBytes(path));
        var strings = new Dictionary<string, string>();
        foreach (var property in document.RootElement.EnumerateObject())
        {
            strings[property.Name] = property.Value.GetString() ?? "";
        }

        return strings;
    }
}
