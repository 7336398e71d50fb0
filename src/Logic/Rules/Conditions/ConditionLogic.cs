/*
 * Connects the rules' condition checkers to one shared ConditionController and opens it to the
 * client. RegisterRestrictions fills the controller from three groups of checkers, which has to
 * happen before CheckUnit can answer for the built-in kinds. A check goes from CheckUnit through
 * the controller to the checker for the condition's kind, which reads live state and may calculate
 * formulas. Client checkers go into the same controller, so adding or removing one also affects
 * the checks that the rules make themselves.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Restrictions;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Registers the rules' conditions and checks units for the client.</summary>
[LogicElement(ElementType.Logic)]
public sealed class ConditionLogic(
    InventoryAccessor inventory,
    PlayerAccessor player,
    UnitsAccessor units,
    BattleAccessor battle,
    ExplorerAccessor explorer,
    SettingsAccessor settings,
    TaskAccessor tasks,
    ContextLogic contextLogic,
    ScorersLogic scorerLogic,
    LogicData data,
    FormulaController formulas,
    ConditionController controller)
{
    public static ConditionLogic CreateClient(
        InventoryAccessor inventoryAccessor,
        ScorersAccessor scorersAccessor,
        PlayerAccessor profileAccessor,
        UnitsAccessor unitAccessor,
        BattleAccessor battleAccessor,
        ExplorerAccessor explorerAccessor,
        SettingsAccessor settingsAccessor,
        TaskAccessor achievementAccessor,
        ContextLogic contextLogic,
        ScorersLogic scorerLogic,
        LogicData data,
        FormulaController formulaLogic,
        ConditionController controller) =>
        new(
            inventoryAccessor, profileAccessor, unitAccessor, battleAccessor, explorerAccessor, settingsAccessor, achievementAccessor,
            contextLogic, scorerLogic, data, formulaLogic, controller);

    [PostInit]
    public void RegisterRestrictions()
    {
        // The three objects are not stored here, since the delegates they hand to the controller
        // keep them reachable.
        new CombinedConditions(controller, contextLogic, data).Register();
        new StateConditions(controller, formulas, scorerLogic, inventory, units, player, explorer, settings, tasks, data).Register();
        new MemberConditions(controller, formulas, contextLogic, battle, units, explorer).Register();
    }

    [ClientAPI]
    public bool CheckUnit(ICondition? condition, int unit) => controller.Check(condition, new ConditionContext { TargetData = new(unit) });

    /// <summary>Throws if the kind already has a checker.</summary>
    [ClientAPI]
    public void RegisterCondition<T>(IConditionChecker<T> checker)
        where T : class, ICondition => controller.RegisterCondition(new ClientConditionChecker<T>(checker));

    /// <summary>
    /// To replace a kind's checker, remove the old one here first, because RegisterCondition throws
    /// for a kind that is taken.
    /// </summary>
    [ClientAPI]
    public void UnregisterCondition(ConditionType id) => controller.UnregisterCondition((int)id);
}
