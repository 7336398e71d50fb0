/*
 * Builds one template over a running game and fills its widgets, which are found by object name,
 * from that game's data. The constructor creates the canvas and the template, then enters the game
 * loop once to inject services, run the Fill methods and set the counter of the badge. Callbacks
 * add a short text to Events, so a caller can read back what a widget reported. Data is picked by
 * position or by the first match, so the game's tables must hold enough entries.
 */
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Models;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using Systems.Counters;
using Systems.Counters.Core;

namespace Harness;

/// <summary>Shows every shared widget over a running game, filled with that game's data.</summary>
public sealed class WidgetGallery
{
    private const string LongText = "A tooltip wraps a long text, stays on the screen and leaves its own control free.";

    private readonly ViewDataHandler _data;
    private readonly SceneObject _root;

    public WidgetGallery(OffscreenGame game)
    {
        _data = game.Services.Resolve<ViewDataHandler>();
        var canvas = new SceneObject("Gallery", null, new RectTransform());
        // Over the hall and under the dialogs that the widgets open.
        canvas.Add(new UiCanvas { SortingOrder = 10 });
        // The template must exist before the loop is entered, since the Fill methods look up their
        // widgets below this root.
        _root = game.Content.Templates.Create("preview/widget-gallery", canvas)!;
        game.Loop.Enter(() =>
        {
            game.Services.SetInjectGameObject(_root);
            FillPrices();
            FillDrops();
            FillValues();
            FillTooltips();
            FillLists();
            // The name given here is also the last node of the Badge id whose value is set next;
            // the two have to stay equal.
            Get<ViewInitNotification>("badge").Init("gallery");
            game.Services.Resolve<ICounterService>().SetValue(Badge, 3);
        });
    }

    public static ICounterId Badge => CounterCreator.Builder.AddNode(nameof(CounterNodeId.None)).AddNode("gallery").Build();

    /// <summary>What the widgets have reported through their callbacks.</summary>
    public List<string> Events { get; } = [];

    /// <summary>The price behind the buttons "cheap", "dear" and "mixed".</summary>
    public IPrice Price => Prices.First();

    /// <summary>
    /// Evaluated anew on each use, in the order of the goods, so Price is the first price of the
    /// first good that has one.
    /// </summary>
    private IEnumerable<IPrice> Prices => _data.Goods.Values.SelectMany(good => good.Price.Values);

    private IUnit[] Units => [.. _data.UnitStatic.Units.Values];

    private IMoney[] Moneys => [.. _data.Scorers.StaticStatic.Moneys.Values];

    private IInventory[] Items => [.. _data.Inventory.StaticStatic.Inventories.Values];

    /// <summary>
    /// Hidden widgets are found too. One object can answer to several types: "drum" is asked for
    /// both as a container and as a scroller. A missing name or type makes First throw.
    /// </summary>
    public T Get<T>(string id)
        where T : Component => _root.GetAllInChildren<T>(includeInactive: true).First(component => component.Object.Name == id);

    private void FillPrices()
    {
        // A price in a second currency; First throws if every good costs the same kind of money.
        var other = Prices.First(price => price.MoneyType != Price.MoneyType);
        Set("free", [], 1);
        Set("cheap", [Price], 1);
        Set("dear", [Price], 10_000);
        // Three entries in two currencies, so the first currency appears twice in one price.
        Set("mixed", [Price, other, Price], 3);
        Get<PriceComponent>("disabled").SetData(Price, isInteracteble: false, null);

        // The id is both the widget's name and the text its callback reports, so "cheap" adds
        // "cheap" to Events.
        void Set(string id, IPrice[] prices, int count) => Get<PriceComponent>(id).SetData(prices, count, true, () => Events.Add(id));
    }

