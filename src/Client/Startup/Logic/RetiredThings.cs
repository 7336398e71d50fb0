using Client.Framework.App;
using Client.Services;
using Engine.Storage;
using RiziVuder.Logic;

namespace Client.Startup;

/// <summary>
/// Reports what the saved state has but the design data lack. It stays in the state, in case later design data know it again; everything
/// else skips it.
/// </summary>
internal static class RetiredThings
{
    /// <summary>The preference that lists the possessions of which the player has been told.</summary>
    private const string ToldKey = "retired";

    public static void Report(IClientLogicContext context, PreferenceStore preferences, Notices notices)
    {
        var (state, design) = (context.State, context.Static);
        var (inventory, shop) = (state.InventoryState, state.ShopState);
        List<string> possessions =
        [
            .. Find("unit", state.UnitsState.Units.Select(unit => unit.Id), design.UnitsStatic.Units),
            .. Find("item", inventory.Inventories.Keys.Concat(inventory.Chests.Values.Select(chest => chest.ItemId)), design.InventoryStatic.Inventories),
        ];
        var others = Find("wish", inventory.Gacha.Keys, design.InventoryStatic.GachaItems)
            .Concat(Find("good", shop.Groups.Values.SelectMany(group => group.CurrentSlots.Value?.Value ?? []).Select(slot => slot.GoodId), design.ShopStatic.Goods))
            .Concat(Find("shelf", shop.Groups.Keys, design.ShopStatic.GoodGroups))
            .Concat(Find("offer", shop.Offers.Keys, design.ShopStatic.Offers))
            .Concat(Find("task", state.TaskState.Tasks.Keys, design.TasksStatic.Tasks))
            .Concat(Find("stage", state.ExplorerState.Stages.Keys, design.ExplorerStatic.Stages));
        foreach (var thing in possessions.Concat(others))
        {
            ErrorUtility.SendError($"The saved {thing} is not in the design data and is skipped");
        }

        var told = string.Join(", ", possessions);
        if (told != preferences.GetText(ToldKey))
        {
            preferences.SetText(ToldKey, told);
            if (told != "")
            {
                notices.Add("notice_retired");
            }
        }
    }

    private static IEnumerable<string> Find<T>(string kind, IEnumerable<int> ids, IReadOnlyDictionary<int, T> known) =>
        ids.Distinct().Where(id => !known.ContainsKey(id)).Select(id => $"{kind} {id}");
}
