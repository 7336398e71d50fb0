using Base;
using RiziVuder.Logic.Static;

namespace Client.Explorer;

/// <summary>One of the player's units during a run.</summary>
public interface IExplorerUnit
{
    int Id { get; }

    IObservableValue<int> Level { get; }

    IObservableValue<bool> UnlockFamiliar { get; }

    IObservableValue<int> GetMissionScorer(int missionId);

    IObservableValue<float> CurrentHp { get; }

    IUnit StaticData { get; }

    /// <summary>Gets a new object at every change of slot, even if the state stays the same.</summary>
    IObservableValue<UnitStateData> StateData { get; }
}
