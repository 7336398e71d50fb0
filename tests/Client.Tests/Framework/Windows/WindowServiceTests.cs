/*
 * Tests how windows open, cover each other, close and lock input. Some tests use ProbeWindows,
 * whose small windows write injections, phases and activations into a journal; others drive the
 * real game through TestPlayer with clicks and waits. Service calls are made inside probe.Do or
 * Loop.Enter, and the outcome is then read from the open windows, the journal, the log or what the
 * player can click. Several tests hold a change halfway by keeping back a hook's token, since a
 * waited hook stops its phase until the token is finished.
 */
using System.Numerics;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Client.Story;
using Engine.Canvas;
using Engine.Input;
using Engine.Video;
using Harness;
using Systems.Systems.Video;
using static Client.Tests.Framework.Windows.ProbeWindows;

namespace Client.Tests.Framework.Windows;

public class WindowServiceTests
{
    [Fact]
    public void AWindowOpensPhaseByPhaseUnderTheInputLock()
    {
        using var probe = new ProbeWindows();
        // The hall opens first, so that the shop has a window to cover and hide.
        probe.Show<Hall>();
        var (journal, shop) = (probe.Journal, probe.Gui.GetData<Shop>());
        foreach (var (isStart, name) in new[] { (true, "start"), (false, "finish") })
        {
            shop.GetImmediatelyStateActions(ViewProgressState.Showing, isStart).Add(() => journal.Add($"{name} hook"));
            // A waited hook gets a token and has to finish it, or the opening stops in this phase.
            // The journal below shows that it runs before the plain hook of the same phase, though
            // it is added later.
            shop.GetProgressStateActions(ViewProgressState.Showing, isStart).Add(token =>
            {
                journal.Add($"{name} waited hook, locked: {probe.Gui.Logic.IsBlocked}");
                token.Finish();
            });
        }

        probe.Gui.Facade.ShowWindow += _ => journal.Add($"ShowWindow in {shop.State}");
        probe.Gui.Facade.HideWindow += hidden => journal.Add($"HideWindow {hidden.Id.Name}, locked: {probe.Gui.Logic.IsBlocked}");
        // Drops what opening the hall wrote, so the list below holds the shop's lines alone.
        journal.Clear();

        probe.Do(() => shop.Show(_ => journal.Add($"done, locked: {probe.Gui.Logic.IsBlocked}"), null));

        // The order is the contract: injection precedes OnIniting, the hall is hidden only after
        // the shop has finished showing, and the caller's callback comes last, when the lock is
        // already off.
        Assert.Equal(
            [
                "inject part", "inject widget", "inject view", "OnIniting", "start waited hook, locked: True", "start hook", "transition",
                "OnShowing", "finish waited hook, locked: True", "finish hook", "ShowWindow in FinishShow", "HideWindow Hall, locked: True",
                "ActivationWindow shop", "done, locked: False",
            ],
            journal);
    }

    [Fact]
    public void PersistentWindowsStackAndOnlyARealCloseDisposesTheModel()
    {
        using var probe = new ProbeWindows();
        var hall = probe.Show<Hall>(skipLogic: true);
        var shop = probe.Show<Shop>();
        var shopView = shop.View;
        var map = probe.Show<Map>();
        // The map covers the shop without closing it, so the shop's model has not been disposed.
        Assert.Equal(("Map", 0), (probe.Open, shop.Model.Disposals));

        // The second close must not pop the shop as well.
        probe.Do(() =>
        {
            map.Model.Close();
            map.Hide();
        });
        // Hiding a window that is already closed changes nothing: the shop stays open and the
        // map's model keeps its single disposal.
        probe.Do(map.Hide);
        Assert.Equal(("Shop", 1), (probe.Open, map.Model.Disposals));
        // The shop comes back with the view it had; it was covered, not rebuilt.
        Assert.Same(shopView, shop.View);

        // A window of the current type replaces it, so its close uncovers the hall.
        var second = probe.Show<Shop>();
        Assert.Equal(("Shop", 1), (probe.Open, shop.Model.Disposals));
        probe.Do(second.Model.Close);
        Assert.Equal(("Hall", 0), (probe.Open, hall.Model.Disposals));
        // The hall appears only at the end, when it is uncovered. Its opening with skipLogic wrote
        // no activation.
        Assert.Equal(["shop", "shop", "shop", "hall"], Activations(probe));

        probe.Show<Shop>();
        var root = probe.Show<Hall>();
        // Hiding the hall leaves no window at all, although a shop was opened before it: showing
        // the hall again cleared what lay below. The service logs this once, and the message has
        // to be announced beforehand.
        probe.Game.Log.Expect("Нет HUD окон");
        probe.Do(root.Hide);
        Assert.Equal(("", 1), (probe.Open, probe.Game.Log.Count("Нет HUD окон")));
    }

