/*
 * Stops at the shop, the wishes, the tasks, the quick runs and the info dialogs, with each route
 * starting its own player. Where a stop needs a balance, a counter or content that the player
 * lacks, the route makes it: SetMoney and SetScorers send commands inside the game loop, while
 * PrepareState and PrepareDesign change the state and the design JSON of the game to be started.
 * The steps depend on their order, because a window left open or a sum set earlier is what the
 * next click meets.
 */
using Client.Framework.App;
using Client.Models;
using Client.Screens.Explorer;
using Client.Screens.Meta;
using Engine.Canvas;

namespace Harness.Tours;

/// <summary>Shop, wishes, tasks, quick runs, the rating and the dialogs that tell where to get things.</summary>
internal static class ShopStops
{
    private const int Bell = 111, Tin = 4011, RoadChest = 4102, Goran = 1902, Tilda = 1909, LostThings = 7002;
    /// <summary>
    /// These are ids of currencies, not of the counters that hold their balances. SetMoney finds
    /// each ScorerId through the static data.
    /// </summary>
    private const int CoinMoney = 601, InkMoney = 602, GemMoney = 603, StampMoney = 604;
    /// <summary>
    /// These are scorer ids already, so they go to SetScorers as they are.
    /// </summary>
    private const int FightsToday = 5041, RunsToday = 5042, FightsEver = 5051;

    /// <summary>More than anything costs.</summary>
    private const int Plenty = 9990;

