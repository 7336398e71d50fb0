namespace Bench;

/// <summary>A group of related figures. Implementations in <c>Groups/</c> are discovered automatically.</summary>
internal interface IGroup
{
    string Name { get; }

    /// <summary>What it measures, for the list of groups.</summary>
    string Measures { get; }

    void Run(Figures figures);
}
