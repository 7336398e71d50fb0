using System.Text.Json;
using System.Text.RegularExpressions;

namespace ContentBuilder.Reference;

/// <summary>Finds a design file in which an author can see a record or a script in use.</summary>
/// <param name="design">The folder <c>content/design</c>.</param>
/// <param name="previous">The page as it is. An example that still holds is kept, so that most edits of the content don't change the page.</param>
internal sealed class ReferenceExamples(string design, string previous)
{
    private readonly List<DesignSource> _files = [..
        from path in Directory.EnumerateFiles(design, "*.json", SearchOption.AllDirectories)
        let name = Path.GetRelativePath(design, path).Replace('\\', '/')
        // Shapes are full of placeholders, and a player never sees the test stage.
        orderby name.EndsWith("shapes.json", StringComparison.Ordinal) || name == "tests.json", name.Contains('/'), name
        select new DesignSource(name, File.ReadAllText(path))];

    /// <summary>Returns a link for a kind of script, or nothing if the game doesn't use it.</summary>
    public string FindKind(string kind) => Write(kind, file => file.Count($"\"template_id\":\\s*\"{kind}\""));

    /// <summary>Returns a link for a collection of records.</summary>
    public string FindCollection(string collection) => Write(collection, file => file.Collections.Contains(collection) ? 1 : 0);

    /// <summary>Returns a link for a record that occurs only in a field of others.</summary>
    /// <param name="title">Is unique on the page.</param>
    public string FindInner(string title, string collection, string field)
    {
        var own = Write(title, file => file.Collections.Contains(collection) ? file.Count($"\"{field}\":") : 0);
        return own.Length > 0 ? own : Write(title, file => file.Collections.Contains("shapes") ? file.Count($"\"{field}\":") : 0);
    }

    // The file with the most uses is the least likely to lose them all.
    private string Write(string title, Func<DesignSource, int> countUses)
    {
        var links = _files.Select(file => (File: file, Uses: countUses(file))).Where(file => file.Uses > 0)
            .OrderBy(file => file.File.Collections.Contains("shapes") && file.File.Collections.Count == 1).ThenByDescending(file => file.Uses)
            .Select(file => $" [{title} in {file.File.Name}](../content/design/{file.File.Name})").ToList();
        return links.Find(link => previous.Contains(link, StringComparison.Ordinal)) ?? links.FirstOrDefault("");
    }

    private sealed class DesignSource(string name, string text)
    {
        public string Name => name;

        public HashSet<string> Collections { get; } = ReadCollections(text);

        public int Count(string pattern) => Regex.Count(text, pattern);

        private static HashSet<string> ReadCollections(string text)
        {
            using var file = JsonDocument.Parse(text);
            return [.. file.RootElement.EnumerateObject().Select(member => member.Name)];
        }
    }
}
