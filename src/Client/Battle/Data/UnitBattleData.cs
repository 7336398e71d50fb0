/*
 * Shows a unit of the running battle by adding its static data and the abilities it can use to the
 * stats, health and buffs kept by the base class.
 */
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Battle;

/// <inheritdoc cref="IUnitBattleData"/>
public sealed class UnitBattleData : MemberBattleData, IUnitBattleData
{
    public UnitBattleData(int id, IMemberBattleDataClient member, IStateData data, ILogicAPI logic)
        : base(member, data)
    {
        BattleId = id;
        StaticData = data.UnitsState.UnitsStatic[member.StaticId];
        // Passive abilities are listed unchecked; the others must pass CheckUnit for this battle
        // id when the view is built.
        Abilities = [.. ListAbilities(id, logic).Where(ability => ability.Mode == AbilityType.Passive || logic.CheckUnit(ability.Ability.Actable, id))];
    }

    public int BattleId { get; }

    public int Id => StaticData.Id;

    public IUnit StaticData { get; }

    public IAblilityBattleData[] Abilities { get; }

    public int AttackMana => 0;

    public int DefenceMana => 0;
}
