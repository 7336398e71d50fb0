/*
 * These tests call the settings accessor directly instead of sending commands, covering random
 * draws, version numbers, pending builds and price ladders. Code that writes state goes through
 * Run, which returns the resulting changes. The random seed is part of that state, so draws depend
 * on the seed left by earlier ones.
 */
namespace Logic.Tests.Meta;

public class SettingsTests
{
    /// <summary>
    /// The builds are listed from newest to oldest on purpose: the order of the results must not
    /// come from the order of the content.
    /// </summary>
    private readonly GameHost _host = new("""
        {
          "settings": {"android_client_version_current": "1.2.0"},
          "builds": {"4": {"version": "1.3.0"}, "3": {"version": "1.2.0"}, "2": {"version": "1.1.0"}, "1": {"version": "1.0.0"}},
          "player_settings": {
            "stage_refresh_cost": {"0": {"price": {"money_type": 10}}, "1": {"price": {"money_type": 11}}, "2": {"price": {"money_type": 12}}},
            "money_type_segments": {"1": {"icon": 5, "min_value": 0}, "2": {"icon": 6, "min_value": 100}}
          }
        }
        """);

    /// <summary>A server draws the same numbers.</summary>
    [Fact]
    public void RandomNumbersFollowTheSeedInTheState()
    {
        var settings = _host.Rules.SettingsAccessor;
        var draws = new List<int>();
        var seeds = new List<int>();

        _host.Run(() =>
        {
            // The stored seed is recorded after each draw because the next draw starts from it;
            // equal numbers with a different seed would drift apart later.
            for (var count = 0; count < 5; count++)
            {
                draws.Add(settings.GetNext(100));
                seeds.Add(settings.State.RandomState);
            }
        });

        Assert.Equal([72, 71, 11, 6, 52], draws);
        Assert.Equal([1755192844, 1519926370, 303660889, 180117958, 122041097], seeds);
    }

    /// <summary>
    /// Tuples are weight first, then item. Item 0 has weight 3 of a total of 4 and item 1 has the
    /// rest, and the two seeds land on one item each. A draw changes nothing but the seed.
    /// </summary>
    [Theory]
    [InlineData(42, 302596119, 0)]
    [InlineData(2, 867932563, 1)]
    public void HeavierEntriesAreDrawnMoreOften(int seed, int nextSeed, int expected)
    {
        var settings = _host.Rules.SettingsAccessor;
        _host.Run(() => settings.State.RandomState = seed);

        var drawn = -1;
        var changes = _host.Run(() => drawn = settings.GetWeightRandom([(3, 0), (1, 1)]).Item);

        Assert.Equal(expected, drawn);
        Assert.Equal([$"root.random_state.{nextSeed}"], changes);
    }

    [Fact]
    public void EntriesWithoutWeightAreNeverDrawnUnlessNothingElseIsLeft()
    {
        var settings = _host.Rules.SettingsAccessor;
        _host.Run(() =>
        {
            for (var count = 0; count < 100; count++)
            {
                // Weights of zero are passed over while any positive weight exists. If all are
                // zero, the last entry is returned, here item 2.
                Assert.Equal(3, settings.GetWeightRandom([(0, 1), (0, 2), (5, 3)]).Item);
                Assert.Equal(2, settings.GetWeightRandom([(0, 1), (0, 2)]).Item);
            }
        });

        // The seed is read before the failing call to show that a negative weight throws without
        // advancing the sequence.
        var seed = settings.State.RandomState;
        Assert.Throws<InvalidOperationException>(() => _host.Run(() => settings.GetWeightRandom([(-1, 1)])));
        Assert.Equal(seed, settings.State.RandomState);
    }

    /// <summary>
    /// Parts are combined in base 100: 2.10.5 gives 2 * 10000 + 10 * 100 + 5 = 21005. A part of 100
    /// carries over, so 1.100.0 equals 2.0.0. The last case would be 17000001, but above 16777216
    /// single precision cannot hold odd integers, and it rounds to 17000000. Null gives 0.
    /// </summary>
    [Theory]
    [InlineData(null, 0)]
    [InlineData("7", 7)]
    [InlineData("2.10.5", 21005)]
    [InlineData("1.100.0", 20000)]
    [InlineData("17.0.0.1", 17000000)] // single precision
    public void VersionsConvertToNumbers(string? version, int number) => Assert.Equal(number, _host.Rules.SettingsAccessor.GetIntVersion(version));

    [Fact]
    public void BuildsSinceTheLastVersionAreReturnedInOrder()
    {
        var settings = _host.Rules.SettingsAccessor;
        _host.Run(() => settings.State.CurrentVersion = "1.0.0");

        // The stored version 1.0.0 is excluded and the configured 1.2.0 is included, so builds 2
        // and 3 are returned and 1.3.0 is held back. Once the version is stored, a further call
        // returns false with an empty list, not null.
        var changes = _host.Run(() =>
        {
            Assert.True(settings.UpdateBuilds(out var builds));
            Assert.Equal(["1.1.0", "1.2.0"], builds.Select(build => build.Version));
        });

        Assert.Equal(["root.build_id.2", "root.build_id.3", "root.current_version.1.2.0"], changes);
        Assert.False(settings.UpdateBuilds(out var none));
        Assert.Empty(none);
    }

    [Fact]
    public void LastLadderPriceAppliesToAllLaterSteps()
    {
        var settings = _host.Rules.SettingsAccessor;

        // The ladder ends at key 2, so number 5 uses that step too.
        Assert.Equal([11, 12, 12], new[] { 1, 2, 5 }.Select(number => settings.GetPriceRefresh(number)!.MoneyType));
        // An amount of 0 gets no icon although the first segment starts at 0; 50 falls in the
        // first segment and 150 in the second.
        Assert.Equal([0, 5, 6], new[] { 0, 50, 150 }.Select(settings.GetSettingsMoneyIcon));
    }
}
