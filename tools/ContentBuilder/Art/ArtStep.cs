namespace ContentBuilder.Art;

/// <summary>Renders files and reports their faults to the build.</summary>
internal static class ArtStep
{
    /// <param name="sources">The files that the output is made of.</param>
    /// <param name="target">Path in the built content.</param>
    /// <param name="make">Writes the output.</param>
    public static void Make(ContentContext context, IReadOnlyList<ContentFile> sources, string target, Action<BinaryWriter> make) =>
        Try(context, () => context.Make(target, sources.Select(file => File.ReadAllBytes(file.Path)), make));

    public static void Try(ContentContext context, Action work)
    {
        try
        {
            work();
        }
        catch (DrawingFault fault)
        {
            Report(fault);
        }
        catch (AggregateException faults) when (faults.InnerExceptions.All(fault => fault is DrawingFault))
        {
            faults.InnerExceptions.Cast<DrawingFault>().ToList().ForEach(Report);
        }

        void Report(DrawingFault fault) => context.Fault(fault.Path, fault.Line, fault.Message);
    }
}
