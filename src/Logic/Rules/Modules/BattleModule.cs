/*
 * Declares the battle module and the static factory that creates it for the client; the module has
 * no fields, so every call returns a new, independent instance.
 */
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>The turns of a battle.</summary>
[LogicElement(ElementType.Module)]
public sealed class BattleModule
{
    public static BattleModule CreateClient(
        BattleAccessor battle, ExplorerAccessor explorer, UnitsAccessor units, ContextLogic contextLogic, ImpactController impacts, TriggerLogic triggerLogic,
        BattleLogic battleLogic, BuffLogic buffLogic) => new();
}
