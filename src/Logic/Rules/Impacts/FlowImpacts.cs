/*
 * Registers the executors that give scripts their control flow. Each one decides which nested
 * impacts to run and hands them back to the impact controller, usually through Run, so containers,
 * branches and loops can nest in each other. The target context is passed down unchanged, which
 * lets its flags and its set of executed ids reach the nested impacts. Conditions are checked
 * either here through Holds or by the controller, as the checkCondition argument says.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.Impacts;

/// <summary>Impacts that run others: sequences, branches, repetitions and draws.</summary>
internal sealed class FlowImpacts(
    ImpactController impacts, ConditionController conditions, FormulaController formulas, ContextLogic context, SettingsAccessor settings)
{
    /// <summary>Far more than any script needs; a condition that stays true must not freeze the game.</summary>
    private const int MaxRepetitions = 10_000;

    public void Register()
    {
        impacts.RegisterImpact<IImpactBase>(ImpactType.Impacts, RunContent);
        impacts.RegisterImpact<IImpactBase>(ImpactType.UnitImpacts, RunContent);
        impacts.RegisterImpact<IImpactExecute>(ImpactType.ImpExecute, (impact, target) => Run(impact.Impact, target));
        impacts.RegisterImpact<IImpactContainer>(ImpactType.ImpContainer, RunAll);
        impacts.RegisterImpact<IUnitImpactContainer>(ImpactType.UnitImpContainer, RunAllOrFirst);
        impacts.RegisterImpact<IImpactEmbed>(ImpactType.ImpEmbed, RunShared);
        impacts.RegisterImpact<IImpactCondition>(ImpactType.ImpCondition, RunIfFirstAlly);
        impacts.RegisterImpact<IImpactCondition>(ImpactType.UnitImpCondition, RunIf);
        impacts.RegisterImpact<IImpactWhile>(ImpactType.ImpWhile, Repeat);
        impacts.RegisterImpact<IImpactWhile>(ImpactType.UnitImpWhile, Repeat);
        impacts.RegisterImpact<IImpactRandomWeight>(ImpactType.ImpRandomWeight, RunDrawn);
        impacts.RegisterImpact<IImpactRandomWeight>(ImpactType.UnitImpRandomWeight, RunDrawn);
        impacts.RegisterImpact<IImpact>(ImpactType.ImpComment, (_, _) => { });
        impacts.RegisterImpact<IImpact>(ImpactType.UnitImpComment, (_, _) => { });
    }

    /// <summary>
    /// The result tells whether the impact was executed, and RunAllOrFirst relies on it to stop.
    /// </summary>
    private bool Run(IImpact? impact, ImpactContext? target) => impacts.ExecuteImpact(impact, target, checkCondition: true);

    /// <summary>
    /// A missing condition counts as fulfilled, so in Repeat it leads to the repetition limit.
    /// </summary>
    private bool Holds(ICondition? condition, ImpactContext? target) =>
        condition == null || conditions.Check(condition, ConditionContext.Create(target));

    // ImpCondition's executor checks the condition itself, against a different target.
    private void RunContent(IImpactBase impact, ImpactContext? target) =>
        impacts.ExecuteImpact(impact.ImpactType, target, checkCondition: impact.ImpactType?.TemplateLabel != ImpactType.ImpCondition);

    private void RunAll(IImpactContainer impact, ImpactContext? target)
    {
        // A part's condition is checked only when its turn comes, so an earlier part can change
        // whether a later one runs.
        foreach (var part in impact.Impacts.InKeyOrder())
        {
            Run(part, target);
        }
    }

    /// <summary>Runs all impacts, or stops after the first one that runs, like if / else if / else.</summary>
    private void RunAllOrFirst(IUnitImpactContainer impact, ImpactContext? target)
    {
        foreach (var part in impact.Impacts.InKeyOrder())
        {
            if (Run(part, target) && impact.UnitImpactType == UnitImpactType.First)
            {
                return;
            }
        }
    }

    private void RunShared(IImpactEmbed impact, ImpactContext? target)
    {
        var executed = target?.ExecutedIds;
        // Add returns false for an id that is already in the set. With NoDublicate, a shared
        // impact embedded twice therefore runs the first time and is skipped the second; without
        // it, both run. The id is recorded before the impact runs, so an impact that embeds itself
        // is skipped as well. A context without a set never skips.
        if (executed != null && !executed.Add(impact.ImpactId) && target!.NoDublicate)
        {
            return;
        }

        Run(((IImpactExecute)settings.Settings.Impacts[impact.ImpactId]).Impact, target);
    }

    private void RunIf(IImpactCondition impact, ImpactContext? target)
    {
        if (Holds(impact.Condition, target))
        {
            Run(impact.Impact, target);
        }
    }

    /// <summary>In a battle the condition is checked against the first ally, regardless of the target.</summary>
    private void RunIfFirstAlly(IImpactCondition impact, ImpactContext? target)
    {
        if (!context.BattleMode)
        {
            RunIf(impact, target);
        }
        else if (conditions.Check(impact.Condition, new ConditionContext { TargetData = new(context.FindFirstAlly()) }))
        {
            // Only the condition looks at the first ally; the nested impact still gets the
            // original target.
            Run(impact.Impact, target);
        }
    }

    private void Repeat(IImpactWhile impact, ImpactContext? target)
    {
        // The condition is evaluated again before each pass, so the nested impact has to change
        // something that it reads. At the limit the loop logs an error and returns normally, and
        // the rest of the script continues.
        for (var count = 0; Holds(impact.Condition, target); count++)
        {
            if (count == MaxRepetitions)
            {
                Logger.Error($"An impact exceeded the limit of {MaxRepetitions} repetitions", this);
                return;
            }

            Run(impact.Impact, target);
        }
    }

    private void RunDrawn(IImpactRandomWeight impact, ImpactContext? target)
    {
        // This mode makes no draw and runs the alternatives in content order, each under its own
        // condition.
        if (target is { IsAllRandom: true })
        {
            foreach (var alternative in impact.Weights.InContentOrder())
            {
                Run(alternative.Impact, target);
            }

            return;
        }

        var candidates = new List<(int Weight, IImpact? Impact)>();
        foreach (var alternative in impact.Weights.InContentOrder())
        {
            // Alternatives whose condition fails leave the draw, and their weight is not
            // calculated. An alternative without an impact stays in with its weight, which gives
            // the draw a chance of doing nothing.
            if (Holds(alternative.Impact?.Condition, target))
            {
                candidates.Add((formulas.CalculateWhole(alternative.Formula, target), alternative.Impact));
            }
        }

        // With a single candidate, the player's seed is not advanced.
        if (candidates.Count == 1)
        {
            Run(candidates[0].Impact, target);
        }
        else if (candidates.Count > 1 && target is not { SkipsRandom: true })
        {
            // The drawn impact passed its condition during the filtering, so it is not checked
            // again. With SkipsRandom nothing is drawn or run here, although a single candidate
            // above still runs. No candidates means no effect.
            impacts.ExecuteImpact(settings.GetWeightRandom(candidates).Item, target, checkCondition: false);
        }
    }
}
