using ContentBuilder.Art;

namespace ContentBuilder.Steps;

/// <summary>Checks that no two pictures share a name, wherever they are drawn: the game identifies them by name only.</summary>
internal sealed class PictureNameStep : IContentStep
{
    public string Name => "picture names";

    public IReadOnlyList<string> Inputs => ["art/**/*.svg"];

    public IReadOnlyList<string> Code => ["tools/ContentBuilder/Art/DrawnNames.cs"];

    public IReadOnlyList<string> After => DrawnNames.Steps;

    public void Run(ContentContext context)
    {
        var known = new Dictionary<string, ContentFile>();
        foreach (var (name, source) in DrawnNames.FindPictures(context))
        {
            if (!known.TryAdd(name, source))
            {
                context.Fault(source.Path, 1, $"the picture '{name}' is also defined in content/{known[name].Name}");
            }
        }
    }
}
