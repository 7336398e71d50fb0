using RiziVuder.Logic.Static;
using Simulation;
using Simulation.Fighters;

namespace Bench.Depth;

/// <summary>
/// Lets a player grow until every stage has been reached, then plays each stage with what the player had before the first try there.
/// </summary>
internal sealed class TrialPlayer(int seed)
{
    public static readonly IReadOnlyDictionary<string, Func<int, IFighter>> Fighters = new Dictionary<string, Func<int, IFighter>>
    {
        ["random"] = seed => new RandomFighter(new Random(seed)),
        ["base"] = _ => new BaseFighter(),
        ["preview"] = seed => new PreviewFighter(new Random(seed)),
        ["thinks"] = seed => new ThinkingFighter(new Random(seed)),
    };

    private readonly byte[] _design = DesignArchive.Read("en");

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

    private Trial Play(IStage stage, string state, string fighter, int trialSeed)
    {
        var game = new ContentGame(_design, trialSeed, state);
        var explorer = game.Rules.ExplorerAccessor;
        var walk = new Walk(game, stage.Id, isCurious: false, Fighters[fighter](trialSeed));
        var isWon = walk.Play();
        var wonFights = isWon ? walk.Fights : walk.Fights.SkipLast(1);
        return new(
            stage.OrvanId!,
            fighter,
            isWon ? null : explorer.Rooms[explorer.State.RoomId].OrvanId,
            [.. wonFights.SelectMany(fight => fight.Foes).Select(foe => new FoeTurns(explorer.GetMob(foe.Kind).OrvanId!, foe.Turns))]);
    }
}
