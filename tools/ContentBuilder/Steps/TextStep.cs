/*
 * Copies each text file unchanged once it has parsed as JSON; a malformed one is reported and not
 * written.
 */
using System.Text.Json;

namespace ContentBuilder.Steps;

internal sealed class TextStep : IContentStep
{
    public string Name => "texts";

    public IReadOnlyList<string> Inputs => ["texts/*.json"];

    public void Run(ContentContext context)
    {
        foreach (var file in context.Files)
        {
            try
            {
                var text = File.ReadAllBytes(file.Path);
                using var _ = JsonDocument.Parse(text);
                context.Write(file.Name, text);
            }
            catch (JsonException fault)
            {
                context.Fault(file.Path, (fault.LineNumber ?? 0) + 1, fault.Message);
            }
        }
    }
}
