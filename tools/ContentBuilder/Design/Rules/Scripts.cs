using RiziVuder;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

/// <summary>Walks through scripts, into the shared ones too.</summary>
internal static class Scripts
{
    /// <summary>The impact and all that it can run.</summary>
    public static IEnumerable<IImpact> Impacts(this IStaticData data, IImpact? root)
    {
        var open = new Stack<IImpact?>([root]);
        var shared = new HashSet<int>();
        while (open.TryPop(out var impact))
        {
            if (impact == null)
            {
                continue;
            }

            yield return impact;
            foreach (var inner in Inner(impact))
            {
                open.Push(inner);
            }

            if (impact.TemplateLabel == ImpactType.ImpEmbed && shared.Add(((IImpactEmbed)impact).ImpactId)
                && data.SettingsStatic.Impacts.GetValueOrDefault(((IImpactEmbed)impact).ImpactId) is IImpactExecute entry)
            {
                open.Push(entry.Impact);
            }
        }
    }

    /// <summary>The formula and all that it can compute, constants too.</summary>
    public static IEnumerable<IFormula> Formulas(this IStaticData data, IFormula? root)
    {
        var open = new Stack<IFormula?>([root]);
        var constants = new HashSet<int>();
        while (open.TryPop(out var formula))
        {
            if (formula == null)
            {
                continue;
            }

            yield return formula;
            foreach (var inner in Inner(formula))
            {
                open.Push(inner);
            }

            if (formula.TemplateLabel == FormulaType.FormulaConst && constants.Add(((IFormulaConst)formula).ConstId))
            {
                open.Push(data.ScorerStatic.Consts.GetValueOrDefault(((IFormulaConst)formula).ConstId)?.Formula);
            }
        }
    }

    /// <summary>The condition and those inside it.</summary>
    public static IEnumerable<ICondition> Conditions(ICondition? root) => root == null
        ? []
        : new[] { ((IConditionBase)root).Condition, ((IConditionNegation)root).ConditionNot }
            .Concat(((IConditionConjunction)root).RestrictionsAnd.Values)
            .Concat(((IConditionDisjunction)root).RestrictionsOr.Values)
            .SelectMany(Conditions)
            .Prepend(root);

    // A view shows the fields of every kind; those of other kinds are empty.
    private static IEnumerable<IImpact?> Inner(IImpact impact) =>
    [
        ((IImpactBase)impact).ImpactType,
        ((IImpactExecute)impact).Impact,
        ((IUnitImpactExecute)impact).ImpactUnit,
        ((IImpactMobAttack)impact).ImpactInit,
        ((IImpactMobAttack)impact).ImpactWin,
        ((IImpactMobAttack)impact).ImpactLose,
        .. ((IImpactMobAttack)impact).Mobs.Values.Select(mob => mob.Impact),
        .. ((IImpactContainer)impact).Impacts.Values,
        .. ((IImpactRandomWeight)impact).Weights.Values.Select(weight => weight.Impact),
    ];

    private static IEnumerable<IFormula?> Inner(IFormula formula) =>
    [
        ((IFormulaBase)formula).Formula,
        ((IFormulaRound)formula).Value,
        ((IFormulaPow)formula).Root,
        ((IFormulaRand)formula).Min,
        ((IFormulaRand)formula).Max,
        ((RiziVuder.Logic.Static.Formula.IFormulaIf)formula).Than,
        ((RiziVuder.Logic.Static.Formula.IFormulaIf)formula).Else,
        .. ((IFormulaDiff)formula).ArgsDiff.Values,
        .. ((IFormulaDiv)formula).ArgsDiv.Values,
        .. ((IFormulaMax)formula).ArgsMax.Values,
        .. ((IFormulaMin)formula).ArgsMin.Values,
        .. ((IFormulaModObjects)formula).ArgsMod.Values,
        .. ((IFormulaMult)formula).ArgsMult.Values,
        .. ((IFormulaSum)formula).ArgsSum.Values,
    ];
}
