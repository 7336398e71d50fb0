/*
 * Registers calculators for counters, the locale, perk stars and unit shards, which look up the
 * current state when the controller calls them and ignore the target. A perk or unit that is not
 * found counts as 0.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;

namespace RiziVuder.Logic.Formula;

/// <summary>Formulas that read the player's possessions, independent of the target.</summary>
internal sealed class StateFormulas(FormulaController formulas, ScorersLogic scorers, SettingsAccessor settings, UnitsAccessor units)
{
    public void Register()
    {
        formulas.RegisterCalculator<IFormulaScorer>(FormulaType.FormulaScorer, (formula, _) => scorers.GetScorer(formula.Scorer, formula.StageId));
        // Gives the key of the settings entry whose locale equals the player's. Without a match,
        // the default pair makes the result 0.
        formulas.RegisterCalculator<IFormulaLocale>(FormulaType.FormulaLocale, (_, _) =>
            settings.Settings.Locales.FirstOrDefault(locale => locale.Value.Locale == settings.State.Locale).Key);
        formulas.RegisterCalculator<IFormulaPerkRarity>(FormulaType.FormulaPerkRarity, (formula, _) => FindBestPerk(formula.PerkId));
        formulas.RegisterCalculator<IFormulaShards>(FormulaType.FormulaShards, (formula, _) => CountShards(formula.UnitId, formula.Full));
    }

    private int FindBestPerk(int perkId)
    {
        var best = 0;
        // Only the explorer's units compete, and the highest star count wins, so stars of 2 and 4
        // give 4.
        foreach (var id in units.ExplorerUnits)
        {
            best = Math.Max(best, units.GetUnit(id).Data.PerkStars.TryGetValue(perkId, out var stars) ? stars : 0);
        }

        return best;
    }

    /// <summary>With <paramref name="full"/>, includes the shards spent on the unit's stars.</summary>
    private int CountShards(int unitId, bool full)
    {
        var unit = units.FindUnit(unitId);
        if (unit == null)
        {
            return 0;
        }

        var shards = unit.Shards;
        // With 5 shards in hand, 2 stars and steps of 10 and 20 shards, the full count is 5 + 10 +
        // 20 = 35. A star without step data adds nothing.
        for (var stars = 1; full && stars <= unit.Stars; stars++)
        {
            shards += units.GetNextRarity(unitId, stars)?.Shards ?? 0;
        }

        return shards;
    }
}
