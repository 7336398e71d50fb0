using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Brings the checkers of conditions into a context.</summary>
[LogicElement(ElementType.Logic)]
public sealed class ConditionLogic(ConditionController controller)
{
    public static ConditionLogic CreateClient(
        InventoryAccessor inventory, ScorersAccessor scorers, PlayerAccessor player, UnitsAccessor units, BattleAccessor battle, ExplorerAccessor explorer,
        SettingsAccessor settings, TaskAccessor tasks, ContextLogic context, ScorersLogic scorersLogic, LogicData data, FormulaController formula,
        ConditionController controller) => new(controller);

    public void RegisterRestrictions()
    {
    }

    public bool CheckUnit(ICondition? condition, int unit) => controller.Check(condition, new ConditionContext { TargetData = new(unit) });

    public void RegisterCondition<T>(IConditionChecker<T> checker)
        where T : class, ICondition => controller.RegisterCondition(new ClientConditionChecker<T>(checker));

    public void UnregisterCondition(ConditionType id) => controller.UnregisterCondition((int)id);
}
