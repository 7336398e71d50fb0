using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using ContentBuilder.Reference;

namespace Content.Tests;

public class ReferenceTests
{
    [Fact]
    public void ReferenceMatchesTheCommentsAndItsLinksLeadSomewhere()
    {
        var project = ProjectFolder();
        var page = File.ReadAllText(ReferencePage.PathIn(project));

        Assert.True(
            page == ReferencePage.Generate(project),
            "docs/design-reference.md is out of date; renew it with: dotnet run --project tools/ContentBuilder -- reference");

        var headings = Regex.Matches(page, "^#+ (.+)$", RegexOptions.Multiline)
            .Select(heading => Regex.Replace(heading.Groups[1].Value.ToLowerInvariant(), "[^a-z0-9_ -]", "").Replace(' ', '-')).ToList();
        Assert.Distinct(headings);
        Assert.Empty(Regex.Matches(page, @"\]\(#([^)]+)\)").Select(link => link.Groups[1].Value).Except(headings));
    }

    private static string ProjectFolder([CallerFilePath] string path = "") => Path.Combine(Path.GetDirectoryName(path)!, "../..");
}
