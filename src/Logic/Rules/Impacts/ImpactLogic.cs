/*
 * Fills the shared impact controller with the executors of the game rules and offers the client a
 * way to register, remove and run impacts in it. PostInit first initialises the controller and
 * then lets each group of impacts register itself, so scripts can run only after it. The accessors
 * and logic objects received by the constructor are just handed on to these groups.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Impacts;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Registers the rules' impacts; the client adds its presentation impacts to the same registry.</summary>
[LogicElement(ElementType.Logic)]
public sealed class ImpactLogic(
    ScorersAccessor scorers,
    PlayerAccessor player,
    InventoryAccessor inventory,
    ExplorerAccessor explorer,
    UnitsAccessor units,
    BattleAccessor battle,
    SettingsAccessor settings,
    TaskAccessor achievement,
    DropLogic dropLogic,
    BattleLogic battleLogic,
    ApplyChangeLogic applyChangeLogic,
    BuffLogic buff,
    ScorersLogic scorersLogic,
    ContextLogic contextLogic,
    ImpactController impacts,
    FormulaController formula,
    ConditionController condition)
{
    /// <summary>
    /// The arguments go to the constructor by position, so a change in its parameter list has to be
    /// repeated here.
    /// </summary>
    public static ImpactLogic CreateClient(
        ScorersAccessor scorers,
        PlayerAccessor player,
        InventoryAccessor inventory,
        ExplorerAccessor explorer,
        UnitsAccessor units,
        BattleAccessor battle,
        SettingsAccessor settings,
        TaskAccessor achievement,
        DropLogic dropLogic,
        BattleLogic battleLogic,
        ApplyChangeLogic applyChangeLogic,
        BuffLogic buff,
        ScorersLogic scorersLogic,
        ContextLogic contextLogic,
        ImpactController impacts,
        FormulaController formula,
        ConditionController condition,
        LogicData data) =>
        new(
            scorers, player, inventory, explorer, units, battle, settings, achievement, dropLogic, battleLogic, applyChangeLogic, buff,
            scorersLogic, contextLogic, impacts, formula, condition);

    /// <summary>
    /// The controller gets the condition checker and the clean-up action before any executor is
    /// registered. The action looks up the scorer state each time it is called, so it does not hold
    /// on to an old state object.
    /// </summary>
    [PostInit]
    public void PostInit()
    {
        // Impact-domain scorers pass values between parts of one script and are cleared before the next script.
        impacts.Init(condition, () => scorers.State.ImpactValues.Clear());

        // The groups are not stored in fields: the delegates that they register keep them alive.
        // Each impact kind must belong to one group only, because a second registration of the
        // same kind throws.
        new FlowImpacts(impacts, condition, formula, contextLogic, settings).Register();
        new PossessionImpacts(impacts, formula, scorers, scorersLogic, dropLogic, inventory, explorer, player, settings).Register();
        new RosterImpacts(impacts, formula, contextLogic, battleLogic, battle, units, player, settings).Register();
        new StageImpacts(impacts, contextLogic, battleLogic, battle, explorer, settings, achievement).Register();
        new MemberImpacts(impacts, condition, formula, contextLogic, battleLogic, buff, battle, units).Register();
        new FrameImpacts(impacts, formula, contextLogic, applyChangeLogic, units).Register();
    }

    /// <summary>Throws if the kind already has an executor.</summary>
    [ClientAPI]
    public void RegisterImpact<T, TContext>(IBaseImpactExecutor<T, TContext> executor)
        where T : class, IImpact
        where TContext : class, IImpactContext => impacts.RegisterImpact(executor);

    /// <summary>
    /// Registration refuses a kind that already has an executor, so replacing one means removing it
    /// here first.
    /// </summary>
    [ClientAPI]
    public void UnregisterImpact(ImpactType id) => impacts.UnregisterImpact(id);

    /// <inheritdoc cref="ImpactController.ExecuteImpact"/>
    [ClientAPI]
    public bool ExecuteImpact(IImpact? impact, IImpactContext? context, bool checkCondition) =>
        impacts.ExecuteImpact(impact, context, checkCondition);
}
