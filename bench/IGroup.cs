namespace Bench;

/// <summary>Figures that belong together. A class of this kind in <c>Groups/</c> is found by itself.</summary>
internal interface IGroup
{
    string Name { get; }

    /// <summary>What it measures, for the list of groups.</summary>
    string Measures { get; }

    void Run(Figures figures);
}
