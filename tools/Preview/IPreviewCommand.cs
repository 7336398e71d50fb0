namespace Preview;

/// <summary>Draws one kind of thing. A class of this kind is found by itself.</summary>
internal interface IPreviewCommand
{
    string Name { get; }

    /// <summary>What follows the name.</summary>
    string Usage { get; }

    /// <summary>Answers 0 when all went well.</summary>
    int Run(PreviewArguments arguments);
}
