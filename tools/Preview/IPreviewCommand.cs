namespace Preview;

/// <summary>A subcommand of the preview. Implementations are found by reflection.</summary>
internal interface IPreviewCommand
{
    string Name { get; }

    /// <summary>The arguments that follow the name.</summary>
    string Usage { get; }

    /// <summary>Whether the command checks the log itself, because it provokes errors on purpose.</summary>
    bool ChecksLog => false;

    /// <summary>Returns 0 on success.</summary>
    int Run(PreviewArguments arguments);
}
