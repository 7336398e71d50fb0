/*
 * Reads the saved state from the game's preferences and throws the game's failure at the first
 * balance below zero, doing the work only when the saved text has changed since the previous call.
 */
using System.Text.Json;

namespace Harness;

/// <summary>Fails if the saved state holds a negative amount of a money, an item or a unit's shards.</summary>
public sealed class BalanceCheck(OffscreenGame game)
{
    private string _checkedState = "";

    public void Check()
    {
        var saved = game.Preferences.GetText("stateProd");
        if (saved == _checkedState || saved == "")
        {
            return;
        }

        // Remembered before the balances are read, so the same text is examined only once, even if
        // it fails.
        _checkedState = saved;
        foreach (var (name, count) in ListBalances(JsonElement.Parse(saved)))
        {
            if (count < 0)
            {
                throw game.Fail($"The balance of {name} is {count}");
            }
        }
    }

    /// <summary>
    /// An absent key counts as 0, so a money without a scorer entry passes.
    /// </summary>
    private static long Count(JsonElement owner, string key) => owner.TryGetProperty(key, out var count) ? count.GetInt64() : 0;

    private IEnumerable<(string Name, long Count)> ListBalances(JsonElement state)
    {
        var scorers = state.GetProperty("global_scorers");
        return
        [
            .. game.Logic.Static.ScorerStatic.Moneys.Values.Select(money => ($"money {money.Id}", Count(scorers, $"{money.ScorerId}"))),
            .. state.GetProperty("storage").EnumerateObject().Select(item => ($"item {item.Name}", item.Value.GetInt64())),
            .. state.GetProperty("units").EnumerateArray().Select(unit => ($"the shards of unit {Count(unit, "unit_id")}", Count(unit, "shards"))),
        ];
    }
}
