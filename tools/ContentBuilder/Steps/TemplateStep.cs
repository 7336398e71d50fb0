/*
 * Copies every template file byte for byte under its own name, after checking that the XML ones
 * are well-formed. A file that fails is reported and not written, and the loop goes on with the
 * next.
 */
using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder.Steps;

/// <summary>Copies the templates unchanged. Their references are checked by the tests, which know the game's components.</summary>
internal sealed class TemplateStep : IContentStep
{
    public string Name => "templates";

    public IReadOnlyList<string> Inputs => ["templates/**/*.xml", "templates/colours.json", "templates/preview/*.json"];

    public void Run(ContentContext context)
    {
        foreach (var file in context.Files)
        {
            try
            {
                if (file.Name.EndsWith(".xml"))
                {
                    // Loaded only to make malformed XML throw before the write; the document is
                    // dropped.
                    XDocument.Load(file.Path);
                }

                context.Write(file.Name, File.ReadAllBytes(file.Path));
            }
            catch (XmlException fault)
            {
                context.Fault(file.Path, fault.LineNumber, fault.Message);
            }
        }
    }
}
