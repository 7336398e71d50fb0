/*
 * Owns one UnitModel for each unit of the design data, plus a separate one for the current assist
 * unit. The roster models live as long as the collection and follow their records themselves,
 * while the assist model is replaced on each change of the assist. Queries about items and money
 * are answered by asking the models, so they reflect the state at the time of the call.
 */
using Base;
using Client.Framework.App;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.State;

namespace Client.Models;

/// <inheritdoc cref="IUnitsModel"/>
public sealed class UnitsModel : IUnitsModel, IDisposable
{
    /// <summary>
    /// Sets the order of the ids that GetUnitAbilities returns; abilities of a type not listed here
    /// are left out.
    /// </summary>
    private static readonly AbilityType[] AbilityTypes = [AbilityType.BaseAttack, AbilityType.UpgradeAttack, AbilityType.Ultimate, AbilityType.Passive];

    private readonly Dictionary<int, UnitModel> _units = [];
    private readonly ModelHelper _helper;
    private readonly GameLoop _loop;
    private readonly IDisposable _assistSubscription;
    private UnitModel? _assist;

    public UnitsModel(ModelHelper helper, GameLoop loop)
    {
        _helper = helper;
        _loop = loop;
        foreach (var id in helper.Static.UnitsStatic.Units.Keys)
        {
            _units[id] = new UnitModel(helper, loop, id, isAssist: false);
        }

        // Delivers the current assist at once, so _helper and _loop must be set before.
        _assistSubscription = helper.State.UnitsState.Assist.Subscribe(SetAssist);
    }

    private IEnumerable<UnitModel> Owned => _units.Values.Where(unit => unit.Data is { Stars.Value: > 0 });

    public IUnitModel Get(int id)
    {
        if (_assist?.Unit.Id == id)
        {
            return _assist;
        }

        if (_units.TryGetValue(id, out var unit))
        {
            return unit;
        }

        ErrorUtility.Error($"Unit id = {id} is missing", LogSystemType.Default);
        return new MissingUnitModel(id);
    }

    public IEnumerable<int> GetUnitAbilities(int unitId, bool needNoVisability)
    {
        // Hidden abilities drop out here, so needNoVisability cannot bring them back. A type
        // without abilities yields an empty group, not an error.
        var byType = _helper.Static.UnitsStatic.Abilities.Values
            .Where(ability => ability.Params?.UnitId == unitId && !ability.IsHidden)
            .ToLookup(ability => ability.Params!.Mode);
        var ids = new List<int>();
        foreach (var type in AbilityTypes)
        {
            var visible = byType[type].FirstOrDefault(ability => _helper.Logic.CheckUnit(ability.Visibility, unitId));
            if ((visible ?? (needNoVisability ? byType[type].FirstOrDefault() : null)) is { } shown)
            {
                ids.Add(shown.Id);
            }
        }

        return ids;
    }

    public IEnumerable<int> GetUserUnits(bool isNullStars) => _units.Keys;

    public HashSet<int> GetNeededItems() => [.. Owned.SelectMany(unit => unit.CurrentItems)];

    /// <summary>
    /// IsNeeded is false when the item belongs to another step, or is already worn or held.
    /// </summary>
    public IEnumerable<(int UnitId, bool IsNeeded)> GetUnitsForItem(int id) =>
        Owned.Where(unit => unit.AllEquipmentItems.Contains(id)).Select(unit => (unit.Unit.Id, unit.CurrentItems.Contains(id)));

    /// <summary>
    /// Unlike Owned, this includes units known only by their shards.
    /// </summary>
    public IEnumerable<(int UnitId, bool IsNeeded)> GetUnitsForMoney(int id) =>
        _units.Values.Where(unit => unit.Data != null && unit.AllMoneys.Contains(id)).Select(unit => (unit.Unit.Id, unit.CurrentMoneys.Contains(id)));

    public void Dispose()
    {
        // Ending the subscription first keeps a late assist change from creating a model that
        // nobody disposes. The helper goes last, because the models still detach from it.
        _assistSubscription.Dispose();
        SetAssist(null);
        foreach (var unit in _units.Values)
        {
            unit.Dispose();
        }

        _units.Clear();
        _helper.Dispose();
    }

    private void SetAssist(IUnitDataClient? assist)
    {
        // The argument supplies only the id; the new model reads its record from the state's
        // Assist value.
        _assist?.Dispose();
        _assist = assist == null ? null : new UnitModel(_helper, _loop, assist.Id, isAssist: true);
    }
}
