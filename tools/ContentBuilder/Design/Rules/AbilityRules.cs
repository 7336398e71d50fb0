/*
 * Checks the ability records and the table of ability levels, and reports faults through the
 * record checks of DesignRules. Each ability is first judged alone: its owner, trigger, mana,
 * target, and whether the numbers and level parameter in its window match its script. Then the
 * abilities of one unit and mode are compared to find those that can't be shown, and last the
 * level table is compared with the unit levels. The script is read by walking the impacts and
 * formulas that the static data yields for an ability.
 */
using RiziVuder;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static class AbilityRules
{
    public static void Check(DesignRules rules)
    {
        foreach (var (id, ability) in rules.Data.UnitsStatic.Abilities)
        {
            var check = rules.Of("abilities", id);
            check.MustHave(ability.Params, "params");
            check.MustHave(ability.Activation, "activation");
            // The detailed checks read both objects without testing for null, so an ability that
            // lacks one gets just the "is required" fault.
            if (ability.Params != null && ability.Activation != null)
            {
                Check(check, ability, ability.Params, ability.Activation);
            }
        }

        CheckShown(rules);
        CheckLevels(rules);
    }

    /// <summary>Of several abilities of one kind, the windows show the first whose visibility holds.</summary>
    private static void CheckShown(DesignRules rules)
    {
        // The pattern also drops abilities whose Params is null, which is why the grouping below
        // may read them unchecked.
        var ofUnits = rules.Data.UnitsStatic.Abilities.Values.Where(ability => ability is { IsHidden: false, Params.UnitId: > 0 });
        foreach (var kind in ofUnits.GroupBy(ability => (ability.Params!.UnitId, ability.Params.Mode)))
        {
            var always = kind.FirstOrDefault(ability => ability.Visibility == null);
            // Takes what follows the first ability without a visibility. If the order is A with a
            // condition, B without, C with, D without, then B is the first and C and D are
            // reported. If each has a condition, always is null, nothing equals it and the loop
            // body never runs.
            foreach (var ability in kind.SkipWhile(ability => ability != always).Skip(1))
            {
                var first = $"abilities[{always!.Id}] of the same kind comes first";
                rules.Of("abilities", ability.Id).Must(
                    false, "params.mode", $"is never shown, because {first}: give that one a visibility, or set hidden here");
            }
        }
    }

    private static void Check(DesignRules.RecordCheck check, IAbility ability, IAbilityParam owner, IActivationEvent activation)
    {
        // Fails both when neither id is set and when both are.
        check.Must((owner.MobId != 0) != (owner.UnitId != 0), "params", "must name one unit or one mob");
        // The cast matters: MustHave compares with the integer 0, and a boxed enum value of zero
        // would not match it.
        check.MustHave((int)owner.Mode, "params.mode");
        // Applies to a passive ability whose trigger is neither manual nor the start of battle.
        if (owner.Mode == AbilityType.Passive && activation.Type is not TriggerType.TriggerManual and not TriggerType.TriggerStartBattle)
        {
            check.Must(ability.LimitTurn > 0, "limit_turn", "must be 1 or more, or the ability could trigger itself endlessly");
        }

        if (owner.MobId == 0)
        {
            // A cost is a negative constant here, such as -2; a positive constant gives mana and
            // is allowed.
            var takesMana = ability.Mana is IFormulaFloat { TemplateLabel: FormulaType.FormulaFloat, ConstValue: < 0 };
            check.Must(owner.Mode != AbilityType.BaseAttack || !takesMana, "mana", "must be empty for a base attack: its cost is never checked");
            var asksForMob = Scripts.Conditions(ability.Actable).Any(condition => condition.TemplateLabel == ConditionType.CondUnitMob);
            check.Must(!asksForMob, "actable", "cannot refer to a mob: it is first checked outside battles");
            CheckGrowth(check, ability, owner.Mode);
        }
        else
        {
            check.Must(ability.Mana == null, "mana", "must be empty for a mob: the mana would be taken from the player");
        }

        CheckShownAmounts(check, ability);

        // A melee attacker runs to the marked target. The target that the player chose is already marked.
        var isChosen = owner.MobId == 0 && activation is
        {
            Type: TriggerType.TriggerManual,
            Target: not (TargetActivationType.AllAllies or TargetActivationType.AllEnemies),
        };
        // For a mob isChosen is always false, so a mob's attack needs ImpSetTarget whatever its
        // trigger. A unit's attack needs it when it is not manual or is aimed at a whole side.
        if (!isChosen && ability.Influence.Values.Contains(InfluenceType.Attack))
        {
            var marks = check.Rules.Data.Impacts(ability.Impact).Any(impact => impact.TemplateLabel == ImpactType.ImpSetTarget);
            check.Must(marks, "impact_unit", "has no chosen target, so it must set one with ImpSetTarget");
        }
    }

    /// <summary>The numbers in an ability's windows repeat those of its script, so they must be the same.</summary>
    private static void CheckShownAmounts(DesignRules.RecordCheck check, IAbility ability)
    {
        var data = check.Rules.Data;
        // Holds the constants found in the amounts of the script's impacts, against which the rows
        // are compared.
        var used = AmountsOf(data, ability).SelectMany(Constants).ToHashSet();
        foreach (var row in ability.Actions.Values.Where(row => row.Block?.Template == AbilityActionType.Action))
        {
            // Numbers must match exactly as floats: a row showing 50 is reported if the script
            // uses 0.5.
            var unused = Constants(row.Block!.Value).Where(number => !used.Contains(number)).ToList();
            check.Must(unused.Count == 0, "action_info", $"shows {string.Join(", ", unused)}, which the ability's script never uses");
        }

        IEnumerable<float> Constants(IFormula? root) => data.Formulas(root)
            .Where(formula => formula.TemplateLabel == FormulaType.FormulaFloat).Select(formula => ((IFormulaFloat)formula).ConstValue);
    }

    // All impact kinds keep their amount in the same field.
    private static IEnumerable<IFormula?> AmountsOf(IStaticData data, IAbility ability) =>
        data.Impacts(ability.Impact).Select(impact => ((IUnitImpactHp)impact).Value);

    /// <summary>The player pays for each level of an active ability, so both its effect and its description must depend on the level.</summary>
    private static void CheckGrowth(DesignRules.RecordCheck check, IAbility ability, AbilityType type)
    {
        var label = type switch
        {
            AbilityType.BaseAttack => ParamType.UnitAblBase,
            AbilityType.UpgradeAttack => ParamType.UnitAblFamiliar,
            AbilityType.Ultimate => ParamType.UnitAblUlta,
            _ => null,
        };
        // Other modes, such as passive, have no level parameter in the switch above, so they need
        // no growth; hidden abilities are exempt too.
        if (label == null || ability.IsHidden)
        {
            return;
        }

        var data = check.Rules.Data;
        // Effect and description are checked separately, because either one could read the level
        // while the other stays constant.
        check.Must(AmountsOf(data, ability).Any(ReadsLevel), "impact_unit", $"never reads the parameter {label}, so its levels would change nothing");
        check.Must(ability.Actions.Values.Any(row => ReadsLevel(row.Block?.Value)), "action_info", $"needs a row that reads the parameter {label}");

        // Formulas hold the id of a parameter, so it is looked up to compare labels. An unknown id
        // gives null, which can't equal label because null has already returned above.
        bool ReadsLevel(IFormula? root) => data.Formulas(root).Any(formula =>
            formula.TemplateLabel == FormulaType.FormulaUnitParam
            && data.BattleStatic.BattleParams.GetValueOrDefault(((IFormulaUnitsParam)formula).Param)?.Label == label);
    }

    private static void CheckLevels(DesignRules rules)
    {
        var units = rules.Data.UnitsStatic;
        var levels = units.AbilityLevels.Values.Select(level => level.Level).ToHashSet();
        // Uses the Level field and not the record key. With 3 unit levels and records for levels 1
        // and 3, level 2 is reported.
        foreach (var level in Enumerable.Range(1, units.UnitLevels.Count).Where(level => !levels.Contains(level)))
        {
            rules.Missing("ability_levels", $"has no level {level}");
        }

        // The number of records is the highest ability level that the windows offer, so the last record needs no prices.
        foreach (var (id, level) in units.AbilityLevels.Where(level => level.Value.Level < units.UnitLevels.Count))
        {
            IReadOnlyDictionary<int, IPrice>[] prices = [level.BaseAttackPrice, level.UpgradeAttackPrice, level.UltAttackPrice];
            // The empty field name places the fault on the record as a whole, since any of the
            // three price tables may be the empty one.
            rules.Of("ability_levels", id).Must(prices.All(price => price.Count > 0), "", "needs all three prices");
        }
    }
}
