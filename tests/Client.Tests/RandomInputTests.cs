using Client.Tests.Screens.Meta;
using Harness;
using RiziVuder.Logic;

namespace Client.Tests;

public class RandomInputTests(ITestOutputHelper output)
{
    private const int GesturesPerRound = 300;
    private const int FirstTraveller = 1901;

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
        var isRich = start != NamedPlayer.New && seed / 4 % 2 == 1;
        var entersStages = start >= NamedPlayer.Midgame && seed / 8 % 2 == 1;
        var options = isRich ? Shopper.Rich(start, GiveUpgradeMaterials) : new(start);
        options = options with { Language = seed % 3 == 0 ? "ru" : "en", Seed = seed, DownloadsBundles = options.DownloadsBundles || entersStages };
        using var player = TestPlayer.Start(options);
        var random = new RandomPlayer(player, seed);
        var places = new Random(seed);

        for (var round = 0; round < Rounds; round++)
        {
            if (entersStages)
            {
                EnterAnyRoom(player.Game, places);
            }

            random.Play(GesturesPerRound);
            random.ReturnToHall();
        }

        output.WriteLine($"Seed {seed} ({start}): {random.Events} events\n{random.Tally}");
    }

    private static void GiveUpgradeMaterials(ICommands commands)
    {
        commands.AddAllEquipments();
        commands.AddUnitShards(FirstTraveller, 500);
    }

    // By itself, chance seldom gets as far as the later stages and their last rooms.
    private static void EnterAnyRoom(OffscreenGame game, Random random)
    {
        var world = game.Logic.Static.ExplorerStatic;
        var rooms = world.Rooms.Values.Where(room => !world.Stages[room.StageId].ComingSoon).OrderBy(room => room.Id).ToList();
        var chosen = rooms[random.Next(rooms.Count)];
        game.EnterStage(chosen.StageId);
        game.EnterRoom(chosen.Id);
    }
}
