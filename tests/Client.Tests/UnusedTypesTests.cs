using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Client.Tests;

/// <summary>The game must not depend on <c>src/Client/Unused</c>. Templates and tables name types too, which no compiler notices.</summary>
public sealed partial class UnusedTypesTests
{
    [Fact]
    public void NoCodeAndNoTemplateOfTheGameNamesATypeOfTheFolderUnused()
    {
        var unused = Path.Combine(ProjectFolder(), "src", "Client", "Unused");
        var files = ((string[])["src", "tools", "content"]).SelectMany(folder => Find(Path.Combine(ProjectFolder(), folder))).ToLookup(file => file.StartsWith(unused, StringComparison.Ordinal));
        var names = files[true].SelectMany(file => Declaration().Matches(File.ReadAllText(file))).Select(match => match.Groups["name"].Value).ToHashSet();

        Assert.NotEmpty(names);
        Assert.Empty(files[false].SelectMany(file => Word().Matches(Comment().Replace(File.ReadAllText(file), "")).Select(word => word.Value)
            .Where(names.Contains).Distinct().Select(name => $"{Path.GetRelativePath(ProjectFolder(), file)} uses {name}: move it out of Unused")));
    }

    private static IEnumerable<string> Find(string folder) => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
        .Where(file => Path.GetExtension(file) is ".cs" or ".xml" or ".csv");

    private static string ProjectFolder([CallerFilePath] string path = "") => Path.GetFullPath(Path.Combine(Path.GetDirectoryName(path)!, "..", ".."));

    /// <summary>A type or an extension method, which is called without its type's name.</summary>
    [GeneratedRegex(@"^public [a-z ]*(?:class|interface|struct|enum|record) (?<name>\w+)|(?<name>\w+)(?:<[^(]*>)?\(this ", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    /// <summary>Not the documentation, whose references the compiler checks.</summary>
    [GeneratedRegex("(?<!/)//(?!/).*")]
    private static partial Regex Comment();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();
}
