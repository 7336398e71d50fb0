/*
 * Drives the widgets of a running game as a player would, by clicks, drags and waits, and checks
 * what is shown and which events were written. Most tests use the shared gallery, whose Events
 * list records what its controls did. The others build a small template with TemplateStage and
 * read its components directly. Changes to the game's state mostly go through Loop.Enter, and a
 * Wait afterwards runs the frames in which timers, animations and layout catch up. The nested
 * types at the end stand in for a store item, a context and an advert service.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Meta;
using Client.Services;
using Client.Story;
using Engine.Canvas;
using Engine.Objects;
using Harness;
using RiziVuder.Logic.Static;
using Systems.Counters.Core;

namespace Client.Tests.Framework.Widgets;

/// <summary>
/// xUnit creates a new instance for each test case, so no test sees the money, counters or events
/// that another one left behind.
/// </summary>
public sealed class WidgetTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor body, so the game is already running when the
    /// gallery is built in it.
    /// </summary>
    private readonly TestPlayer _player = TestPlayer.Start();
    private readonly WidgetGallery _gallery;

    public WidgetTests() => _gallery = new WidgetGallery(_player.Game);

    public void Dispose() => _player.Dispose();

    [Fact]
    public void APriceSumsItsMoneysAndFollowsWhatThePlayerOwns()
    {
        var data = _player.Game.Services.Resolve<ViewDataHandler>();
        var (money, cost) = (data.GetMoney(_gallery.Price.MoneyType), (int)data.Calculator.Calculate(_gallery.Price.Value));
        // The expected text is six times the calculated cost of the gallery's price, in the same
        // format as the label.
        Assert.Equal((cost * 2 * 3).ToUIString(postfix: true), _player.TextOf("mixed/first"));
        Assert.False(_player.CanClick("disabled"));

        _player.Click("free");
        _player.Click("dear");
        _player.Wait(0.5);
        // The newest window is last in LoadedWindows, so this is the dialog that the click on the
        // price too dear for the player has opened.
        var dialog = _player.Game.Services.Resolve<IGuiService>().Facade.LoadedWindows[^1].GetModel<InfoMoneyModel>()!;
        // The dialog asks only for the missing part: 10,000 times the cost, less what the player
        // owns.
        Assert.Equal((cost * 10_000) - data.GetScorer(money.ScorerId), dialog.Needed);
        // The refused click on "dear" has left no event.
        Assert.Equal(["free"], _gallery.Events);

        _player.Click("close");
        // The player now owns exactly the full price, which has to be enough for the second click
        // to succeed.
        _player.Game.Loop.Enter(() => _player.Game.Logic.Commands.SetScorerValue(money.ScorerId, cost * 10_000));
        _player.Click("dear");
        Assert.Equal(["free", "dear"], _gallery.Events);
    }

    [Fact]
    public void AnAdvertPriceShowsTheAdvertAndARealPriceFollowsItsAvailability()
    {
        var price = _gallery.Get<PriceComponent>("cheap");
        // The advert takes its id from the gallery's money, so looking up that money finds it.
        var advert = new Advert(_player.Game.Services.Resolve<ViewDataHandler>().GetMoney(_gallery.Price.MoneyType));
        var paid = new List<string>();
        price.Init(advert);
        _player.Game.Loop.Enter(() => price.SetData([_gallery.Price, _gallery.Price], 7, true, () => paid.Add("advert")));
        Assert.Equal(("7", true), (_player.TextOf("cheap"), _player.Sees("cheap/advert")));
        // The click only sends a request to the advert service. The payment callback waits until
        // the reward is granted.
        _player.Click("cheap");
        Assert.Empty(paid);
        // Assert.Single returns the request it found, and calling its Reward plays the part of an
        // advert watched to the end.
        Assert.Single(advert.Requests, request => request.Count == 7).Reward();

        // The same component changes from an advert to a store price. It starts unavailable, so it
        // shows its text but can't be clicked.
        var isAvailable = new ObservableValue<bool>(false);
        _player.Game.Loop.Enter(() => price.SetReal(new StoreItem("$1.99", isAvailable), () => paid.Add("store")));
        Assert.Equal(("$1.99", false), (_player.TextOf("cheap"), _player.CanClick("cheap")));
        // Changing the observable is enough to enable the button, without another SetReal.
        isAvailable.Value = true;
        _player.Click("cheap");
        // The second click adds "store" alone, so the callback of the advert price has been
        // replaced and not kept beside the new one.
        Assert.Equal(["advert", "store"], paid);
    }

    [Fact]
    public void AContextBadgeFollowsTheIdOfItsItem()
    {
        var counters = _player.Game.Services.Resolve<ICounterService>();
        // Only the chest with id 2 has a count. The badge below has None in the place of that id
        // and takes the id from the context on the card.
        counters.SetValue(CounterCreator.Builder.AddNode("Chest").AddNode("2").AddNode("Stars").Build(), 5);
        var root = new TemplateStage(_player.Game).ShowXml("""
            <area id="card"><news-badge id="news"><ViewContextNotification root="Chest None Stars" context="#card 1"/></news-badge></area>
            """);
        // The context has to be on the card before the badge is initialized by hand in the next
        // line. Its id starts at 1, for which no counter was set, so the badge is hidden at first.
        var id = root.Add(new Item()).Selected;
        root.GetInChildren<ViewContextNotification>(includeInactive: true)!.Init();
        Assert.False(_player.Sees("card/news"));

        // Id 2 leads to the counter Chest, 2, Stars with its value 5. Id 3 has no value again, so
        // the badge has to hide and not keep the old number.
        id.Value = 2;
        Assert.Equal("5", _player.TextOf("card/news"));
        id.Value = 3;
        Assert.False(_player.Sees("card/news"));
    }

    [Fact]
    public void AFixedScrollbarAppearsOnlyForTallContentAndMovesIt()
    {
        var root = new TemplateStage(_player.Game).ShowXml("""
            <area>
              <StaticScrollbar scrollRect="#view" scrollbar="#bar" sizeHandle="80"/>
              <scroll id="view" content="#content" size="300 320"><area id="content" size="300 200"/></scroll>
              <scrollbar id="bar" at="200 0"/>
            </area>
            """);
        var (view, bar) = (root.GetInChildren<ScrollView>()!, root.GetInChildren<Scrollbar>()!);
        _player.Wait(0.1);
        // Content 200 high fits into the view of 320, so there is nothing to scroll.
        Assert.False(bar.Object.IsActive);

        view.Content!.Height = 1000;
        _player.Wait(0.1);
        // The handle doesn't show the visible share, which would be 320 / 1000 = 0.32. The
        // template asks for a fixed handle with sizeHandle.
        Assert.Equal((true, 0.25f), (bar.Object.IsActive, bar.Size));

        // The drag is long enough to bring the handle to its end, where the normalized position is
        // 0.
        _player.DragFrom(_player.Sight.CenterOf(bar.Handle!.Object), new Vector2(0, 400));
        Assert.Equal(0, view.NormalizedPosition.Y, tolerance: 0.01);
    }

    [Fact]
    public void AVirtualListTellsTapsFromDragsAndADetectorReportsOnlyOutsideClicks()
    {
        var root = new TemplateStage(_player.Game).ShowXml("""
            <image id="all" color="plum" size="400 400">
              <SimpleStaticContainerHandler staticCount="2" container="#views"/>
              <SimplePool view="body"/>
              <OptimizedScrollView staticContainer="#all" container="#views"/>
              <SimpleOptimizedScrollViewController scrollView="#all" touchDragSensitivity="0.01"/>
              <OutsideClickDetector/>
              <column id="views"/>
            </image>
            """);
        var events = new List<string>();
        var controller = root.Get<SimpleOptimizedScrollViewController>()!;
        // The three sources write into one list, so their order can be checked as well as their
        // number.
        controller.IsDrag.Add(isDragging => events.Add($"drag {isDragging}"));
        controller.PointerUp.Add(_ => events.Add("tap"));
        root.Get<OutsideClickDetector>()!.OnOutsideClick += () => events.Add("outside");
        root.Get<SimpleStaticContainerHandler>()!.SetData(Enumerable.Range(0, 10), (_, _) => { }, _ => { });

        // A movement of 40 stays below what counts as a drag: it is reported as a tap and leaves
        // the offset at 0.
        _player.Drag("all", new Vector2(0, -40));
        Assert.Equal(0, root.Get<OptimizedScrollView>()!.Offset);
        // A movement of 150 is a drag. It reports its start and its end but no tap, and moves the
        // list by about one row.
        _player.Drag("all", new Vector2(0, -150));
        // This point lies outside the image. The two presses before it began on the image, so the
        // detector has been silent until now.
        _player.ClickAt(new Vector2(5, 5));

        Assert.Equal(["tap", "drag True", "drag False", "outside"], events);
        Assert.InRange(root.Get<OptimizedScrollView>()!.Offset, 1, 1.1);
    }

    [Fact]
    public void TimersShowTheirLargestUnitsAndFinishOnce()
    {
        var label = _gallery.Get<TimeComponent>("minutes").Object.GetInChildren<LogicTextComponent>()!;
        // Smaller units are cut off and not rounded: 86,399 seconds are 23 h 59 min 59 s, and the
        // last 59 s are dropped. Units of zero are left out too, so 86,400 is "1 d" without hours.
        foreach (var (seconds, text) in new[] { (59, "59 s"), (3660, "1 h 1 min"), (86_399, "23 h 59 min"), (86_400, "1 d") })
        {
            label.SetTimeValue(seconds);
            Assert.Equal(text, label.text);
        }

        // Started two and a half cycles ago.
        _gallery.Get<TimeComponent>("minutes").SetTime(_player.Game.Services.Resolve<WidgetModel>().CurrentTime - 25, 10);
        // 25 seconds in cycles of 10 are two full cycles and 5 seconds of the third, which leaves
        // 5.
        Assert.Equal("5 s", label.text);

        // The gallery's countdown has to end between 2.9 and 3.4 seconds from here. The exact list
        // also shows that it wrote its event once.
        _player.Wait(2.9);
        Assert.Empty(_gallery.Events);
        _player.Wait(0.5);
        Assert.Equal(["countdown"], _gallery.Events);
    }

    // Without frames, as while the computer sleeps.
    [Theory]
    [InlineData(5, "20 h")]
    [InlineData(-100, "1 d 1 h")]
    public void ATimerFollowsTheClockButIsNeverLongerThanAtItsStart(int hours, string text)
    {
        // Both cases fit a timer that starts at 25 hours. Five hours later 20 are left. A clock
        // set back by 100 hours would give 125, but the timer stays at its starting length, shown
        // as "1 d 1 h".
        var timer = _gallery.Get<TimeComponent>("day");

        _player.Game.Clock.Advance(TimeSpan.FromHours(hours));
        // The label is refreshed by frames, so a few have to run after the clock has jumped.
        _player.Wait(0.1);

        Assert.Equal(text, timer.Object.GetInChildren<LogicTextComponent>()!.text);
    }

    [Fact]
    public void DropsStarsAndBadgesShowTheirValues()
    {
        _player.Wait(0.1);
        Assert.Equal(["12 345", "2", "1", "10"], _player.FindAll("rewards/count").Select(count => count.Get<TextLabel>()!.Text));
        // The row mixes stars already earned with one that is ready, while a complete row uses a
        // third picture for all of its stars.
        Assert.Equal(["ui_star-full", "ui_star-full", "ui_star-ready"], StarsOf("next-star"));
        Assert.Equal(["ui_star-max", "ui_star-max", "ui_star-max"], StarsOf("all-stars"));

        var counters = _player.Game.Services.Resolve<ICounterService>();
        // One increase gives 4, so the gallery has set this counter to 3. The badge follows
        // without a wait, and a value of 0 hides it.
        counters.Increase(WidgetGallery.Badge);
        Assert.Equal("4", _player.TextOf("go-to/badge"));
        counters.SetValue(WidgetGallery.Badge, 0);
        Assert.False(_player.Sees("go-to/badge"));

        // The index counts from 0, so this presses the third reward.
        _player.Click("rewards/reward", index: 2);
        _player.Wait(0.5);
        Assert.Equal(typeof(InfoInventoryModel), _player.Game.Services.Resolve<IGuiService>().Facade.LoadedWindows[^1].Id);

        IEnumerable<string> StarsOf(string row) => _player.FindAll(row + "/star").Select(star => star.Get<Image>()!.Picture!.Name);
    }

    [Fact]
    public void GainsFlyOneAfterTheOtherAndEndQuietlyWithTheirWindow()
    {
        var (game, getter) = (_player.Game, _gallery.Get<DropGetter>("flying"));
        var canvas = getter.Object.GetInParents<UiCanvas>()!.Object;
        // The values change between Refresh and Drop, all within one entry into the loop, so no
        // frame comes between them. These three changed moneys are what the getter lets fly.
        game.Loop.Enter(() =>
        {
            game.Services.Resolve<DropCalculator>().Refresh();
            foreach (var money in game.Logic.Static.ScorerStatic.Moneys.Values.Take(3))
            {
                game.Logic.Commands.SetScorerValue(money.ScorerId, 5000);
            }

            getter.Drop();
        });
        // The drops start one by one: only the first exists right after the call, and the second
        // has joined it 0.9 seconds later.
        var first = Assert.Single(canvas.GetAllInChildren<DropItemView>());

        _player.Wait(0.9);
        Assert.Equal(2, canvas.GetAllInChildren<DropItemView>().Count);
        // The target is the corner at full screen width and height zero. The first drop only has
        // to be near it, since it is still in flight.
        Assert.True(Vector2.Distance(_player.Sight.CenterOf(first.Object), _player.ScreenSize with { Y = 0 }) < 500);

        // The third drop is cancelled with its window; it must not fly when the window opens again.
        getter.Object.SetActive(false);
        _player.Wait(1);
        getter.Object.SetActive(true);
        _player.Wait(0.6);
        Assert.Empty(canvas.GetAllInChildren<DropItemView>());
    }

    [Fact]
    public void TooltipsStayOnScreenBesideTheirControlAndCloseAgain()
    {
        var canvas = _gallery.Get<TooltipCreator>("tip-1").Object.GetInParents<UiCanvas>()!;
        foreach (var id in new[] { "tip-1", "tip-2", "tip-3", "tip-4", "tip-5", "ability", "help" })
        {
            var creator = _gallery.Get<TooltipCreator>(id);
            // The point is kept because the second click has to hit the same place, whether or not
            // the bubble has changed what lies there.
            var point = _player.PointOf(creator.Object);
            _player.ClickAt(point);
            // Both boxes are measured in the canvas, so they can be compared with each other and
            // with its size.
            var bubble = PlacementUtility.GetBox(canvas.Object.GetInChildren<TooltipBase>()!.Rect, canvas);
            var control = PlacementUtility.GetBox((RectTransform)creator.Transform, canvas);
            // The minimum height rules out a bubble that is on screen only because it has
            // collapsed to nothing.
            Assert.True(bubble.Size.Y > 60 && IsBelow(Vector2.Zero, bubble.Min) && IsBelow(bubble.Max, canvas.Rect.Size), $"{id} is off screen: {bubble}");
            // Two boxes overlap when each one's minimum is at or below the other's maximum on both
            // axes. Boxes that only touch count as overlapping too, so a gap is needed.
            Assert.False(IsBelow(bubble.Min, control.Max) && IsBelow(control.Min, bubble.Max), $"{id} covers its control");

            _player.ClickAt(point);
            _player.Wait(0.05);
            Assert.False(creator.IsOpen, id);
        }

        // Holds only if both coordinates are in order, so a false result doesn't mean that the
        // reverse order is true.
        static bool IsBelow(Vector2 low, Vector2 high) => low.X <= high.X && low.Y <= high.Y;
    }

    [Fact]
    public void APressClosesATooltipAndAlsoDoesWhatItWasAimedAt()
    {
        var creator = _gallery.Get<TooltipCreator>("tip-1");
        var canvas = creator.Object.GetInParents<UiCanvas>()!;
        _player.ClickAt(_player.PointOf(creator.Object));
        // The tooltip is still open here. The same press has to close it and also reach the button
        // under the pointer.
        _player.Click("free");
        Assert.Equal((false, "free"), (creator.IsOpen, string.Join(' ', _gallery.Events)));

        _player.ClickAt(_player.PointOf(creator.Object));
        // A press on the bubble itself closes it as well but triggers nothing else, so "free" is
        // still the only event.
        _player.ClickAt(_player.Sight.CenterOf(canvas.Object.GetInChildren<TooltipBase>()!.Object));
        _player.Wait(0.05);
        Assert.Equal((false, "free"), (creator.IsOpen, string.Join(' ', _gallery.Events)));
    }

    [Fact]
    public void TheDrumAndTheWheelStepBySwipeAndByTheMouseWheelAndStopAtTheirEnds()
    {
        var drum = _gallery.Get<BarabanScroller>("drum");
        var items = _gallery.Get<SimpleContainerHandler>("drum").Items.Select(item => (RectTransform)item.gameObject.Transform).ToArray();
        // The items lie symmetrically around the middle one: read backwards, the scales are the
        // same and the heights have the opposite sign.
        Assert.Equal(items.Select(item => item.LocalScale.X), items.Reverse().Select(item => item.LocalScale.X));
        Assert.Equal(items.Select(item => item.AnchoredPosition.Y), items.Reverse().Select(item => -item.AnchoredPosition.Y));

        _player.Drag("drum", new Vector2(0, 100));
        Assert.Equal(5, drum.CurrentIndex);
        // Each notch goes back one item from index 5. Five notches reach item 0, and the sixth,
        // with current at -1, has to leave it there, which is why the expected index is held at 0.
        for (var current = 4; current >= -1; current--)
        {
            _player.Wheel("drum", 1);
            _player.Wait(0.3);
            // The item in the middle is drawn largest, so the largest scale tells which one is
            // current.
            Assert.Same(items[Math.Max(0, current)], items.MaxBy(item => item.LocalScale.X));
        }

        foreach (var notch in new[] { 1, 1, -1 })
        {
            _player.Wheel("wheel", notch);
            _player.Wait(0.4);
        }

        // Three notches give two events: the one that pushes against the end changes nothing and
        // reports nothing.
        Assert.Equal(["wheel 2", "wheel 1"], _gallery.Events.Where(line => line.StartsWith("wheel")));
    }

    [Fact]
    public void AHiddenListFillsWhenItAppearsAndOpensAtItsStartItem()
    {
        var list = _gallery.Get<SimpleContainerHandler>("list");
        var old = list.Items[0].gameObject;
        var filled = new List<int>();
        // Data set while the list is hidden is only remembered. The old items go at once, but none
        // of the new ones is filled yet.
        list.Object.SetActive(false);
        list.SetData([7, 8], (id, _) => filled.Add(id));
        // The second call replaces the first before anything was shown, so 7 and 8 must never
        // reach the callback.
        list.SetData(Enumerable.Range(0, 20), (id, _) => filled.Add(id), startIndex: 19);
        Assert.True(old.IsDestroyed && filled.Count == 0);

        list.Object.SetActive(true);
        _player.Wait(0.1);
        // Each id is filled exactly once and in order, now that the list is visible.
        Assert.Equal(Enumerable.Range(0, 20), filled);
        Assert.Equal((false, true), (IsVisible(0), IsVisible(19)));

        // A start item set on a visible list takes effect at once, without waiting for a frame.
        list.SetStartItem(0);
        Assert.Equal((true, false), (IsVisible(0), IsVisible(19)));

        _player.Click("chosen");
        _player.Click("choices/Goran");
        Assert.Equal(["combo 1902"], _gallery.Events);

        bool IsVisible(int index) => _player.Sight.IsVisible(list.Items[index].gameObject);
    }

    [Fact]
    public void FixedListsReportSurplusIdsAndAVirtualListRebindsItsViews()
    {
        var root = new TemplateStage(_player.Game).ShowXml("""
            <column id="all">
              <StaticContainerHandler items="#a #b"/>
              <SimpleStaticContainerHandler staticCount="4" container="#views"/>
              <SimplePool view="body"/>
              <OptimizedScrollView staticContainer="#all" container="#views" maxHeight="100" countElementsInARow="2"/>
              <body id="a"/><body id="b"/>
              <column id="views" free="yes"/>
            </column>
            """);
        // The message has to be announced to the log before the call that causes it.
        _player.Game.Log.Expect("more items than planned");
        // There are two views for three ids. The first two are filled, and the third is reported
        // once.
        root.Get<StaticContainerHandler>()!.SetData([1, 2, 3], Fill);
        Assert.Equal(("1 2", 1), (TextsOf(root), _player.Game.Log.Count("more items than planned")));
        // The two fixed views lie under the same root, so their texts would otherwise turn up in
        // the results below.
        root.Get<StaticContainerHandler>()!.Clear();

        var scroller = root.Get<OptimizedScrollView>()!;
        root.Get<SimpleStaticContainerHandler>()!.SetData(Enumerable.Range(0, 10), Fill, item => item.GetItemComponent<TextLabel>().Text = "-");
        scroller.Offset = 2.25f;
        // With two elements in a row, offset 2.25 begins in row 2, with item 4, and the four views
        // hold items 4 to 7. The remaining quarter of a row moves the container by 0.25 * 100 =
        // 25.
        Assert.Equal(("4 5 6 7", 25), (TextsOf(root), ((RectTransform)root.Find("views")!.Transform).AnchoredPosition.Y));
        scroller.Offset = 9;
        // Ten items in rows of two make five rows, so the offset is held at 4, the last row. Only
        // items 8 and 9 are left for it, and the two surplus views are cleared to "-".
        Assert.Equal(("8 9 - -", 4), (TextsOf(root), scroller.Offset));

        static void Fill(int id, IInitItemView item) => item.GetItemComponent<TextLabel>().Text = id.ToString();

        static string TextsOf(SceneObject view) => string.Join(' ', view.GetAllInChildren<TextLabel>().Select(label => label.Text));
    }

    [Fact]
    public void APoolKeepsOneSeedAndHandsOutTheLastLiveObjectFirst()
    {
        _player.Game.Content.Templates.Add("pooled", "<area><ItemView/></area>");
        var container = new SceneObject("Pool");
        var pool = new SamplePool<ItemView>(container, _player.Game.Content.Templates.Find("pooled")!);
        ItemView[] items = [pool.CreateItem(), pool.CreateItem(), pool.CreateItem()];
        // The first child is the seed, which stays inactive and isn't handed out. The three items
        // follow it.
        Assert.Equal([false, true, true, true], container.Children.Select(child => child.IsActive));

        Array.ForEach(items, pool.ReleaseItem);
        // Destroys the item that was released last and would be next in turn. The pool has to pass
        // over it and return items 1 and 0, in that order.
        items[2].Object.Destroy();
        Assert.Equal([items[1], items[0]], [pool.CreateItem(), pool.CreateItem()]);
        // Nothing reusable is left now, so this item has to be a new object, and not the seed.
        Assert.DoesNotContain(pool.CreateItem().Object, container.Children.Take(3));
    }

    private sealed record StoreItem(string Price, IObservableValue<bool> IsAvailable) : IRealPriceItem;

    private sealed class Item : Component, IContext
    {
        /// <summary>
        /// The test changes the id through this property, while the widgets see the same object as
        /// a read-only Id.
        /// </summary>
        public ObservableValue<int> Selected { get; } = new(1);

        public IObservableValue<int> Id => Selected;
    }

    /// <summary>An advert service with one advert, which pays for the given money.</summary>
    private sealed class Advert(IMoney money) : IAdService, IAdItem
    {
        /// <summary>
        /// Holds each request with its reward, so that a test decides when, or whether, the advert
        /// pays.
        /// </summary>
        public List<(int Count, Action Reward)> Requests { get; } = [];

        public int Id => money.Id;

        public IObservableValue<AdStatus> Status { get; } = new ObservableValue<AdStatus>(AdStatus.Available);

        public IMoney MoneyType => money;

        /// <summary>
        /// The service is its own single item: it answers for the id of its money and gives null
        /// and false for any other.
        /// </summary>
        public bool TryGetValue(int moneyType, [NotNullWhen(true)] out IAdItem? item)
        {
            item = moneyType == Id ? this : null;
            return item != null;
        }

        public void ShowReward(int moneyType, int count, Action callback) => Requests.Add((count, callback));
    }
}
