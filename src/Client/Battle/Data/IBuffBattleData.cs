using Base;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Battle;

/// <summary>A buff on a battle member or on the whole team.</summary>
public interface IBuffBattleData
{
    IBuff StaticData { get; }

    IReadOnlyList<BuffType> BuffTypes { get; }

    IObservableValue<int> CountStack { get; }
}
