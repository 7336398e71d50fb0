using Base;
using RiziVuder.Logic.Static;

namespace Client.Battle;

/// <summary>The observable view of the running battle.</summary>
public interface IBattleData
{
    /// <summary>The team's units without the assist.</summary>
    IObservableList<IUnitBattleData> Units { get; }

    IUnitBattleData? UnitAssist { get; }

    /// <summary>Every wave brings a new collection of mobs.</summary>
    IObservableValue<CurrentWave> Mobs { get; }

    /// <summary>The foes that the next wave will bring; empty in the last one.</summary>
    IReadOnlyList<IMob> NextWave { get; }

    /// <summary>Follows the common mana scorer. The mana that abilities spend is the explorer data's.</summary>
    IObservableValue<int> Mana { get; }

    int MaxMana { get; }

    string? Formation { get; }

    string? Description { get; }

    /// <summary>The enemies still to be beaten, later waves included.</summary>
    int LiveEnemies { get; }

    /// <summary>The enemies of all waves, and those that were summoned.</summary>
    int CountEnemies { get; }

    /// <summary>The enemies that later waves will bring.</summary>
    int WaitingEnemies { get; }

    IAbilityActionInfo GetAbilityActionInfo(int id);

    IBuff GetBuffInfo(int id);
}
