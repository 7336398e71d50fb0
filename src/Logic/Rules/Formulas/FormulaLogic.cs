/*
 * Fills the shared FormulaController with the rules' calculators and gives the client ways to
 * calculate with it. RegisterCalculators has to run before the built-in formulas can be
 * calculated. A call for a unit first turns the given id into a living member or an available unit
 * through Find, then passes the formula on with that id as the target. Instances share the
 * controller and accessors they are given, so a calculator registered through one is used by the
 * others too.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Formula;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Registers the rules' formulas and calculates them for the client.</summary>
[LogicElement(ElementType.Logic)]
public sealed class FormulaLogic(
    ContextLogic contextLogic,
    ScorersAccessor scorers,
    UnitsAccessor units,
    BattleAccessor battle,
    ExplorerAccessor explorer,
    LogicData data,
    PlayerAccessor player,
    SettingsAccessor settings,
    ConditionController controller,
    FormulaController formula,
    ScorersLogic scorerLogic) : IFormulaLogic
{
    public static FormulaLogic CreateClient(
        ContextLogic contextLogic,
        ScorersAccessor scorers,
        UnitsAccessor units,
        BattleAccessor battle,
        ExplorerAccessor explorer,
        LogicData data,
        PlayerAccessor player,
        SettingsAccessor settings,
        ConditionController controller,
        FormulaController formula,
        ScorersLogic scorerLogic) =>
        new(contextLogic, scorers, units, battle, explorer, data, player, settings, controller, formula, scorerLogic);

    [PostInit]
    public void RegisterCalculators()
    {
        new ArithmeticFormulas(formula, controller, scorers, data).Register();
        new StateFormulas(formula, scorerLogic, settings, units).Register();
        new MemberFormulas(formula, contextLogic, battle, explorer, units, player).Register();
    }

    [ClientAPI]
    public IFormulaLogic GetStateFormula() => this;

    /// <summary>
    /// The new object needs no RegisterCalculators call, because it uses the same controller, which
    /// already holds the calculators.
    /// </summary>
    [ClientAPI]
    public IFormulaLogic CreateClientFormula() =>
        new FormulaLogic(contextLogic, scorers, units, battle, explorer, data, player, settings, controller, formula, scorerLogic);

    /// <summary>Replaces the kind's previous calculator.</summary>
    [ClientAPI]
    public void RegisterFormula<T, TContext>(IBaseFormulaCalculator<T, TContext> calculator)
        where T : class, IFormula
        where TContext : class, IFormulaContext => formula.RegisterCalculator(calculator);

    [ClientAPI]
    public void UnregisterFormula(FormulaType id) => formula.UnregisterCalculator(id);

    /// <summary>
    /// Suits formulas that need no target, as the context is empty.
    /// </summary>
    [ClientAPI]
    public double Calculate(IFormula? data) => formula.Calculate(data, formula.EmptyContext);

    /// <summary>Calculates for a unit or, in a battle, for a member or the first living mob of a kind.</summary>
    public double Calculate(IFormula? data, int unit)
    {
        if (Find(unit) is { } id)
        {
            return formula.Calculate(data, new FormulaContext { TargetData = new(id) });
        }

        // The 1 returned here looks like an ordinary result, so callers that must tell the
        // difference should ask CanCalculateFor first.
        Logger.Error($"no found unit id = {unit}", this);
        return 1;
    }

    public bool CanCalculateFor(int unit) => Find(unit) != null;

    private int? Find(int unit)
    {
        if (!contextLogic.BattleMode)
        {
            return units.TryGetUnit(unit, assist: true, out _) ? unit : null;
        }

        var enemies = battle.LiveEnemies;
        // An exact member id wins over a mob's kind. Fallen members are in neither list, so a
        // fallen ally is not found.
        if (enemies.Contains(unit) || battle.LiveAllies.Contains(unit))
        {
            return unit;
        }

        // Falls back to the kind: if enemies 1 and 2 have StaticId 30 and 40, asking for 40
        // returns 2. When several match, the first in the list is taken. State.Data cannot be null
        // here, since BattleMode has checked it.
        foreach (var enemy in enemies)
        {
            if (battle.State.Data!.Enemies[enemy].StaticId == unit)
            {
                return enemy;
            }
        }

        return null;
    }
}