    [Fact]
    public void TheFadeLiesDirectlyUnderTheNewestScreen()
    {
        using var probe = new ProbeWindows();
        var fade = probe.Gui.Root.Object.Get<GuiLogicContainer>()!.Fade;
        probe.Show<Hall>(skipLogic: true);
        var dialog = probe.Gui.GetData<Dialog>();
        GuiProgressData closed = null!;
        // WaitWindowClose opens the dialog itself and returns a token that keeps waiting until the
        // dialog is closed.
        probe.Do(() => closed = probe.Gui.WaitWindowClose(dialog));
        var notice = probe.Show<Notice>();
        // The fade must lie strictly between the two, darkening the dialog but not the notice.
        Assert.InRange(OrderOf(fade.Transform), OrderOf(dialog.View!) + 1, OrderOf(notice.View!) - 1);

        probe.Do(notice.Hide);
        // With the notice gone the fade moves down to just below the dialog. The token still
        // waits, because closing another window doesn't count.
        Assert.Equal((OrderOf(dialog.View!) - 1, true), (OrderOf(fade.Transform), closed.KeepWaiting));

        probe.Do(probe.Gui.Logic.CloseAllScreens);
        Assert.False(fade.Object.IsActive || closed.KeepWaiting);
        Assert.Equal(["dialog", "hall"], Activations(probe));

        static int OrderOf(Engine.Objects.Transform view) => view.Object.Get<UiCanvas>()!.SortingOrder;
    }

    [Fact]
    public void ARepeatedRequestJoinsTheRunningChangeAndTheOppositeOneWaits()
    {
        using var probe = new ProbeWindows();
        var hall = probe.Show<Hall>();
        var dialog = probe.Gui.GetData<Dialog>();
        probe.Do(() =>
        {
            // Same token means same change: a second request does not start another. The opposite
            // request gets a token of its own and waits, so show, hide, show ends with the dialog
            // open.
            Assert.Same(dialog.ShowAsync(), dialog.ShowAsync());
            Assert.Same(dialog.HideAcync(), dialog.HideAcync());
            dialog.Show();
        });
        Assert.Equal("Hall Dialog", probe.Open);
        // Inactive views count too, so a duplicate that was built and hidden would be found: there
        // are just the hall and the dialog.
        Assert.Equal(2, probe.Gui.Root.Object.GetAllInChildren<ProbeView>(includeInactive: true).Count);

        // The hall is uncovered again while it is still being covered.
        var shop = probe.Gui.GetData<Shop>();
        // The shop is told to hide from within the event of its own opening, when the hall below
        // has not finished hiding.
        probe.Gui.Facade.ShowWindow += _ => shop.Hide();
        probe.Do(() => shop.Show());
        Assert.Equal(("Hall Dialog", ViewState.FinishShow), (probe.Open, hall.State));
    }

