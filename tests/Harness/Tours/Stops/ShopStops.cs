using Client.Screens.Meta;

namespace Harness.Tours;

/// <summary>Shop, wishes, tasks and the dialogs that tell where to get things.</summary>
internal static class ShopStops
{
    private const int Tin = 4011;

    [TourRoute]
    public static void Midgame(Tour tour)
    {
        tour.Start(new(NamedPlayer.Midgame));
        tour.Visit("counter", "shop", wayOut: null);
        tour.Visit("money-needed", "niche-good/price");
        tour.Player.Click("shop_offers");
        // The leaflets beside the chosen one lie behind it.
        tour.Stop("offers", allowed: "is covered by");
        tour.Visit("chests", "shop_chests", wayOut: null);
        tour.Visit("chest-reward", "chest_open", wayOut: "thank_you");
        tour.Leave("back");
        tour.Visit("daily-tasks", "daily-tasks", wayOut: "back");
        tour.Visit("achievements", "awards", wayOut: "back");
        tour.Visit("wishes", "wishes", wayOut: null);
        tour.Player.Click("wish_make");
        tour.Stop("wish-result", seconds: 6);
    }

    [TourRoute]
    public static void Late(Tour tour)
    {
        tour.Start(new(NamedPlayer.Late));
        tour.Visit("offer", "offers");
        tour.Visit<InfoMoneyModel>("info-energy", model => model.SetStamina(isShort: true));
        tour.Visit<InfoInventoryModel>("info-item", model => model.SetNeeded(Tin, 1));
        tour.Visit<OldInfoModel>("plain-info", model => model.SetData(Tin, OldInfoModel.DataType.Item));
    }
}
