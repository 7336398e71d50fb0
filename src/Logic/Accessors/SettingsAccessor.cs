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