    [Fact]
    public void AClosingWindowTakesNoInputEvenWithoutTheLockAndDoesAgainWhenReopened()
    {
        using var player = TestPlayer.Start();
        var gui = player.Game.Services.Resolve<IGuiService>();
        player.Click("settings");
        player.Click("close");

        // Takes the lock away while the window is still closing, so only the window's own state
        // can refuse the click.
        player.Game.Loop.Enter(() => gui.Logic.Block(false));

        Assert.True(player.Sees("close"));
        Assert.False(player.CanClick("close"));
        // The same window opens again and can be closed, so the refusal ended with the closing.
        player.Click("settings");
        player.Click("close");
        player.WaitUntilGone("close");
    }

    [Fact]
    public void AClickBesideADialogLeavesItOpenAndPointsToItsWayOut()
    {
        using var player = TestPlayer.Start();
        player.Click("settings");
        // Remembered now, because the button grows for a moment after the click beside the dialog.
        // The last click goes to this point.
        var wayOut = player.PointOf("close");
        player.ClickAt(new Vector2(10, 540));
        player.Wait(0.1);
        Assert.True(player.WaitFor("close").Transform.LocalScale.X > 1.2f);
        player.Wait(0.5);
        player.ClickAt(wayOut);
        player.WaitUntilGone("close");
    }

    [Fact]
    public void AWindowTakesNoInputWhileItIsBeingCoveredEvenWithoutTheLock()
    {
        using var player = TestPlayer.Start();
        var gui = player.Game.Services.Resolve<IGuiService>();
        var shop = gui.GetData<ShopModel>();
        GuiProgressData showing = null!;
        // The token is kept and not finished, so the shop stays in its first phase and the hall
        // stays half covered.
        shop.GetProgressStateActions(ViewProgressState.Showing, isStart: true).Add(token => showing = token);
        var settings = player.PointOf("settings");
        player.Game.Loop.Enter(() =>
        {
            shop.Show();
            // With the shop's view out of the way, a click at the settings button would reach the
            // hall if the hall still took input.
            shop.View!.Object.SetActive(false);
        });

        // A dialog that opens meanwhile lifts the lock. It is usable itself, but the hall is not.
        player.Game.Loop.Enter(() => gui.GetData<SettingsModel>().Show());
        player.Click("close");
        player.Wait(1);
        player.ClickAt(settings);
        player.Wait(1);
        // Neither lock nor screen is left, so the click on the hall's button was refused by the
        // hall itself and not by the lock.
        Assert.False(gui.Logic.IsBlocked || gui.Logic.HasScreens);

        // Once the shop's opening may finish, it can be left and the hall takes clicks again.
        showing.Finish();
        player.Click("back");
        player.Click("settings");
    }

    [Fact]
    public void TheLockStopsPressesOnTheStage()
    {
        using var player = TestPlayer.Start();
        player.Game.EnterStage(111);
        new StageWalker(player).WaitForStage();
        var windows = player.Game.Services.Resolve<IGuiService>().Logic;
        // A point close to the right edge at half height, where holding the pointer moves the
        // camera.
        var (camera, edge) = (player.Game.Loop.Screen.MainCamera!.Transform, player.ScreenSize * new Vector2(0.98f, 0.5f));
        var start = camera.Position.X;

        player.Game.Loop.Enter(() => windows.Block(true));
        player.HoldAt(edge, 3);
        Assert.Equal(start, camera.Position.X, tolerance: 1);

        player.Game.Loop.Enter(() => windows.Block(false));
        // The same hold without the lock moves the camera, which shows that the lock caused the
        // standstill before.
        player.HoldAt(edge, 3);
        Assert.NotEqual(start, camera.Position.X, tolerance: 1);
    }

