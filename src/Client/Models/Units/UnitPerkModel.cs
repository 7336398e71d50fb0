using Base;
using Client.Framework.Widgets;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Models;

/// <summary>Lights the badge of a perk while its next star is allowed and the player can pay for it.</summary>
public sealed class UnitPerkModel : IDisposable
{
    private readonly DisposableList _subscriptions = [];
    private readonly ModelHelper _helper;
    private readonly IUnitDataClient _data;
    private readonly IPerk _perk;
    private readonly IObservableValue<int?> _stars;

    public UnitPerkModel(ModelHelper helper, IUnitsStateClient state, int unitId, int perkId)
    {
        _helper = helper;
        _data = state.Units.First(unit => unit.Id == unitId);
        _perk = state.StaticStatic.Perks[perkId];
        _stars = _data.GetPerkStarsProperty(perkId);
        _subscriptions.Add(_stars.Subscribe(_ => Refresh()));
        _subscriptions.Add(_data.Stars.SubscribeToChanges(_ => Refresh()));
        _helper.Update += OnScorerChanged;
    }

    public void Dispose()
    {
        _helper.Update -= OnScorerChanged;
        _subscriptions.Dispose();
    }

    private void OnScorerChanged()
    {
        if (_stars.Value != null)
        {
            Refresh();
        }
    }

    private void Refresh() => _helper.SetBadge(CanRaise(), CounterNodeId.Unit, _data.Id, CounterNodeId.Perk, _perk.Id);

    // The same test as in the perk window, so the badge never points at a button that is not there.
    private bool CanRaise() =>
        _stars.Value is { } stars
        && stars < _perk.MaxLevel()
        && _perk.Rarities.WithStars(stars) is { } step
        && _data.Stars.Value >= step.UpgradeRestriction
        && _helper.GetAvailablePrice(_data.Id, [.. step.Prices.Values]);
}
