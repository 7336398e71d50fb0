using RiziVuder.Data;

namespace Bench.Depth;

/// <summary>How one run through a stage went.</summary>
/// <param name="Stage">Its art id, like all names here.</param>
/// <param name="LostIn">The room of the fight that ended the run; null if it was won.</param>
/// <param name="Foes">The turns that each foe got in the fights that were won.</param>
internal sealed record Trial(string Stage, string Fighter, string? LostIn, List<FoeTurns> Foes, List<Use> Moves);

internal sealed record FoeTurns(string Foe, int Turns);

/// <summary>How often a traveller used a move in one run.</summary>
internal sealed record Use(string Traveller, AbilityType Move, int Count)
{
    public static readonly IReadOnlyList<(AbilityType Move, string Name)> Moves =
        [(AbilityType.BaseAttack, "base"), (AbilityType.UpgradeAttack, "familiar"), (AbilityType.Ultimate, "ultimate")];

    /// <summary>Returns how often a traveller uses each of the <see cref="Moves"/>, in percent of the traveller's turns.</summary>
    public static IEnumerable<string> ListShares(IEnumerable<Use> uses, string traveller)
    {
        var own = uses.Where(use => use.Traveller == traveller).ToList();
        return Moves.Select(move => $"{100.0 * own.Where(use => use.Move == move.Move).Sum(use => use.Count) / own.Sum(use => use.Count):0}");
    }
}

internal sealed record ForbiddenMove(string Traveller, AbilityType Move);

/// <summary>How a run went with a team in which all are equally grown.</summary>
/// <param name="Forbidden">The ability that the player did without, if any.</param>
internal sealed record TeamTrial(List<string> Team, ForbiddenMove? Forbidden, bool IsWon, List<Use> Moves);

/// <summary>How strong the foes may be for a team with one of the upgrades, as <see cref="Endurance"/> measures it.</summary>
/// <param name="Price">What a step costs on average, by the money's art id.</param>
internal sealed record UpgradeTrial(double Strength, Dictionary<string, double> Price);
