using Client.Tests.Screens.Meta;
using Harness;

namespace Client.Tests;

public class RandomInputTests(ITestOutputHelper output)
{
    private const int GesturesPerRound = 300;

    /// <summary>A few fixed seeds, or the range that <c>RANDOM_SEEDS=100-199</c> asks for.</summary>
    public static TheoryData<int> Seeds => Environment.GetEnvironmentVariable("RANDOM_SEEDS")?.Split('-').Select(int.Parse).ToArray() is { } range
        ? [.. Enumerable.Range(range[0], range[^1] - range[0] + 1)]
        : [4800, 1, 22, 6815];

    private static int Rounds => int.Parse(Environment.GetEnvironmentVariable("RANDOM_ROUNDS") ?? "1");

    [Theory]
    [MemberData(nameof(Seeds))]
    public void RandomInputCausesNoErrorAndTheHallStaysReachable(int seed)
    {
        var start = (NamedPlayer)(seed % 4);
        var (isRich, entersStages) = (start != NamedPlayer.New && seed / 4 % 2 == 1, start >= NamedPlayer.Midgame && seed / 8 % 2 == 1);
        var options = isRich ? Shopper.Rich(start) : new(start);
        options = options with { Language = seed % 3 == 0 ? "ru" : "en", Seed = seed, DownloadsBundles = options.DownloadsBundles || entersStages };
        using var player = TestPlayer.Start(options);
        var random = new RandomPlayer(player, seed);

        for (var round = 0; round < Rounds; round++)
        {
            // By itself, chance seldom gets as far as the later stages.
            if (entersStages)
            {
                var stages = player.Game.Logic.Static.ExplorerStatic.Stages.Values.Where(stage => !stage.ComingSoon).Select(stage => stage.Id).Order().ToList();
                player.Game.EnterStage(stages[(seed + round) % stages.Count]);
            }

            random.Play(GesturesPerRound);
            random.ReturnToHall();
        }

        output.WriteLine($"Seed {seed} ({start}): {random.Events} events in {string.Join(' ', random.Windows)}");
    }
}
