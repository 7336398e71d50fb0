/*
 * Builds one GachaItemModel for each gacha in the design data and passes refreshes on to one or
 * all of them. The set is fixed until disposal; whether a gacha is on offer is read from its state
 * at each enumeration.
 */
using Engine.Loop;
using RiziVuder.Data;
using TurnBasedLogic.Core;

namespace Client.Models;

/// <summary>Owns the model of every gacha.</summary>
public sealed class GachaModel(ModelHelper helper, GameLoop loop, HostEnvironment environment) : IGachaModel, IDisposable
{
    private readonly Dictionary<int, GachaItemModel> _gachaItems =
        helper.Static.InventoryStatic.GachaItems.Keys.ToDictionary(id => id, id => new GachaItemModel(id, helper, loop, environment));

    public IEnumerable<int> AvailableItems => _gachaItems.Where(gacha => gacha.Value.State.Value != GachaState.Disable).Select(gacha => gacha.Key);

    public IGachaItemModel Get(int id) => _gachaItems[id];

    public void RefreshPrice(int id) => _gachaItems[id].InvokeRefresh();

    public void RefreshAll() => ForEach(gacha => gacha.InvokeRefresh());

    /// <summary>
    /// Each gacha's preview runs its impact twice in the sandbox.
    /// </summary>
    public void RefreshDrops() => ForEach(gacha => gacha.InvokeRefreshDrop());

    public IEnumerable<int> GetForItem(int id, DropType drop)
    {
        // An unknown money id gives a test that matches nothing, so the result is empty.
        var matches = helper.MatchDrop(id, drop);
        return AvailableItems.Where(gachaId => _gachaItems[gachaId].PossibleDrop.Any(matches));
    }

    public void Dispose()
    {
        // Comes before clearing, as each model must still detach from the helper and stop its
        // countdowns.
        ForEach(gacha => gacha.Dispose());
        _gachaItems.Clear();
    }

    private void ForEach(Action<GachaItemModel> action)
    {
        foreach (var gacha in _gachaItems.Values)
        {
            action(gacha);
        }
    }
}
