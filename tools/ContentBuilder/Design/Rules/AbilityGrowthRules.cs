/*
 * Builds a client game from the compiled design document and an empty player state, then plays out
 * the purchase of ability levels in it. For each visible, non-passive ability of a unit, Check
 * compares the rounded rows of the ability window at the old and the new level, and reports the
 * levels where they are equal as one fault. ShownValues prepares the unit before it calculates,
 * and NewPlayer feeds the game its data and discards what it saves.
 */
using Base;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace ContentBuilder.Design.Rules;

/// <summary>Checks that each level of an active ability changes a displayed number. It runs the game's logic, so the data must be sound otherwise.</summary>
internal static class AbilityGrowthRules
{
    public static void Check(DesignRules rules, byte[] document)
    {
        var game = (InternalContext)ClientLogicCreator.Create(LogicInitData.Builder.CreateClient(new NewPlayer(document)).Build());
        var units = game.Accessors.UnitsAccessor;
        foreach (var (id, ability) in game.Static.UnitsStatic.Abilities)
        {
            if (ability is not { IsHidden: false, Params: { UnitId: > 0, Mode: not AbilityType.Passive } owner })
            {
                continue;
            }

            // Abilities of one unit share its entry in the game state, so the shard is added just
            // for the first; ShownValues relies on the unit being there.
            if (units.FindUnit(owner.UnitId) == null)
            {
                units.AddUnitShard(owner.UnitId, 1);
            }

            var unchanged = new List<string>();
            // With 5 ability levels this gives 2, 3, 4 and 5, since level 1 has no level below it
            // to compare with.
            foreach (var level in Enumerable.Range(2, units.Static.AbilityLevels.Count - 1))
            {
                var before = ShownValues(game, ability, level, level - 1);
                // An ability without rows gives two empty arrays, which count as equal, so each of
                // its levels is reported.
                if (before.SequenceEqual(ShownValues(game, ability, level, level)))
                {
                    unchanged.Add($"{level} ({string.Join(", ", before)})");
                }
            }

            var levels = string.Join(", ", unchanged);
            rules.Of("abilities", id).Must(
                unchanged.Count == 0, "action_info", $"shows the same rounded numbers before and after buying level {levels}: it needs a larger amount");
        }
    }

    // For the weakest unit that may buy the level, truncated as the ability window does.
    private static int[] ShownValues(InternalContext game, IAbility ability, int unitLevel, int abilityLevel)
    {
        var unit = game.Accessors.UnitsAccessor.FindUnit(ability.Params!.UnitId)!;
        // Changes the unit that other calls share, so whatever the formulas depend on here must be
        // set again before calculating.
        unit.Level = unitLevel;
        unit.Stars = 1;
        unit.EquipmentStars = 1;
        unit.Abilities[ability.Params.Mode] = abilityLevel;
        // The cast drops the fraction: 12.1 and 12.9 both show as 12 and count as unchanged. The
        // array is filled at once, before the next call changes the unit.
        return [.. ability.Actions.Values.Select(row => (int)game.Logic.Calculate(row.Block?.Value, unit.Id))];
    }

    /// <summary>Provides the design data and an empty state, and stores nothing.</summary>
    private sealed class NewPlayer(byte[] document) : ICommandStorage, ILogicStorage
    {
        public ILogicStorage Storage => this;

        public long Now => 0;

        public T GetStatic<T>() => Json.Read<T>(document)!;

        public T GetState<T>() => Json.Read<T>("{}")!;

        public T? GetServerState<T>() => default;

        public void SaveState<TState, TServerState>(TState clientState, TServerState? serverState)
        {
        }

        public void SaveCommand(CommandData data, string[]? stateChanges, bool hasStateChanges)
        {
        }

        public void ChangeServerState()
        {
        }

        public void PreCommand()
        {
        }
    }
}