    private void FillDrops()
    {
        // Covers a large sum, a zero amount, several of an item, a single item and a shard. Moneys
        // are passed by ScorerId here, while the "scorer" widget below takes a money's Id.
        DropEntry[] drops =
        [
            new(Moneys[0].ScorerId, DropType.Money, 12_345),
            new(Moneys[1].ScorerId, DropType.Money, 0),
            new(Items[0].Id, DropType.Inventory, 2),
            new(Items[^1].Id, DropType.Inventory, 1),
            new(Units[0].Id, DropType.Shard, 10),
        ];
        Get<SimpleContainerHandler>("rewards").SetArrayData(
            drops, (index, item) => item.GetItemComponent<DropComponent>().SetData(drops[index].Id, drops[index].Type, drops[index].Count));
        Get<DropComponent>("needed").SetData(Items[1].Id, DropType.Inventory, 1);
        Get<DropComponent>("needed").SetNeeded(true);
        // This is the highest fixed index used on the items, so the inventory table needs at least
        // three entries.
        Get<DropViewComponent>("bare").SetData(4, Items[2].IconOrvanId, Items[2].BackOrvanId);
        Get<InventoryItemView>("owned").SetItemData(Items[0].Id);
        Get<ScorerWidget>("scorer").SetData(Moneys[1].Id);
    }

    private void FillValues()
    {
        // Read as seconds, the three durations are 2 min 5 s, 1 h 6 min 40 s and 1 day 1 h 30 s,
        // so each reaches the unit its widget is named after.
        Get<TimeComponent>("minutes").SetDuration(125);
        Get<TimeComponent>("hours").SetDuration(4000);
        Get<TimeComponent>("day").SetDuration(90_030);
        Get<TimeComponent>("countdown").SetDuration(3, () => Events.Add("countdown"));
        Get<StarsComponent>("stars").SetData(5, 2, StarsComponent.State.Brown);
        Get<StarsComponent>("next-star").SetData(5, 2, StarsComponent.State.SingleYellow);
        Get<StarsComponent>("all-stars").SetData(3, 3, StarsComponent.State.Brown);
        var stat = _data.BattleSettings.BattleParams.Values.First();
        Get<StatViewComponent>("stat").SetData(stat.Title, stat.Description, stat.OrvanId).SetValue(42).SetUpgrade(3);
        Get<UpdateTextComponent>("typed").SetText(20, Units[0].Description);
    }

    private void FillTooltips()
    {
        // The unit comes from _data.Units, not from the static table behind the Units property.
        // Abilities without Params fail the first comparison, so the second one reads Params only
        // where it exists.
        var ability = _data.UnitStatic.Abilities.Values.First(one => one.Params?.Mode == AbilityType.Ultimate && one.Params.UnitId == _data.Units.Units[0].Id);
        Get<TooltipCreator>("ability").SetData<AbilityTooltip, AbilityTooltip.Data>(new(ability.Params!.UnitId, ability.Id));
        Get<TooltipCreator>("perk").SetData<PerkTooltip, PerkTooltip.Data>(new(_data.UnitStatic.Perks.Keys.First(), Charges: 2));
        Get<TooltipCreator>("help").SetData<HelpTooltip, HelpTooltipData>(new(LongText, "Show me", () => Events.Add("help")));
        // The objects are named tip-1 to tip-5, so the loop counts from 1 and includes 5.
        for (var tip = 1; tip <= 5; tip++)
        {
            Get<TooltipCreator>($"tip-{tip}").SetText(LongText);
        }
    }

    private void FillLists()
    {
        Get<SimpleContainerHandler>("list").SetArrayData(Units, (index, item) => Part<TextLabel>(item, "label").Text = Units[index].Title!);
        var drum = Get<SimpleContainerHandler>("drum");
        drum.SetArrayData(Units, (index, item) => Part<Image>(item, "face").Picture = _data.GetIcon(Units[index].OrvanId, ResourceType.Portrait));
        // The container is filled first because the scroller is handed the items it made.
        Get<BarabanScroller>("drum").Init(4, drum.Items);
        Get<CircleScroller>("wheel").Init(3, 1, index => Events.Add($"wheel {index}"));
        Get<ComboContainer>("combo").Init(id => Events.Add($"combo {id}"));
        Get<ComboContainer>("combo").Refresh([.. Units.Take(3).Select(unit => new ComboItem(unit.Id, unit.Title!))], 0);

        // Searches only below the given list item, because the same child name occurs in each item
        // of the container.
        static T Part<T>(IInitItemView item, string id)
            where T : Component => item.GetItemComponent<ItemView>().Object.GetAllInChildren<T>().First(part => part.Object.Name == id);
    }
}
