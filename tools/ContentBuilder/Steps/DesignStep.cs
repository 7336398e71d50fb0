using System.Text.Json;
using ContentBuilder.Art;
using ContentBuilder.Design;
using ContentBuilder.Templates;
using ICSharpCode.SharpZipLib.Zip;

namespace ContentBuilder.Steps;

/// <summary>
/// Packs design data and texts into one archive per language, once all of it is valid, and generates the templates that follow from it.
/// </summary>
internal sealed class DesignStep : IContentStep
{
    public string Name => "design";

    public IReadOnlyList<string> Inputs =>
        ["design/**/*.json", "texts/*/*.json", "settings.json", "art/*.csv", "art/**/*.svg", "art/puppets/*.clips", "templates/**/*.xml"];

    public IReadOnlyList<string> Code =>
    [
        "tools/ContentBuilder/Design/**/*.cs", "tools/ContentBuilder/Templates/**/*.cs", "tools/ContentBuilder/Art/DrawnNames.cs",
        // The rules read the records as the game does and calculate the growth of abilities with its logic.
        "src/Base/*.cs", "src/Logic/**/*.cs", "src/Logic.Generator/**/*.cs",
        "src/Engine/Animation/Clip*.cs", "src/Engine/Animation/Figure.cs", "src/Engine/Animation/Puppet*.cs", "src/Engine/Assets/Pic*.cs", "src/Engine/Assets/Place.cs",
    ];

    public IReadOnlyList<string> After => DrawnNames.Steps;

    public void Run(ContentContext context)
    {
        var files = context.Files.ToLookup(file => file.Name.Split('/')[0], file => new DesignFile(file.Name, file.Path, File.ReadAllBytes(file.Path)));
        var drawn = DrawnNames.Read(context);
        var documents = new DesignCompiler(files["design"], files["texts"], new(files["art"]), drawn, new(context.Fault))
            .Compile(rules => new TemplateContext(rules, drawn, context, (path, data) => context.Write(path, data)).RunGenerators());

        // The game needs the password, too.
        var settings = files["settings.json"].Single().Text;
        context.Write("settings.json", settings);
        var password = JsonDocument.Parse(settings).RootElement.GetProperty("archive_password").GetString()!;
        foreach (var (language, document) in documents)
        {
            context.Write($"Content/content_{language}.zip", Pack($"tmp/content_{language}.json", document, password));
        }
    }

    private static byte[] Pack(string name, byte[] document, string password)
    {
        using var archive = new MemoryStream();
        using (var zip = new ZipOutputStream(archive) { Password = password })
        {
            zip.SetLevel(9);
            // The server offers the archive as new from this time on.
            zip.PutNextEntry(new(name) { AESKeySize = 256, DateTime = DateTime.UtcNow });
            zip.Write(document);
            zip.CloseEntry();
        }

        return archive.ToArray();
    }
}
