namespace ContentBuilder;

/// <summary>
/// Builds one kind of content. A class of this kind in <c>Steps/</c> is found by itself, and runs only when something it is built from has changed.
/// </summary>
public interface IContentStep
{
    /// <summary>Unique; other steps and the build's output name the step by it.</summary>
    string Name { get; }

    /// <summary>File patterns under <c>content/</c>, such as <c>art/ui/**/*.svg</c>.</summary>
    IReadOnlyList<string> Inputs { get; }

    /// <summary>
    /// File patterns, from the top folder of the project, of the code outside the step's own file that shapes its output.
    /// </summary>
    IReadOnlyList<string> Code => [];

    /// <summary>Names of the steps whose files this one reads.</summary>
    IReadOnlyList<string> After => [];

    void Run(ContentContext context);
}