    [TourRoute]
    public static void Shelves(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Midgame));
        // With every balance at zero, the click on a price leads to the money-needed dialog. The
        // balances are raised again before the next purchase, or "sold" would end in the same
        // dialog.
        SetMoney(player, 0);
        player.Click("shop");
        tour.Visit("counter", "group-tab", wayOut: null);
        tour.Visit("money-needed", "niche-good/price");
        SetMoney(player, Plenty);
        player.Click("group-tab", index: 1);
        tour.Stop("glass-shelf");
        tour.Visit("sold", "glass-good/price", wayOut: null);
        player.Click("shop_offers");
        // The leaflets beside the chosen one lie behind it.
        tour.Stop("offers", allowed: ["is covered by", "overlaps"]);
        player.Click("leaflet/price");
        tour.Stop("offer-reward", seconds: 2.5);
        tour.Leave("thank_you");
        tour.Visit("chests", "shop_chests", wayOut: null);
        player.Wheel("chest-row", -1);
        // The chests pass in front of Marfa and off the screen.
        tour.Stop("chests-scrolled", allowed: ["is cut", "is covered by", "overlaps", "off screen"]);
        // Turns the row back by the one notch it was scrolled, so that the chest to unlock is in
        // reach again.
        player.Wheel("chest-row", 1);
        tour.Visit("chest-unlocking", "chest_unlock", wayOut: null);
        player.Click("chest_open");
        tour.Stop("chest-reward", seconds: 2.5);
    }

    [TourRoute]
    public static void Tasks(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Midgame));
        player.Wait(1.5);
        // The counters are raised only once the hall is up, because the notice stop that follows
        // shows what this change sets off. The same values give the later task/claim click
        // something to claim.
        SetScorers(player, (FightsToday, 5), (RunsToday, 3), (FightsEver, 100));
        tour.Stop("task-notice", seconds: 1);
        tour.Visit("daily-tasks", "daily-tasks", wayOut: null);
        tour.Visit("task-claimed", "task/claim", wayOut: "back");
        tour.Visit("achievements", "awards", wayOut: "back");
    }

    [TourRoute]
    public static void Wishes(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Late));
        SetMoney(player, Plenty);
        tour.Visit("wishes", "wishes", wayOut: null);
        ShowChances(tour, "wish-chances");
        player.Click("wish_make");
        tour.Stop("wish-result", seconds: 3);
        tour.Leave("thank_you");
        tour.Stop("wishes-for-stamps", seconds: 4);
        player.Click("ten");
        tour.Stop("ten-wishes", seconds: 4.5);
        tour.Leave("thank_you");
        tour.Visit("lost-things", "w2/medal", wayOut: null);
        ShowChances(tour, "lost-things-chances");
    }

    /// <summary>States that the shipped design data or a simulated player never reach.</summary>
    [TourRoute]
    public static void Rare(Tour tour)
    {
        // PrepareState edits the player and PrepareDesign edits the content, and the stops below
        // lean on both: no chests, no offers, and a wish that brings Tilda.
        var player = tour.Start(new(NamedPlayer.Midgame)
        {
            PrepareState = game =>
            {
                // The chest being unlocked is kept apart from the list of chests, so both are
                // emptied for the "no-chests" stop.
                game.Rules.InventoryAccessor.State.ChestProgress = null;
                game.Rules.InventoryAccessor.State.Chests.Clear();
                // The lookup must find Tilda. Level 0 without stars is the state of a traveller
                // who has not joined, and the nine shards are topped up by the wish prepared
                // below.
                var tilda = game.Rules.UnitsAccessor.FindUnit(Tilda)!;
                tilda.Level = 0;
                tilda.Stars = 0;
                tilda.Shards = 9;
            },
            PrepareDesign = design =>
            {
                design["offers"]!["7101"]!["common"] = true;
                design["offers"]!["7102"]!["common"] = true;
                // Wish 7001 gets Tilda as its bonus and pays out her shards. The copied nodes go
                // through DeepClone because a JsonNode can have only one parent, and assigning one
                // that already sits in the tree throws.
                var wish = design["gacha"]!["7001"]!;
                wish["bonus_unit_id"] = Tilda;
                wish["bonus_quantity"] = wish["default_priority"]!.DeepClone();
                // The sealed chest holds shards of Tilda.
                wish["impact"] = design["items"]!["4103"]!["impact_unit"]!.DeepClone();
            },
        });
        player.Click("shop");
        tour.Visit("no-offers", "shop_offers", wayOut: null);
        tour.Visit("no-chests", "shop_chests", wayOut: "back");
        tour.Visit("wish-event", "wishes", wayOut: null);
        player.Click("wish_make");
        // One wish plays through several scenes without a click in between, so the waits pick the
        // scene: the letter after 6.3 seconds, the traveller 3.5 seconds later. A change in the
        // length of the animation shifts both stops.
        tour.Stop("wish-letter", seconds: 6.3, allowed: "is covered by");
        tour.Stop("wish-traveller", seconds: 3.5);
        tour.Visit("wish-shines", "hello", wayOut: "thank_you");
        tour.Leave("back");
        ShowStorage(tour);
    }

    /// <summary>No wish is on offer, and a run brings one of everything.</summary>
    [TourRoute]
    public static void NothingAndEverything(Tour tour)
    {
        // Wish 7001 takes over the availability of 7002, which leaves a beginner with no wish on
        // offer. The node is cloned because it still belongs to 7002.
        var player = tour.Start(new(NamedPlayer.Beginner)
        {
            PrepareDesign = design => design["gacha"]!["7001"]!["availability"] = design["gacha"]!["7002"]!["availability"]!.DeepClone(),
        });
        tour.Visit("no-wishes", "wishes", wayOut: "back");

        var (finds, design) = (player.Game.Services.Resolve<DropCalculator>(), player.Game.Logic.Static);
        // Refresh comes before the commands, and the same finds object goes to the result window
        // after them, so the additions fall between the two. Each unit gets 3 shards, and each
        // item is set to a count of 2. The ids are spread into arrays because Array.ForEach takes
        // nothing else.
        player.Game.Loop.Enter(() =>
        {
            finds.Refresh();
            Array.ForEach([.. design.UnitsStatic.Units.Keys], id => player.Game.Logic.Commands.AddUnitShards(id, 3));
            Array.ForEach([.. design.InventoryStatic.Inventories.Keys], id => player.Game.Logic.Commands.SetItemValue(id, 2));
        });
        tour.Open<ExplorerResultModel>(window => window.Model.SetDrop(finds));
        tour.Stop("many-finds", seconds: 2.5);
        tour.Leave("collect");
    }

    [TourRoute]
    public static void Dialogs(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Late));
        tour.Visit("offer", "offers");
        tour.Open<OfferDialogModel>(window => window.Model.SetGacha(window, LostThings));
        tour.Stop("wish-offer");
        tour.Leave();
        tour.Visit<InfoMoneyModel>("info-energy", model => model.SetStamina(isShort: true));
        tour.Visit<InfoMoneyModel>("info-coin", model => model.SetMoney(CoinMoney, isShort: false));
        tour.Visit<InfoMoneyModel>("info-gem", model => model.SetMoneyNeeded(GemMoney, 6));
        tour.Visit<InfoMoneyModel>("info-stamp", model => model.SetMoneyNeeded(StampMoney, 6));
        tour.Visit<InfoInventoryModel>("info-chest", model => model.SetData(RoadChest, isShort: false));
        tour.Visit<InfoUnitModel>("info-traveller", model => model.SetNeeded(Tilda));
        tour.Visit<InfoUnitModel>("info-traveller-short", model => model.SetData(Goran, isShort: true));
        tour.Visit<OldInfoModel>("plain-info", model => model.SetNeeded(Tin, 2, OldInfoModel.DataType.Item));
        tour.Visit<OldInfoModel>("plain-download", model => model.SetDownload());
        // The dialog is opened anew for each pair. Five stars means a click on s5 and the stop
        // "rating-good", two stars a click on s2 and the stop "rating-bad".
        foreach (var (stars, name) in new[] { (5, "rating-good"), (2, "rating-bad") })
        {
            tour.Open<RateAppModel>();
            player.Click($"s{stars}");
            tour.Visit(name, "rating_rate");
        }
    }

    [TourRoute]
    public static void QuickRuns(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.Midgame));
        SetMoney(player, Plenty);
        // The window is opened straight for this stage, without the way over map and zone. It
        // stays open after the single run, so that "some" can go on from there until no tries are
        // left.
        tour.Open<AutowinModel>(window => window.Model.Init(Bell));
        tour.Stop("quick-run-choice");
        tour.Visit("quick-run-rewards", "one", wayOut: null);
        player.Click("some");
        // The third run finishes a daily task, whose notice stays three seconds.
        tour.Stop("quick-run-no-tries", seconds: 4);
        tour.Leave();
        tour.Open<InfoInventoryModel>(window => window.Model.SetNeeded(Tin, 1));
        tour.Stop("info-item");
        player.ScrollTo("stage-source/buy");
        tour.Stop("info-stages");
        tour.Visit("info-folded", "fold");
    }

    /// <summary>
    /// Expects the wish screen to be open. The same button is clicked twice, first to show the
    /// chances and then to put them away, so the caller goes on from the screen it had.
    /// </summary>
    private static void ShowChances(Tour tour, string name)
    {
        tour.Player.Click("about");
        tour.Stop(name, allowed: ["is covered by", "overlaps"]);
        tour.Player.Click("about");
    }

    // The storage has no row in ViewPaths, so its view is bound by hand.
    private static void ShowStorage(Tour tour)
    {
        var game = tour.Player.Game;
        var view = new TemplateStage(game).Show("Gui/Screens/StorageScreen");
        var screen = view.Get<StorageScreen>()!;
        var model = new StorageModel();
        // Nothing else injects into objects made by hand, so both get their services here, before
        // Bind brings them together.
        Array.ForEach<object>([model, screen], game.Services.GetDiObject<InjectionContainer>()!.Inject);
        // The view is changed inside the game loop. Its canvas overrides sorting with order 5000
        // to lie above the screens that are still open.
        game.Loop.Enter(() =>
        {
            view.Add(new UiCanvas { OverridesSorting = true, SortingOrder = 5000 });
            screen.Bind(model, () => { });
        });
        tour.Stop("storage");
    }

    /// <summary>Sets the balance of every currency, so that no price of the content changes what a stop shows.</summary>
    private static void SetMoney(TestPlayer player, int amount) => SetScorers(
        player,
        [.. from money in player.Game.Logic.Static.ScorerStatic.Moneys.Values where money.Id is CoinMoney or InkMoney or GemMoney or StampMoney select (money.ScorerId, amount)]);

    /// <summary>
    /// Sets values rather than adding to them, so calling it twice with the same pairs changes
    /// nothing more. The pairs are sent in their order within a single entry into the loop.
    /// </summary>
    private static void SetScorers(TestPlayer player, params (int Id, int Value)[] scorers) =>
        player.Game.Loop.Enter(() => Array.ForEach(scorers, scorer => player.Game.Logic.Commands.SetScorerValue(scorer.Id, scorer.Value)));
}
