using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Brings the executors of impacts into a context.</summary>
[LogicElement(ElementType.Logic)]
public sealed class ImpactLogic(ScorersAccessor scorers, ImpactController impacts, ConditionController condition)
{
    public static ImpactLogic CreateClient(
        ScorersAccessor scorers, PlayerAccessor player, InventoryAccessor inventory, ExplorerAccessor explorer, UnitsAccessor units, BattleAccessor battle,
        SettingsAccessor settings, TaskAccessor achievement, DropLogic dropLogic, BattleLogic battleLogic, ApplyChangeLogic applyChangeLogic, BuffLogic buff,
        ScorersLogic scorersLogic, ContextLogic contextLogic, ImpactController impacts, FormulaController formula, ConditionController condition, LogicData data) =>
        new(scorers, impacts, condition);

    public void PostInit() => impacts.Init(condition, () => scorers.State.ImpactValues.Clear());

    public void RegisterImpact<T, TContext>(IBaseImpactExecutor<T, TContext> executor)
        where T : class, IImpact
        where TContext : class, IImpactContext => impacts.RegisterImpact(executor);

    public void UnregisterImpact(ImpactType id) => impacts.UnregisterImpact(id);

    public bool ExecuteImpact(IImpact? impact, IImpactContext? context, bool checkCondition) => impacts.ExecuteImpact(impact, context, checkCondition);
}
