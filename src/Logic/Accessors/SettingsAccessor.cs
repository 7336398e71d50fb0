using System.Globalization;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the settings: versions, the ladders of prices and the one source of chance.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class SettingsAccessor
{
    public ISettingsState State { get; set; } = null!;

    [Query]
    public ISettingsStatic Settings { get; set; } = null!;

    /// <summary>Draws one of the entries, each as likely as its weight is heavy.</summary>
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
    /// Draws a number below <paramref name="count"/>. The seed lies in the player's state, so client and server draw the same;
    /// the second number is the next seed.
    /// </summary>
    public int GetNext(int count)
    {
        var random = new SubtractiveRandom(State.RandomState);
        var draw = random.Next(count);
        State.RandomState = random.Next(100000);
        return draw;
    }

    /// <summary>
    /// Moves the state to the newest version that the design data knows, and tells whether that is another one. The builds in
    /// between, from the oldest on, still have to be applied.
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

        // The versions are read before the first write: a wrong one must leave the state alone.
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

    /// <summary>What the next refresh costs after that many.</summary>
    [Query]
    public IPrice? GetPriceRefresh(int number) => GetStep(Settings.PlayerSettings!.StageRefreshCost, number).Price;

    /// <inheritdoc cref="GetPriceRefresh"/>
    [Query]
    public IPrice? GetPriceStamina(int number) => GetStep(Settings.PlayerSettings!.ExploreRefreshCost, number).Price;

    /// <summary>A version as a number that grows with it: 1.2.3 is 10203.</summary>
    [Query]
    public int GetIntVersion(string? version)
    {
        if (version == null)
        {
            return 0;
        }

        var parts = Array.ConvertAll(version.Split('.'), part => int.Parse(part, CultureInfo.InvariantCulture));
        var sum = 0f;
        var weight = 1f;
        for (var index = parts.Length - 1; index >= 0; index--)
        {
            sum += parts[index] * weight;
            weight *= 100;
        }

        return (int)sum;
    }

    // The last step is the price of all that follow.
    private static IChangePrice GetStep(IReadOnlyDictionary<int, IChangePrice> ladder, int number) =>
        ladder.TryGetValue(number, out var step) ? step : ladder[ladder.Keys.Max()];
}
