/*
 * Builds the command modules of one context from its accessors, logics and container data. The
 * constructor reads each shared dependency once and hands the same instance to each module that
 * needs it. No module receives another module, so they can cooperate only through those shared
 * objects, and their creation order is not dictated by their arguments.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Modules;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic;

/// <summary>The modules that implement one context's commands.</summary>
public sealed class InternalModules
{
    public readonly ActivationModule ActivationModule;
    public readonly AutowinModule AutowinModule;
    public readonly BattleModule BattleModule;
    public readonly CheatModule CheatModule;
    public readonly ChestModule ChestModule;
    public readonly CutSceneModule CutSceneModule;
    public readonly EquipmentModule EquipmentModule;
    public readonly ExplorerProgressModule ExplorerProgressModule;
    public readonly GachaModule GachaModule;
    public readonly SettingsModule SettingsModule;
    public readonly ShopModule ShopModule;
    public readonly StartSessionModule StartSessionModule;
    public readonly StorageModule StorageModule;
    public readonly TasksModule TasksModule;
    public readonly UnitProgressModule UnitProgressModule;

    /// <summary>
    /// Modules keep what they are given here, so the accessors and the additional logics must
    /// already expose their members when this runs.
    /// </summary>
    public InternalModules(InternalAccessors accessors, InternalAdditionalLogics additionalLogics, InternalElementsContainer container, IServerAPI? api)
    {
        var (battle, explorer, inventory) = (accessors.BattleAccessor, accessors.ExplorerAccessor, accessors.InventoryAccessor);
        var (player, scorers, settings) = (accessors.PlayerAccessor, accessors.ScorersAccessor, accessors.SettingsAccessor);
        var (shop, tasks, units) = (accessors.ShopAccessor, accessors.TaskAccessor, accessors.UnitsAccessor);
        // Impacts come from the additional logics, unlike conditions and formulas, which the
        // accessors own.
        var (conditions, formulas, impacts) = (accessors.ConditionController, accessors.FormulaController, additionalLogics.ImpactController);
        var logics = additionalLogics;
        var data = container.Data;

        // The field shares its name with its type, and C# binds this call to the static factory,
        // so the field still being null does no harm.
        ActivationModule = ActivationModule.CreateClient(formulas, impacts, explorer, scorers, player, units, logics.ApplyChangeLogic);
        // Factories differ in argument order: impacts precede formulas here but follow them for
        // ActivationModule, so check the signature before copying a list.
        AutowinModule = AutowinModule.CreateClient(impacts, formulas, explorer, scorers, logics.ExplorerLogic);
        BattleModule = BattleModule.CreateClient(
            battle, explorer, units, logics.ContextLogic, impacts, logics.TriggerLogic, logics.BattleLogic, logics.BuffLogic);
        // Spans the most state areas, and is the one module given the log accessor.
        CheatModule = CheatModule.CreateClient(
            units, scorers, battle, inventory, player, explorer, accessors.LogAccessor, settings, logics.ExplorerLogic, logics.BattleLogic,
            logics.ContextLogic, impacts, logics.DropLogic, logics.ScorersLogic);
        ChestModule = ChestModule.CreateClient(inventory, logics.DropLogic, formulas, impacts, data);
        CutSceneModule = CutSceneModule.CreateClient(accessors.CutSceneAccessor, impacts, logics.ApplyChangeLogic);
        EquipmentModule = EquipmentModule.CreateClient(inventory, scorers, units, impacts, formulas);
        ExplorerProgressModule = ExplorerProgressModule.CreateClient(
            explorer, logics.DropLogic, units, settings, scorers, battle, logics.ExplorerLogic, formulas, impacts);
        // Conditions go only to this module and ShopModule.
        GachaModule = GachaModule.CreateClient(scorers, inventory, units, explorer, logics.DropLogic, impacts, conditions, formulas, data);
        SettingsModule = SettingsModule.CreateClient(settings, scorers, impacts);
        ShopModule = ShopModule.CreateClient(scorers, shop, logics.ShopLogic, logics.DropLogic, formulas, impacts, conditions, data);
        // Shares the battle, shop and explorer logics with the modules for those areas, so both
        // sides work through the same instances.
        StartSessionModule = StartSessionModule.CreateClient(
            battle, player, units, explorer, settings, shop, tasks, logics.TechnicalLogic, logics.BattleLogic, logics.ShopLogic, logics.ExplorerLogic,
            formulas, impacts, data, inventory);
        // The only module built without impacts; it gets just two accessors and no logic.
        StorageModule = StorageModule.CreateClient(scorers, inventory);
        TasksModule = TasksModule.CreateClient(tasks, logics.ScorersLogic, logics.DropLogic, formulas, impacts);
        UnitProgressModule = UnitProgressModule.CreateClient(units, scorers, battle, player, formulas, impacts);
    }
}
