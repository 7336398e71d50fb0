using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Modules;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic;

/// <summary>The rules behind the commands of one context.</summary>
public sealed class InternalModules
{
    public readonly BattleModule BattleModule;
    public readonly StartSessionModule StartSessionModule;

    public InternalModules(InternalAccessors accessors, InternalAdditionalLogics additionalLogics, InternalElementsContainer container, IServerAPI? api)
    {
        var (battle, explorer, units) = (accessors.BattleAccessor, accessors.ExplorerAccessor, accessors.UnitsAccessor);
        var logics = additionalLogics;

        BattleModule = BattleModule.CreateClient(
            battle, explorer, units, logics.ContextLogic, logics.ImpactController, logics.TriggerLogic, logics.BattleLogic, logics.BuffLogic);
        StartSessionModule = StartSessionModule.CreateClient(accessors.SettingsAccessor, logics.TechnicalLogic);
    }
}
