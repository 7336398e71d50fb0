/*
 * Adds values for absent fields to an expanded record in place, after the author's own members are
 * read and before DesignScriptRules checks the result.
 */
using Base;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design;

/// <summary>Defaults for fields that authors may omit.</summary>
internal static class DesignDefaults
{
    public static void Fill(DesignNode record, Type type, int kind, IReadOnlyDictionary<string, DesignFieldSchema> fields, int? id)
    {
        var isScript = type == typeof(IImpact);
        if (id != null && type != typeof(IFormula))
        {
            Set("id", id.Value);
        }

        if (isScript && kind == (int)ImpactType.UnitImpExecute)
        {
            // The same field name takes its number from a different enumeration here than in the
            // condition below.
            Set("condition_type", (int)ConditionTargetType.AllTargetsActivateAll);
        }
        else if (type == typeof(ICondition) && kind == (int)ConditionType.ConditionUnitCheck)
        {
            Set("condition_type", (int)ContextConditionType.FirstTarget);
        }

        Set("operator", isScript ? (int)OperationType.Add : (int)OperatorType.Equal);

        void Set(string field, double value)
        {
            var members = (SlotMap<string, DesignNode>)record.Value!;
            // A field is set only if this kind has it and the author left it out, so a written 0
            // stays.
            if (fields.ContainsKey(field) && !members.ContainsKey(field))
            {
                members[field] = record.With(value);
            }
        }
    }
}
