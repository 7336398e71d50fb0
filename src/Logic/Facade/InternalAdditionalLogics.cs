/*
 * Builds the rule objects of one context and passes the client's queries on to them. The
 * constructor creates them in dependency order from the shared accessors, and PostInit must follow
 * before evaluators are needed. Each query goes through Run under its own name, which in the
 * sandbox turns a failure into a default value. Condition and formula controllers belong to the
 * accessors, while the impact controller is created here, so impact registrations last as long as
 * this object.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic;

/// <summary>Holds one context's shared rules and impact registry, and implements the client's queries.</summary>
public sealed class InternalAdditionalLogics : BaseAdditionalContainer, ILogicAPI
{
    public readonly ContextLogic ContextLogic;
    public readonly ScorersLogic ScorersLogic;
    public readonly ShopLogic ShopLogic;
    public readonly TechnicalLogic TechnicalLogic;
    public readonly TriggerLogic TriggerLogic;
    public readonly ApplyChangeLogic ApplyChangeLogic;
    public readonly DropLogic DropLogic;
    public readonly ConditionLogic ConditionLogic;
    public readonly FormulaLogic FormulaLogic;
    public readonly BattleLogic BattleLogic;
    public readonly BuffLogic BuffLogic;
    public readonly ExplorerLogic ExplorerLogic;
    public readonly ImpactLogic ImpactLogic;
    public readonly ImpactController ImpactController;

    public InternalAdditionalLogics(InternalAccessors accessors, InternalElementsContainer container, LogicInitData initData, IServerAPI? api)
        : base(initData)
    {
        var (battle, explorer, inventory) = (accessors.BattleAccessor, accessors.ExplorerAccessor, accessors.InventoryAccessor);
        var (player, scorers, settings) = (accessors.PlayerAccessor, accessors.ScorersAccessor, accessors.SettingsAccessor);
        var (tasks, units) = (accessors.TaskAccessor, accessors.UnitsAccessor);
        var (conditions, formulas) = (accessors.ConditionController, accessors.FormulaController);

        // Comes first because the drop, battle, explorer and impact rules below all take it. The
        // fields are read as plain arguments, so moving a line above one it depends on would pass
        // null without a compile error.
        ImpactController = new(container.Data);
        ContextLogic = ContextLogic.CreateClient(battle, units, formulas, container.Data);
        ScorersLogic = ScorersLogic.CreateClient(battle, scorers, explorer);
        ShopLogic = ShopLogic.CreateClient(settings, accessors.ShopAccessor, formulas);
        TechnicalLogic = TechnicalLogic.CreateClient(accessors.LogAccessor, settings);
        TriggerLogic = TriggerLogic.CreateClient(battle, formulas);
        // Needs ContextLogic, and is itself needed by BattleLogic, BuffLogic and ImpactLogic,
        // which therefore share one object for applying changes.
        ApplyChangeLogic = ApplyChangeLogic.CreateClient(container.Changes, ContextLogic, container.Data);
        DropLogic = DropLogic.CreateClient(scorers, inventory, units, explorer, ScorersLogic, formulas, ImpactController);
        // Conditions and formulas can depend on each other, but neither object receives the other.
        // Both get the two controllers instead, which avoids a cycle in the creation order and
        // lets PostInit fill the controllers later.
        ConditionLogic = ConditionLogic.CreateClient(
            inventory, scorers, player, units, battle, explorer, settings, tasks, ContextLogic, ScorersLogic, container.Data, formulas, conditions);
        FormulaLogic = FormulaLogic.CreateClient(
            ContextLogic, scorers, units, battle, explorer, container.Data, player, settings, conditions, formulas, ScorersLogic);
        BattleLogic = BattleLogic.CreateClient(
            ApplyChangeLogic, ContextLogic, conditions, formulas, ImpactController, battle, scorers, units, explorer, settings);
        BuffLogic = BuffLogic.CreateClient(battle, ContextLogic, ApplyChangeLogic);
        ExplorerLogic = ExplorerLogic.CreateClient(scorers, explorer, units, formulas, ScorersLogic, ContextLogic, DropLogic, ImpactController);
        // Stays last, as it takes the drop, battle, change, buff, scorer and context rules created
        // above.
        ImpactLogic = ImpactLogic.CreateClient(
            scorers, player, inventory, explorer, units, battle, settings, tasks, DropLogic, BattleLogic, ApplyChangeLogic, BuffLogic, ScorersLogic,
            ContextLogic, ImpactController, formulas, conditions, container.Data);
    }

    /// <summary>Registers the evaluators, which depend on all of the above.</summary>
    public void PostInit()
    {
        // Separate from the constructor so that the owner can finish its wiring first: the sandbox
        // sets the static data on the accessors before it calls this.
        TriggerLogic.PostInit();
        ConditionLogic.RegisterRestrictions();
        FormulaLogic.RegisterCalculators();
        ImpactLogic.PostInit();
    }

    /// <summary>Does nothing: none of the above caches player state.</summary>
    public void PostSetState()
    {
    }

    /// <summary>
    /// A failed sandbox call gives an empty array here, not three null entries, so check the length
    /// before reading the start, win or loss impact by index.
    /// </summary>
    public IImpact?[] GetBattleImpacts() => Run(nameof(GetBattleImpacts), ContextLogic.GetBattleImpacts) ?? [];

    public void RegisterTrigger<T>(ITriggerChecker<T> checker)
        where T : class, ITrigger => Run(nameof(RegisterTrigger), () => TriggerLogic.RegisterTrigger(checker));

    public void UnregisterTrigger(TriggerType id) => Run(nameof(UnregisterTrigger), () => TriggerLogic.UnregisterTrigger(id));

    /// <summary>
    /// Run covers only the handing over of the callback. One that is deferred to its frame runs
    /// after this call has returned, so its exceptions don't surface here.
    /// </summary>
    public void BatchAction(Action callback) => Run(nameof(BatchAction), () => ApplyChangeLogic.BatchAction(callback));

    /// <summary>
    /// The fallback turns a failed call's null into an empty array, so callers can loop over the
    /// result without a check; GetCallbacks does the same.
    /// </summary>
    public CutSceneResult[] GetCutSceneResults() => Run(nameof(GetCutSceneResults), ApplyChangeLogic.GetCutSceneResults) ?? [];

    public BattleTurnResult[] GetCallbacks() => Run(nameof(GetCallbacks), ApplyChangeLogic.GetCallbacks) ?? [];

    public bool CheckUnit(ICondition? condition, int unit) => Run(nameof(CheckUnit), () => ConditionLogic.CheckUnit(condition, unit));

    public void RegisterCondition<T>(IConditionChecker<T> checker)
        where T : class, ICondition => Run(nameof(RegisterCondition), () => ConditionLogic.RegisterCondition(checker));

    public void UnregisterCondition(ConditionType id) => Run(nameof(UnregisterCondition), () => ConditionLogic.UnregisterCondition(id));

    /// <summary>
    /// The exclamation mark only silences the compiler: a failed call in the sandbox still returns
    /// null, here and in CreateClientFormula.
    /// </summary>
    public IFormulaLogic GetStateFormula() => Run(nameof(GetStateFormula), FormulaLogic.GetStateFormula)!;

    /// <summary>
    /// In the sandbox a result of 0 is ambiguous, as it can be the formula's real value or the
    /// default after a failure.
    /// </summary>
    public double Calculate(IFormula? data, int unit) => Run(nameof(Calculate), () => FormulaLogic.Calculate(data, unit));

    public IFormulaLogic CreateClientFormula() => Run(nameof(CreateClientFormula), FormulaLogic.CreateClientFormula)!;

    public void RegisterImpact<T, TContext>(IBaseImpactExecutor<T, TContext> executor)
        where T : class, IImpact
        where TContext : class, IImpactContext => Run(nameof(RegisterImpact), () => ImpactLogic.RegisterImpact(executor));

    public void UnregisterImpact(ImpactType id) => Run(nameof(UnregisterImpact), () => ImpactLogic.UnregisterImpact(id));

    public void RegisterFormula<T, TContext>(IBaseFormulaCalculator<T, TContext> calculator)
        where T : class, IFormula
        where TContext : class, IFormulaContext => Run(nameof(RegisterFormula), () => FormulaLogic.RegisterFormula(calculator));

    public void UnregisterFormula(FormulaType id) => Run(nameof(UnregisterFormula), () => FormulaLogic.UnregisterFormula(id));

    /// <summary>
    /// A false result doesn't prove that the condition was unmet, because a failed sandbox call
    /// returns false too.
    /// </summary>
    public bool ExecuteImpact(IImpact? impact, IImpactContext? context, bool checkCondition) =>
        Run(nameof(ExecuteImpact), () => ImpactLogic.ExecuteImpact(impact, context, checkCondition));

    /// <summary>
    /// The queries' counterpart of PreCommand in the command classes, which sets accessors through
    /// the session module. It reads TechnicalLogic, so it can't run before the constructor has
    /// assigned that field.
    /// </summary>
    protected override void PreCall()
    {
        base.PreCall();
        TechnicalLogic.SetAccessors();
    }
}
