namespace ContentBuilder;

/// <summary>
/// Builds one kind of content. Implementations in <c>Steps/</c> are discovered automatically and run only when their inputs have
/// changed.
/// </summary>
public interface IContentStep
{
    /// <summary>Unique; other steps and the build's output name the step by it.</summary>
    string Name { get; }

    /// <summary>File patterns under <c>content/</c>, such as <c>art/ui/**/*.svg</c>.</summary>
    IReadOnlyList<string> Inputs { get; }

    /// <summary>
    /// File patterns, from the top folder of the project, of the code outside the step's own file that affects its output.
    /// </summary>
    IReadOnlyList<string> Code => [];

    /// <summary>Names of the steps whose files this one reads.</summary>
    IReadOnlyList<string> After => [];

    void Run(ContentContext context);
}
