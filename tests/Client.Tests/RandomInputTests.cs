/*
 * Plays random gestures against a running client and fails when a step throws, since nothing here
 * asserts. The seed decides the saved player, wealth, language, whether stages are entered, how
 * gestures linger and which rooms are picked, so a failing seed can be run again by itself. Each
 * round may first move the player into a room or to the travellers' windows, then plays a fixed
 * number of gestures and has to find the way back to the hall.
 */
using Client.Framework.Widgets;
using Client.Tests.Screens.Meta;
using Harness;
using RiziVuder.Logic;

namespace Client.Tests;

public class RandomInputTests(ITestOutputHelper output)
{
    private const int GesturesPerRound = 300;

    private static readonly int[] FirstTravellers = [1901, 1902, 1903];
    private static readonly int[] TeamAndReserveSlots = [1, 2, 3, -1, -2, -3];

    /// <summary>The scorers that keep the rating dialog and the first offers from coming again.</summary>
    private static readonly int[] HallNewsMarks = [5071, 5072, 5073];

    /// <summary>A few fixed seeds, or the range that <c>RANDOM_SEEDS=100-199</c> asks for.</summary>
    public static TheoryData<int> Seeds => Environment.GetEnvironmentVariable("RANDOM_SEEDS")?.Split('-').Select(int.Parse).ToArray() is { } range
        ? [.. Enumerable.Range(range[0], range[^1] - range[0] + 1)]
        : [4800, 1, 22, 6815];

    private static int Rounds => int.Parse(Environment.GetEnvironmentVariable("RANDOM_ROUNDS") ?? "1");

    [Theory]
    [MemberData(nameof(Seeds))]
    public void RandomInputCausesNoErrorAndTheHallStaysReachable(int seed)
    {
        // Each choice reads another part of the seed, so neighbouring seeds cover different
        // combinations. Seed 6815 gives start 3 (6815 % 4), a rich player because 6815 / 4 = 1703
        // is odd, stages if that start is Midgame or later because 6815 / 8 = 851 is odd, and
        // English because 6815 % 3 is 2.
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
                random.ReturnToHall();
                EnterAnyRoom(player, places, withAnyTeam: isRich && start == NamedPlayer.Late);
            }
            else if (start >= NamedPlayer.Midgame && round % 2 == 1)
            {
                // The travellers' windows are the deepest, and chance finds them least often.
                player.Navigate(widgets => widgets.GoTo(WindowElement.Unit));
            }

            random.Play(GesturesPerRound, lingers: (seed / 16 + round) % 3 > 0);
            random.ReturnToHall();
        }

        output.WriteLine($"Seed {seed} ({start}): {random.Events} events\n{random.Tally}");
    }

    private static void GiveUpgradeMaterials(ICommands commands)
    {
        commands.AddAllEquipments();
        Array.ForEach(FirstTravellers, unit => commands.AddUnitShards(unit, 500));
        // Zero takes the marks back, so the rating dialog and the first offers can turn up among
        // the random gestures.
        Array.ForEach(HallNewsMarks, mark => commands.SetScorerValue(mark, 0));
    }

    // By itself, chance seldom gets as far as the later stages and their last rooms.
    private static void EnterAnyRoom(TestPlayer player, Random random, bool withAnyTeam)
    {
        var logic = player.Game.Logic;
        var world = logic.Static.ExplorerStatic;
        // Ordered by id, so that the same random index means the same room whenever a seed is
        // repeated.
        var rooms = world.Rooms.Values.Where(room => !world.Stages[room.StageId].ComingSoon).OrderBy(room => room.Id).ToList();
        var chosen = rooms[random.Next(rooms.Count)];
        var hasTries = logic.State.ExplorerState.Stages.TryGetValue(chosen.StageId, out var progress) && progress.DailyNumber.Value > 0;
        // A team of one's own needs a repeatable stage with daily tries left. In the other cases
        // the cheat command starts the run.
        if (!withAnyTeam || !hasTries || !world.Stages[chosen.StageId].Repeatable)
        {
            player.Send(commands => commands.CheatStartExplorer(chosen.StageId));
            player.Game.EnterStartedRun(chosen.Id);
            return;
        }

        // Zip stops at the shorter list: four units fill the slots 1, 2, 3 and -1, and a seventh
        // unit stays out.
        int[] units = [.. logic.State.UnitsState.Units.Where(unit => unit.Stars.Value > 0).Select(unit => unit.Id)];
        random.Shuffle(units);
        player.Send(commands =>
        {
            foreach (var (unit, slot) in units.Zip(TeamAndReserveSlots))
            {
                commands.SetUnitExplorer(unit, slot);
            }

            commands.MoveToExplorer(chosen.StageId);
        });
        player.Game.EnterStartedRun(chosen.Id);
    }
}