    [Fact]
    public void TheLockOfAStalledChangeTimesOut()
    {
        using var probe = new ProbeWindows();
        var dialog = probe.Gui.GetData<Dialog>();
        // This hook never finishes its token, so the dialog's opening cannot complete and would
        // hold the lock for good.
        dialog.GetProgressStateActions(ViewProgressState.Showing, isStart: true).Add(_ => { });
        probe.Do(() => dialog.Show());
        Assert.False(probe.Player.CanClick("settings"));

        probe.Game.Log.Expect("Max lock time. Lock Disabled");
        probe.Game.Step(0.25);
        probe.Game.RunUntil(() => !probe.Gui.Logic.IsBlocked, "the lock to time out");
        // The lock gives up once and doesn't repeat its message; after that the button below can
        // be reached again although the change is still stalled.
        Assert.Equal(1, probe.Game.Log.Count("Max lock time"));
        probe.Player.PointOf("settings", seconds: 0.5);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.1)]
    [InlineData(0.45)]
    public void TwoOrThreeQuickClicksOpenAndCloseOneWindow(double pauseSeconds)
    {
        using var player = TestPlayer.Start();
        var gui = player.Game.Services.Resolve<IGuiService>();

        ClickQuickly("travellers");
        // The later clicks fall on the same point while the list is opening or already open. They
        // must neither open a second window nor close the first.
        Assert.Equal(["UnitsListModel"], gui.Facade.LoadedWindows.Select(window => window.Id.Name));

        player.Click("Vetta");
        ClickQuickly("back");
        // Now the surplus clicks on "back" must close only the top window and leave the list
        // standing.
        Assert.Equal(["UnitsListModel"], gui.Facade.LoadedWindows.Select(window => window.Id.Name));

        void ClickQuickly(string control)
        {
            player.Wait(0.5);
            // The point is looked up once, so the later presses hit whatever lies there by then,
            // as with a real hand.
            var point = player.PointOf(control);
            player.ClickAt(point);
            foreach (var click in (int[])[2, 3])
            {
                player.Wait(pauseSeconds);
                // The press goes straight into the input queue because it has to carry its click
                // number, 2 or 3, as a double or triple click does.
                player.Game.Loop.Input.Queue.Add(new PointerPressed(PointerButton.Primary, point.X, point.Y, click));
                player.Release();
            }

            player.Wait(1);
        }
    }

    [Fact]
    public void TheQuestionDialogReportsItsAnswerAndForgetsItForTheNextOpening()
    {
        using var player = TestPlayer.Start();
        var gui = player.Game.Services.Resolve<IGuiService>();
        var answers = new List<bool>();
        // "yes" comes first on purpose for the check of Result: if the answer were kept, closing
        // the next dialog would still give true.
        foreach (var (button, result) in new[] { ("yes", true), ("close", false), ("no", false) })
        {
            var question = gui.GetData<UniversalDialogModel>();
            player.Game.Loop.Enter(() => question.Show(model => model.Init("info_wait_push_title", "info_wait_push_desc", answers.Add)));
            player.WaitFor("info_wait_push_desc");
            player.Click(button);
            player.WaitUntil(() => question.State == ViewState.FinishHide, "the dialog to close");
            Assert.Equal(result, question.Model.Result);
        }

        // Three dialogs but two answers: "close" leaves Result false without calling the callback,
        // while "no" does call it.
        Assert.Equal([true, false], answers);
    }

    [Fact]
    public void TheVideoWindowPlaysPausesAndClosesWhenSkipped()
    {
        using var probe = new ProbeWindows();
        var window = probe.Gui.GetData<VideoModel>();
        probe.Do(() => window.Show(model => model.Init(new VideoData(probe.Player.Game.Loop.ContentFolder, "still_water_end"))));
        var film = window.View!.Object.GetInChildren<VideoPlayer>()!;
        Assert.True(film.IsPlaying);

        probe.Player.Click("pause");
        Assert.True(film.IsPaused);
        probe.Player.Click("continue");
        Assert.True(film.IsPlaying);

        probe.Player.Click("skip");
        probe.Player.Wait(0.4);
        // Skipping closes the window and also stops the film, which would otherwise play on
        // unseen.
        Assert.Equal(("", false), (probe.Open, film.IsPlaying));
    }

    /// <summary>
    /// Takes the window names from the journal in order, so "ActivationWindow shop" gives "shop".
    /// </summary>
    private static IEnumerable<string> Activations(ProbeWindows probe) =>
        probe.Journal.Where(line => line.StartsWith("ActivationWindow")).Select(line => line.Split(' ')[1]);
}
