namespace Bench.Depth;

/// <summary>How one run through a stage went.</summary>
/// <param name="Stage">Its art id, like all names here.</param>
/// <param name="LostIn">The room of the fight that ended the run; null if it was won.</param>
/// <param name="Foes">The turns that each foe got in the fights that were won.</param>
internal sealed record Trial(string Stage, string Fighter, string? LostIn, List<FoeTurns> Foes);

internal sealed record FoeTurns(string Foe, int Turns);
