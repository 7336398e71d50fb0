using System.Globalization;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to the settings: versions, price ladders and the seeded random generator.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class SettingsAccessor
{
    public ISettingsState State { get; set; } = null!;

    [Query]
    public ISettingsStatic Settings { get; set; } = null!;

    /// <summary>Picks a random entry with probability proportional to its weight.</summary>
    public (int Weight, T Item) GetWeightRandom<T>(IReadOnlyList<(int Weight, T Item)> list)
    {
        var draw = GetNext(list.Sum(entry => entry.Weight));
        var index = 0;
        while (index < list.Count - 1 && draw >= list[index].Weight)
        {
            draw -= list[index].Weight;
            index++;
        }

        return list[index];
    }

    /// <summary>
    /// Returns a random number below <paramref name="count"/>. The seed is stored in the player's state, so client and server get the
    /// same result; the generator's second number becomes the next seed.
    /// </summary>
    public int GetNext(int count)
    {
        var random = new SubtractiveRandom(State.RandomState);
        var draw = random.Next(count);
        State.RandomState = random.Next(int.MaxValue);
        return draw;
    }

    /// <summary>
    /// Updates the state to the newest version in the design data and returns whether the version changed. The caller must still apply
    /// the builds in between, oldest first.
    /// </summary>
    public bool UpdateBuilds(out List<IBuild> result)
    {
        result = [];
        var version = Settings.GameSettings!.AndroidClientVersionCurrent;
        var (stored, current) = (GetIntVersion(State.CurrentVersion), GetIntVersion(version));
        if (stored == current)
        {
            return false;
        }

        // Parse the versions before the first write, so that an invalid one leaves the state unchanged.
        var builds = Settings.Builds.Select(build => (build.Key, Build: build.Value, Version: GetIntVersion(build.Value.Version)))
            .Where(build => stored < build.Version && build.Version <= current)
            .OrderBy(build => build.Version)
            .ToList();
        foreach (var (id, build, _) in builds)
        {
            result.Add(build);
            State.Build = id;
        }

        State.CurrentVersion = version;
        return true;
    }

    /// <summary>Does nothing: <see cref="UpdateBuilds"/> stores the version.</summary>
    public void SetVersion()
    {
    }

    /// <summary>The icon for a change of an amount, or 0.</summary>
    [Query]
    public int GetSettingsMoneyIcon(int delta) =>
        Settings.PlayerSettings!.MoneySegments
            .OrderByDescending(segment => segment.Key)
            .FirstOrDefault(segment => segment.Value.MinValue < delta).Value?.Icon ?? 0;

    /// <summary>Returns the price of the next refresh after <paramref name="number"/> refreshes.</summary>
    [Query]
    public IPrice? GetPriceRefresh(int number) => GetStep(Settings.PlayerSettings!.StageRefreshCost, number).Price;

    /// <inheritdoc cref="GetPriceRefresh"/>
    [Query]
    public IPrice? GetPriceStamina(int number) => GetStep(Settings.PlayerSettings!.ExploreRefreshCost, number).Price;

    /// <summary>Converts a version to a comparable number: 1.2.3 is 10203. Without a readable version it is 0.</summary>
    [Query]
    public int GetIntVersion(string? version)
    {
        var parts = Array.ConvertAll((version ?? "").Split('.'), part => int.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0);
        var sum = 0f;
        var weight = 1f;
        for (var index = parts.Length - 1; index >= 0; index--)
        {
            sum += parts[index] * weight;
            weight *= 100;
        }

        return (int)sum;
    }

    // The last step's price applies to all later steps.
    private static IChangePrice GetStep(IReadOnlyDictionary<int, IChangePrice> ladder, int number) =>
        ladder.TryGetValue(number, out var step) ? step : ladder[ladder.Keys.Max()];
}
