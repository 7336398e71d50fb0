using RiziVuder.Logic.Static;
using Simulation.Fighters;

namespace Simulation;

/// <summary>The state and the time, in Unix seconds, in which a player first sets out to a stage.</summary>
public sealed record Arrival(IStage Stage, string State, long Time)
{
    public const double MinutesPerDay = 30;

    private const int MaxDays = 40;

    /// <summary>
    /// Lets a player of <see cref="MinutesPerDay"/> grow until every stage has been reached, or the one with the art id <paramref name="last"/>.
    /// </summary>
    public static List<Arrival> Grow(byte[] design, int seed, string? last = null)
    {
        var player = new Player(design, seed, new PreviewFighter(new Random(seed)), MinutesPerDay);
        var stages = player.Game.Rules.ExplorerAccessor.Stages;
        var arrivals = new Dictionary<int, Arrival>();
        player.SettingOut += stage =>
        {
            if (!arrivals.ContainsKey(stage))
            {
                arrivals[stage] = new(stages[stage], player.Game.Save(), player.Game.Clock.Now);
            }
        };
        var sought = stages.Values.Where(stage => !stage.ComingSoon && (last == null || stage.OrvanId == last)).ToList();
        for (var day = 0; day < MaxDays && !sought.TrueForAll(stage => arrivals.ContainsKey(stage.Id)); day++)
        {
            player.PlayDay();
        }

        return [.. arrivals.Values.OrderBy(arrival => arrival.Stage.PlotChapter)];
    }
}
