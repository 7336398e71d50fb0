using Base;
using RiziVuder.Logic.Static;

namespace Client.Battle;

/// <summary>An enemy in the running battle.</summary>
public interface IMobBattleData
{
    /// <summary>The enemy's number in this battle; 0 is valid.</summary>
    int Id { get; }

    IMob StaticData { get; }

    IAblilityBattleData[] Attacks { get; }

    IObservableList<IBuffBattleData> Buffs { get; }

    /// <inheritdoc cref="IUnitBattleData.CurrentHp"/>
    IObservableValue<float> CurrentHp { get; }

    int MaxHp { get; }

    int Stregth { get; }

    int Initiative { get; }

    /// <summary>The place in the formation, from 1.</summary>
    int Position { get; }

    /// <summary>The mob has fled.</summary>
    bool IsLeave { get; set; }
}
