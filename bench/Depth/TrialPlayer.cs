/*
 * Plays runs of single stages from saved states and records how they went. Arrival.Grow lets one
 * simulated player grow, and both public methods start a new game from an arrival's State for each
 * run, so no run builds on another. One compares the fighters of a table on each stage; the other
 * keeps to one stage and the thinking fighter and varies the team. Each hands its runs to a
 * private Play, which walks the stage and lets CountMoves sum up the fights.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using Simulation;
using Simulation.Fighters;

namespace Bench.Depth;

/// <summary>
/// Lets a player grow until every stage has been reached, then plays each stage with what the player had before the first try there.
/// </summary>
internal sealed class TrialPlayer(int seed)
{
    /// <summary>
    /// Makes a new fighter for each run from the trial's seed, so that random choices can be
    /// repeated.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Func<int, IFighter>> Fighters = new Dictionary<string, Func<int, IFighter>>
    {
        ["random"] = seed => new RandomFighter(new Random(seed)),
        ["base"] = _ => new BaseFighter(),
        ["preview"] = seed => new PreviewFighter(new Random(seed)),
        ["thinks"] = seed => new ThinkingFighter(new Random(seed)),
    };

    private readonly byte[] _design = DesignArchive.Read("en");

    /// <summary>
    /// The seed depends on the player and the run but not on the fighter, so all fighters get the
    /// same seeds on a stage: player 2 has 2000, 2001 and so on. Up to 1000 runs, the seeds of two
    /// players don't overlap.
    /// </summary>
    public List<Trial> Play(int runs, string? onlyStage)
    {
        var arrivals = Arrival.Grow(_design, seed).Where(arrival => onlyStage == null || arrival.Stage.OrvanId == onlyStage).ToList();
        return
        [
            .. from arrival in arrivals
               from fighter in Fighters
               from run in Enumerable.Range(0, runs)
               select Play(arrival.Stage, arrival.State, fighter.Key, (seed * 1000) + run),
        ];
    }

    /// <summary>Plays a stage with random teams, then each familiar move and ultimate's owner without it.</summary>
    public List<TeamTrial> PlayTeams(int runs, string stage)
    {
        var arrival = Arrival.Grow(_design, seed, stage).First(arrival => arrival.Stage.OrvanId == stage);
        var units = new ContentGame(_design, seed, arrival.State).Rules.UnitsAccessor;
        // Shared by all calls of ChooseTeam, so a team depends on how many were drawn before it.
        // Swapping the two queries below would change the teams.
        var random = new Random(seed);
        var owners = units.Units.Keys.ToList();
        var forbidden = units.Static.Abilities.Values
            .Where(ability => owners.Contains(ability.Params!.UnitId) && ability.Params.Mode is AbilityType.UpgradeAttack or AbilityType.Ultimate)
            .ToList();
        return
        [
            .. from run in Enumerable.Range(0, runs) select Play(arrival, ChooseTeam(null), null, run),
            .. from ability in forbidden
               from run in Enumerable.Range(0, runs)
               select Play(arrival, ChooseTeam(ability.Params!.UnitId), ability, run),
        ];

        // Puts the given member first and fills the other slots at random. With null, OfType drops
        // the empty entry and the comparison excludes nobody, so the whole team is random.
        List<int> ChooseTeam(int? member)
        {
            var others = owners.Where(id => id != member).ToArray();
            random.Shuffle(others);
            return [.. Enumerable.Repeat(member, 1).OfType<int>().Concat(others).Take(HardCodeIds.TeamSlots)];
        }
    }

    private Trial Play(IStage stage, string state, string fighter, int trialSeed)
    {
        var game = new ContentGame(_design, trialSeed, state);
        var explorer = game.Rules.ExplorerAccessor;
        var walk = new Walk(game, stage.Id, isCurious: false, Fighters[fighter](trialSeed));
        var isWon = walk.Play();
        // A lost run ends with the lost fight, whose turns don't belong in the result.
        var wonFights = isWon ? walk.Fights : walk.Fights.SkipLast(1);
        return new(
            stage.OrvanId!,
            fighter,
            isWon ? null : explorer.Rooms[explorer.State.RoomId].OrvanId,
            [.. wonFights.SelectMany(fight => fight.Foes).Select(foe => new FoeTurns(explorer.GetMob(foe.Kind).OrvanId!, foe.Turns))],
            CountMoves(game, walk));
    }

    private TeamTrial Play(Arrival arrival, List<int> team, IAbility? forbidden, int run)
    {
        var trialSeed = (seed * 1000) + run;
        var game = new ContentGame(_design, trialSeed, arrival.State);
        game.ReplaceTeam(team);
        IFighter fighter = new ThinkingFighter(new Random(trialSeed));
        var walk = new Walk(game, arrival.Stage.Id, isCurious: false, forbidden == null ? fighter : new ForgetfulFighter(fighter, forbidden.Id));
        var isWon = walk.Play();
        return new([.. team.Select(id => NameUnit(game, id))], forbidden == null ? null : new(NameUnit(game, forbidden.Params!.UnitId), forbidden.Params.Mode), isWon, CountMoves(game, walk));
    }

    /// <summary>
    /// Fights count moves by ability id; Params leads from there to the traveller and the kind of
    /// move, and the counts of all fights are added up.
    /// </summary>
    private static List<Use> CountMoves(ContentGame game, Walk walk) =>
    [
        .. from move in walk.Fights.SelectMany(fight => fight.Moves)
           group move.Value by game.Rules.UnitsAccessor.Static.Abilities[move.Key].Params! into uses
           select new Use(NameUnit(game, uses.Key.UnitId), uses.Key.Mode, uses.Sum()),
    ];

    private static string NameUnit(ContentGame game, int id) => game.Rules.UnitsAccessor.Units[id].OrvanId!;
}
