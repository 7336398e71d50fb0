using Base;
using RiziVuder.Logic.Static;

namespace Client.Battle;

/// <summary>A unit of the team, or the assist, in the running battle.</summary>
public interface IUnitBattleData
{
    int BattleId { get; }

    int Id { get; }

    IUnit StaticData { get; }

    IAblilityBattleData[] Abilities { get; }

    IObservableList<IBuffBattleData> Buffs { get; }

    int MaxHp { get; }

    int Stregth { get; }

    int Initiative { get; }

    int AttackMana { get; }

    int DefenceMana { get; }

    /// <summary>A whole number. Notifies of every hit, also one that changes nothing.</summary>
    IObservableValue<float> CurrentHp { get; }
}
