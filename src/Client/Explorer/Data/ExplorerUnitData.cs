/*
 * Wraps a unit's static description and live record, and recomputes StateData whenever
 * ExplorerPosition reports a slot. Health is only read at that moment; a change of health alone
 * does not run UpdateState. Dispose ends the subscription.
 */
using Base;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Explorer;

/// <summary>Derives a unit's explorer state from its slot and health.</summary>
public sealed class ExplorerUnitData : IExplorerUnit, IDisposable
{
    private readonly IUnitDataClient _data;
    private readonly ObservableValue<UnitStateData> _state = new(new(UnitState.Reserve, -1));
    private readonly IDisposable _subscription;

    public ExplorerUnitData(IUnit staticData, IUnitDataClient data)
    {
        StaticData = staticData;
        _data = data;
        // Comes last, because UpdateState reads the health through _data.
        _subscription = data.ExplorerPosition.Subscribe(UpdateState);
    }

    public int Id => StaticData.Id;

    public IObservableValue<int> Level => _data.Level;

    public IObservableValue<bool> UnlockFamiliar => _data.FamiliarUnlock;

    public IObservableValue<float> CurrentHp => _data.CurrentHp;

    public IUnit StaticData { get; }

    public IObservableValue<UnitStateData> StateData => _state;

    public IObservableValue<int> GetMissionScorer(int missionId) => new ObservableValue<int>(0);

    public void Dispose() => _subscription.Dispose();

    private void UpdateState(int slot)
    {
        if (slot >= 1)
        {
            _state.Value = new(UnitState.Live, slot);
        }
        else if (CurrentHp.Value > 0)
        {
            _state.Value = new(UnitState.Reserve, slot);
        }
        else if (_state.Value.State == UnitState.Live)
        {
            // Only a unit that was Live can die: going from slot 2 to 0 without health gives
            // Death. A unit that starts at slot 0 without health matches no branch and keeps the
            // initial Reserve with slot -1.
            _state.Value = new(UnitState.Death, slot);
        }
    }
}
