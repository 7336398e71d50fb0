using System.Text.Json;
using System.Text.RegularExpressions;

namespace ContentBuilder.Reference;

/// <summary>Finds a design file in which an author can see a record or a script in use.</summary>
/// <param name="design">The folder <c>content/design</c>.</param>
/// <param name="previous">The page as it is. An example that still holds is kept, so that most edits of the content don't change the page.</param>
internal sealed class ReferenceExamples(string design, string previous)
{
    private readonly List<(string Name, string Text, HashSet<string> Collections)> _files = [..
        from path in Directory.EnumerateFiles(design, "*.json", SearchOption.AllDirectories)
        let name = Path.GetRelativePath(design, path).Replace('\\', '/')
        // Shapes are full of placeholders, and a player never sees the test stage.
        orderby name.EndsWith("shapes.json", StringComparison.Ordinal) || name == "tests.json", name.Contains('/'), name
        let text = File.ReadAllText(path)
        select (name, text, ReadCollections(text))];

    /// <summary>Returns a link for a kind of script, or nothing if the game doesn't use it.</summary>
    public string FindKind(string kind) => Write(kind, file => Regex.IsMatch(file.Text, $"\"template_id\":\\s*\"{kind}\""));

    /// <param name="title">Is unique on the page.</param>
    /// <param name="collection">The collection that holds the records.</param>
    /// <param name="field">The field of a record inside others, or null.</param>
    public string FindRecord(string title, string collection, string? field) =>
        Write(title, file => file.Collections.Contains(collection) && (field == null || file.Text.Contains($"\"{field}\":", StringComparison.Ordinal))) is { Length: > 0 } link
            ? link
            : Write(title, file => field != null && file.Collections.Contains("shapes") && file.Text.Contains($"\"{field}\":", StringComparison.Ordinal));

    private string Write(string title, Func<(string Name, string Text, HashSet<string> Collections), bool> isUse)
    {
        var links = _files.Where(isUse).Select(file => $" [{title} in {file.Name}](../content/design/{file.Name})").ToList();
        return links.Find(link => previous.Contains(link, StringComparison.Ordinal)) ?? links.FirstOrDefault("");
    }

    private static HashSet<string> ReadCollections(string text)
    {
        using var file = JsonDocument.Parse(text);
        return [.. file.RootElement.EnumerateObject().Select(member => member.Name)];
    }
}
