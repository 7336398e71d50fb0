/*
 * Keeps an observable record for each perk of the chosen unit, made of the perk's stars, their
 * maximum and the unit's stars. SetData rebuilds the set and has to run before GetPerk is used.
 * After that, a change in a perk's stars replaces its record, which is how a purchase made through
 * UpgradePerk reaches the observers.
 */
using Base;
using Client.Framework.App;
using Client.Models;

namespace Client.Screens.Units;

/// <summary>A perk's stars, the most it can have, and the stars of its unit.</summary>
public sealed record PerkModelData(int Stars, int MaxLevel, int UnitStars);

/// <summary>The window model for buying stars of a unit's perks.</summary>
public sealed class UnitUpgradePerkModel : UnitWindowModel<UnitUpgradePerkModel>
{
    private readonly Dictionary<int, ObservableValue<PerkModelData>> _items = [];
    private ViewDataHandler _handler = null!;

    public int[] PerkIds { get; private set; } = [];

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    public override void SetData(int id)
    {
        base.SetData(id);
        // Ends the former unit's subscriptions before its records are dropped.
        Disposables.Dispose();
        _items.Clear();
        PerkIds = [.. _handler.UnitsModel.Get(id).GetPerks()];
        foreach (var perkId in PerkIds)
        {
            var stars = Unit.GetPerkStarsProperty(perkId);
            var item = _items[perkId] = new ObservableValue<PerkModelData>(Read(perkId, stars.Value));
            Disposables.Add(stars.SubscribeToChanges(value => item.Value = Read(perkId, value)));
        }
    }

    /// <summary>
    /// Throws for a perk that is not in PerkIds, because the dictionary has no entry for it.
    /// </summary>
    public IObservableValue<PerkModelData> GetPerk(int perkId) => _items[perkId];

    public void UpgradePerk(int perkId) => Commands.PerkUpgrateRarity(Id, perkId);

    /// <summary>
    /// A perk without a star value counts as having 0 stars.
    /// </summary>
    private PerkModelData Read(int perkId, int? stars) => new(stars ?? 0, _handler.GetPerk(perkId).MaxLevel(), Unit.Stars.Value);
}
