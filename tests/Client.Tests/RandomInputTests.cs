using Harness;

namespace Client.Tests;

public class RandomInputTests(ITestOutputHelper output)
{
    private const int GesturesPerRound = 300;

    /// <summary>A few fixed seeds, or the range that <c>RANDOM_SEEDS=100-199</c> asks for.</summary>
    public static TheoryData<int> Seeds => Environment.GetEnvironmentVariable("RANDOM_SEEDS")?.Split('-').Select(int.Parse).ToArray() is { } range
        ? [.. Enumerable.Range(range[0], range[^1] - range[0] + 1)]
        : [0, 1, 2, 3];

    private static int Rounds => int.Parse(Environment.GetEnvironmentVariable("RANDOM_ROUNDS") ?? "1");

    [Theory]
    [MemberData(nameof(Seeds))]
    public void RandomInputCausesNoErrorAndTheHallStaysReachable(int seed)
    {
        var starts = Enum.GetValues<NamedPlayer>();
        var start = starts[seed % starts.Length];
        using var player = TestPlayer.Start(new(start, seed % 3 == 0 ? "ru" : "en") { Seed = seed });
        var random = new RandomPlayer(player, seed);

        for (var round = 0; round < Rounds; round++)
        {
            random.Play(GesturesPerRound);
            random.ReturnToHall();
        }

        output.WriteLine($"Seed {seed} ({start}): {random.Events} events in {string.Join(' ', random.Windows)}");
    }
}
