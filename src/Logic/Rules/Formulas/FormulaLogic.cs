using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Brings the calculators of formulas into a context.</summary>
[LogicElement(ElementType.Logic)]
public sealed class FormulaLogic(FormulaController formula) : IFormulaLogic
{
    public static FormulaLogic CreateClient(
        ContextLogic context, ScorersAccessor scorers, UnitsAccessor units, BattleAccessor battle, ExplorerAccessor explorer, LogicData data, PlayerAccessor player,
        SettingsAccessor settings, ConditionController controller, FormulaController formula, ScorersLogic scorersLogic) => new(formula);

    public void RegisterCalculators()
    {
    }

    public IFormulaLogic GetStateFormula() => this;

    public IFormulaLogic CreateClientFormula() => new FormulaLogic(formula);

    public double Calculate(IFormula? data) => formula.Calculate(data, formula.EmptyContext);

    public double Calculate(IFormula? data, int unit) => formula.Calculate(data, new FormulaContext { TargetData = new(unit) });

    public void RegisterFormula<T, TContext>(IBaseFormulaCalculator<T, TContext> calculator)
        where T : class, IFormula
        where TContext : class, IFormulaContext => formula.RegisterCalculator(calculator);

    public void UnregisterFormula(FormulaType id) => formula.UnregisterCalculator(id);
}
