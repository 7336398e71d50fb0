/*
 * Runs each clip file through the engine's own reader just to report its faults with their lines,
 * then writes the text on under the same name.
 */
using System.Text;
using Engine.Animation;

namespace ContentBuilder.Steps;

/// <summary>Checks the clips that move objects of templates.</summary>
internal sealed class ClipStep : IContentStep
{
    public string Name => "clips";

    public IReadOnlyList<string> Inputs => ["clips/*.clips"];

    public IReadOnlyList<string> Code => ["src/Engine/Animation/Clip.cs", "src/Engine/Animation/ClipReader.cs"];

    public void Run(ContentContext context)
    {
        foreach (var file in context.Files)
        {
            var text = File.ReadAllText(file.Path);
            new ClipReader((line, fault) => context.Fault(file.Path, line, fault)).Read(text);
            // ReadAllText drops a byte order mark and GetBytes adds none, so the output starts
            // with the text itself.
            context.Write(file.Name, Encoding.UTF8.GetBytes(text));
        }
    }
}
