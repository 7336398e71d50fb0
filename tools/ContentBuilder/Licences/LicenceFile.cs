using System.Xml.Linq;

namespace ContentBuilder.Licences;

/// <summary>Puts the licences of everything that ships with the game into one text.</summary>
public static class LicenceFile
{
    private const string TextFolder = "tools/ContentBuilder/Licences";

    private static readonly string Rule = new('#', 80);

    // These come inside packages that have a licence of their own.
    private static readonly string[] Others = ["Inter", "SDL"];

    /// <param name="project">The project's folder.</param>
    /// <param name="packageFolders">Where restored packages are.</param>
    /// <param name="packages">The packages as <c>ID/VERSION</c>.</param>
    public static string Generate(string project, IReadOnlyList<string> packageFolders, IEnumerable<string> packages)
    {
        var licences = packages
            // The build lists the game's own projects, too.
            .Where(package => !Directory.Exists(Path.Combine(project, "src", Path.GetDirectoryName(package)!)))
            .SelectMany(package => Read(project, Find(packageFolders, package)).Select(text => (Name: Path.GetDirectoryName(package)!, Text: text)))
            .Concat(Others.Select(name => (Name: name, Text: ReadText(project, name))));
        // Most packages of one author have the same text.
        return string.Join("\n\n", licences
            .GroupBy(licence => licence.Text, licence => licence.Name)
            .Select(same => $"{Rule}\n{string.Join(", ", same.Distinct())}\n{Rule}\n\n{same.Key}\n"));
    }

    private static string Find(IReadOnlyList<string> folders, string package) =>
        folders.SelectMany(folder => (string[])[Path.Combine(folder, package.ToLowerInvariant()), Path.Combine(folder, package)]).FirstOrDefault(Directory.Exists)
        ?? throw new DirectoryNotFoundException($"The package {package} is in none of {string.Join(", ", folders)}");

    private static List<string> Read(string project, string package)
    {
        var texts = Directory.GetFiles(package).Where(IsLicence).Order(StringComparer.Ordinal).Select(Normalize).ToList();
        return texts.Count > 0 ? texts : [ReadNamed(project, package)];
    }

    private static bool IsLicence(string path) =>
        Path.GetFileName(path).ToUpperInvariant() is var name && (name.StartsWith("LICENSE") || name.StartsWith("THIRD-PARTY") || name.StartsWith("NOTICE"));

    /// <summary>Some packages only name their licence.</summary>
    private static string ReadNamed(string project, string package)
    {
        var fields = XDocument.Load(Directory.GetFiles(package, "*.nuspec").Single()).Descendants().ToLookup(field => field.Name.LocalName, field => field.Value);
        var holder = fields["copyright"].FirstOrDefault() ?? $"Copyright {fields["authors"].First()}";
        return $"{holder}\n\n{ReadText(project, fields["license"].First())}";
    }

    private static string ReadText(string project, string name) => Normalize(Path.Combine(project, TextFolder, name + ".txt"));

    private static string Normalize(string path) => File.ReadAllText(path).ReplaceLineEndings("\n").Trim('\n');
}
