/*
 * Reports fields that an expanded record needs but lacks, and maps whose keys have gaps.
 * DesignExpander.ExpandMembers calls Check for each record it builds, nested ones too, once the
 * defaults are filled in. What is required depends on the type and kind, for some formulas also on
 * the collection, and for IGameSettings it is the whole schema. Check leaves the record as it is;
 * its only result is the faults it adds.
 */
using Base;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design;

/// <summary>Checks the fields that a single record requires; without them a command would fail in the middle of a game.</summary>
internal static class DesignScriptRules
{
    /// <summary>
    /// An entry with kind 0 also covers types without kinds, since ExpandMembers passes 0 for them.
    /// </summary>
    private static readonly ILookup<(Type, int), string> Required = new (Type Type, int Kind, string Field)[]
    {
        (typeof(IImpact), (int)ImpactType.ImpChangeInteractiveObject, "availibility"),
        (typeof(IImpact), (int)ImpactType.ImpStageAccess, "access"),
        (typeof(IImpact), (int)ImpactType.UnitImpExecute, "target"),
        (typeof(ICondition), (int)ConditionType.CondAvailability, "availibility"),
        (typeof(ICondition), (int)ConditionType.ConditionUnitCheck, "context_target"),
        (typeof(ICondition), (int)ConditionType.CondUnitMostHp, "hp_type"),
        (typeof(ICondition), (int)ConditionType.CondUnitMove, "move_type"),
        (typeof(ICondition), (int)ConditionType.CondUnitSlot, "target"),
        (typeof(IFormula), (int)FormulaType.FormulaMax, "max"),
        (typeof(IFormula), (int)FormulaType.FormulaMin, "min"),
        (typeof(IFormula), (int)FormulaType.FormulaMod, "owner"),
        (typeof(IFormula), (int)FormulaType.FormulaRound, "digit_type"),
        (typeof(ITrigger), (int)TriggerType.TriggerInfluence, "influence_type"),
        (typeof(IAblityActionBlock), 0, "template_id"),
        (typeof(IActivationEvent), 0, "template_id"),
        (typeof(IDrop), 0, "template_id"),
        (typeof(IInteractiveObject), 0, "availibility"),
    }.ToLookup(rule => (rule.Type, rule.Kind), rule => rule.Field);

    // Their operands are fetched by the keys 0, 1, 2.
    private static readonly string[] CountedMaps = ["activations", "diff", "div", "mod_objects"];

    /// <param name="isBattle">The script belongs to an ability or a buff.</param>
    public static void Check(
        DesignNode record, Type type, int kind, IReadOnlyDictionary<string, DesignFieldSchema> fields, string field, bool isBattle, DesignFaults faults)
    {
        // A lookup returns an empty sequence for a pair without rules, so other records need no
        // special case.
        var required = Required[(type, kind)];
        if (isBattle && type == typeof(IFormula) && kind is (int)FormulaType.FormulaUnitParam or (int)FormulaType.FormulaBuff)
        {
            required = required.Append("target");
        }

        // Besides an absent field, a 0 and an empty map count as missing, so a target of 0 is
        // reported just like no target.
        var missing = required.Where(name => record[name]?.Value is null or 0.0 or SlotMap<string, DesignNode> { Count: 0 });
        if (type == typeof(IGameSettings))
        {
            // The client has no defaults for these fields, so all are required, though some may be 0.
            missing = fields.Keys.Where(name => record[name] == null);
        }

        foreach (var name in missing)
        {
            faults.Add(record, $"{field}.{name}", "is required", fields.GetValueOrDefault(name));
        }

        foreach (var name in CountedMaps)
        {
            // Keys 0 and 2 give a count of 2, so 0 and 1 are sought and the lack of 1 is a fault.
            // An empty map passes.
            if (record[name] is { Value: SlotMap<string, DesignNode> map } node && !Enumerable.Range(0, map.Count).All(index => map.ContainsKey(index.ToString())))
            {
                faults.Add(node, $"{field}.{name}", "the keys must be 0, 1, 2 and so on");
            }
        }
    }
}
