/*
 * Each film template is loaded into a Studio, which collects faults and the sources that the film
 * uses. Faults are passed on with their places, and a film with any is not rendered. Otherwise
 * Make receives the template and those sources along with the callback that plays the film into
 * the output.
 */
using ContentBuilder.Film;

namespace ContentBuilder.Steps;

/// <summary>Renders the scenes in <c>templates/films/</c> into films.</summary>
internal sealed class FilmStep : IContentStep
{
    public string Name => "films";

    public IReadOnlyList<string> Inputs => ["templates/films/*.xml"];

    // A film is a recording of the running engine.
    public IReadOnlyList<string> Code =>
    [
        "tools/ContentBuilder/Film/*.cs", "tools/ContentBuilder/Sound/*.cs",
        "src/Engine/Animation/*.cs", "src/Engine/Assets/*.cs", "src/Engine/Canvas/**/*.cs", "src/Engine/Graphics/**/*.cs", "src/Engine/Loop/*.cs",
        "src/Engine/Objects/*.cs", "src/Engine/Sound/*.cs", "src/Engine/Templates/**/*.cs", "src/Engine/Text/*.cs",
    ];

    public IReadOnlyList<string> After => ["templates", "clips", "sounds", "puppets", "scenery", "interface pictures", "icons"];

    public void Run(ContentContext context)
    {
        foreach (var file in context.Files)
        {
            var name = Path.GetFileNameWithoutExtension(file.Name);
            // The second argument is the folder above the film's own, so the scene is named from
            // there, as films/ and its file name.
            using var studio = new Studio(context.BuiltFolder, Path.GetFullPath("..", Path.GetDirectoryName(file.Path)!), $"films/{name}");
            foreach (var fault in studio.Faults)
            {
                context.Fault(fault.Place.File, fault.Place.Line, fault.Text);
            }

            if (studio.Faults.Count == 0)
            {
                context.Make($"Video/{name}.mp4", studio.Sources.Prepend(File.ReadAllBytes(file.Path)), output =>
                {
                    // The film comes first, then the start of a box that gives its own length as
                    // 40 bytes: 8 for length and name, 32 for the hash.
                    output.Write(studio.Play());
                    // Video players skip a box of this name; the hash of the sources follows it.
                    output.Write([0, 0, 0, 40, .. "free"u8]);
                });
            }
        }
    }
}
