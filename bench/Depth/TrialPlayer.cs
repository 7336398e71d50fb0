using RiziVuder.Logic.Static;
using Simulation;
using Simulation.Fighters;

namespace Bench.Depth;

/// <summary>
/// Lets a player grow until every stage has been reached, then plays each stage with what the player had before the first try there.
/// </summary>
internal sealed class TrialPlayer(int seed)
{
    public const double MinutesPerDay = 30;

    private const int MaxDays = 40;

    public static readonly IReadOnlyDictionary<string, Func<int, IFighter>> Fighters = new Dictionary<string, Func<int, IFighter>>
    {
        ["random"] = seed => new RandomFighter(new Random(seed)),
        ["base"] = _ => new BaseFighter(),
        ["preview"] = _ => new PreviewFighter(),
        ["thinks"] = seed => new ThinkingFighter(new Random(seed)),
    };

    private readonly byte[] _design = DesignArchive.Read("en");

    public List<Trial> Play(int runs, string? onlyStage)
    {
        var arrivals = Grow().Where(arrival => onlyStage == null || arrival.Stage.OrvanId == onlyStage).ToList();
        return
        [
            .. from arrival in arrivals
               from fighter in Fighters
               from run in Enumerable.Range(0, runs)
               select Play(arrival.Stage, arrival.State, fighter.Key, (seed * 1000) + run),
        ];
    }

    /// <summary>Returns the state in which the player first sets out to each stage.</summary>
    private List<(IStage Stage, string State)> Grow()
    {
        var player = new Player(_design, seed, new PreviewFighter(), MinutesPerDay);
        var stages = player.Game.Rules.ExplorerAccessor.Stages;
        var arrivals = new Dictionary<int, string>();
        player.SettingOut += stage =>
        {
            if (!arrivals.ContainsKey(stage))
            {
                arrivals[stage] = player.Game.Save();
            }
        };
        for (var day = 0; day < MaxDays && arrivals.Count < stages.Values.Count(stage => !stage.ComingSoon); day++)
        {
            player.PlayDay();
        }

        return [.. arrivals.Select(arrival => (stages[arrival.Key], arrival.Value)).OrderBy(arrival => arrival.Item1.PlotChapter)];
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
