/*
 * Stands in for a unit whose id has no model, so that a caller of UnitsModel.Get can read lists,
 * flags and steps without a null check. Queries answer with empty, zero, null or blank values;
 * only Unit throws, because there is no design record to return.
 */
using Base;
using Client.Framework.App;
using Gui;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>The null object for a unit id that the design data lack.</summary>
internal sealed class MissingUnitModel(int id) : IUnitModel
{
    /// <summary>
    /// One blank step answers both rarity lookups, whatever star count is asked for.
    /// </summary>
    private readonly ErrorStaticEntity _record = new();

    public IUnit Unit => throw new ClientException($"Unit id = {id} has no design record");

    public IUnitDataClient? Data => null;

    public int[] AbilityIds => [];

    /// <summary>
    /// Empty, not null, since null would tell a reader that a rebuild is pending.
    /// </summary>
    public IObservableValue<IReadOnlyList<int>?> EquipmentItems { get; } = new ObservableValue<IReadOnlyList<int>?>([]);

    public IRarity? NextRarity => null;

    public int CountStars => 0;

    public bool IsEquipmentMax => false;

    public bool CanRaiseStars => false;

    public bool CanRaiseEquipment => false;

    public IObservableValue<AbilityData> GetAbility(int abilityId) => new ObservableValue<AbilityData>(new(0, 0, 0));

    public IObservableValue<EquipmentData> GetEquipmentData(int slot) => new ObservableValue<EquipmentData>(new(false, false));

    public int GetMaxEquipmentRarity() => 0;

    public IRarity GetRarity(int stars) => _record;

    public IRarity GetEquipmentRarity(int stars) => _record;

    public IEquipment? GetEqupment(int stars, int slot) => null;

    public IEnumerable<int> GetPerks() => [];
}
