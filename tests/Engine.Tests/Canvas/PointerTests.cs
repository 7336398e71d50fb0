using System.Numerics;
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Input;
using Engine.Objects;
using static Engine.Tests.Canvas.CanvasStage;

namespace Engine.Tests.Canvas;

public class PointerTests : IDisposable
{
    private readonly CanvasStage _stage = new();
    private readonly List<string> _seen = [];

    [Fact]
    public void AClickReachesTheTopmostControlThatCanBeUsed()
    {
        var shown = _stage.Show("""
            <area>
              <button id="below" size="300 100"/>
              <area id="group" size="300 100"><CanvasGroup/><button id="above" size="300 100"/></area>
            </area>
            """);
        Listen(shown, "below");
        Listen(shown, "above");
        var (above, group) = (Find(shown, "above"), Find(shown, "group").Get<CanvasGroup>()!);

        _stage.Click(above);
        group.Interactable = false;
        _stage.Click(above);
        group.BlocksRaycasts = false;
        _stage.Click(above);
        Find(shown, "below").Get<Button>()!.Interactable = false;
        _stage.Click(above);

        Assert.Equal(["above", "below"], _seen);
    }

    [Fact]
    public void WhatAMaskShowsBeyondItsEdgesTakesClicks()
    {
        var shown = _stage.Show("""
            <area size="300 100">
              <Mask overhang="200 0 0 0"/>
              <button id="half-out" size="100 100" at="-200 0"/>
              <button id="cut-off" size="100 100" at="200 0"/>
            </area>
            """);
        Listen(shown, "half-out");
        Listen(shown, "cut-off");
        _stage.Click(Find(shown, "half-out"));
        _stage.Click(Find(shown, "cut-off"));
        Assert.Equal(["half-out"], _seen);
    }

    [Fact]
    public void NoClickIsLost()
    {
        var shown = _stage.Show("<area id=\"list\"><button id=\"item\" size=\"300 100\"/></area>");
        Listen(shown, "item");
        var place = CenterOf(Find(shown, "item"));
        var near = place + new Vector2(6, 3);

        // Two whole clicks between two frames, and one with an unsteady hand.
        _stage.Send(Press(place), Release(place), Press(place, 2), Release(place));
        _stage.Send(Press(place));
        _stage.Send(new PointerMoved(near.X, near.Y), Release(near));
        Assert.Equal(3, _seen.Count);

        // Code that polls once per frame also sees a short tap, and another button does not prolong it.
        _stage.Send(Press(place), Release(place), new PointerPressed(PointerButton.Secondary, 0, 0), new PointerReleased(PointerButton.Secondary, 0, 0));
        Assert.True(_stage.Loop.Input.IsPressed);
        _stage.Send();
        Assert.False(_stage.Loop.Input.IsPressed);
        _seen.RemoveAt(3);

        // The list is rebuilt while the button is down.
        _stage.Send(Press(place));
        Find(shown, "item").Destroy();
        var item = new SceneObject("item", shown, new RectTransform { SizeDelta = new Vector2(300, 100) });
        item.Add(new Button()).Click.Add(() => _seen.Add("new item"));
        _stage.Send(Release(place));
        Assert.Equal("new item", _seen[^1]);

        // Releasing elsewhere is not a click.
        _stage.Send(Press(place));
        _stage.Send(Release(place + new Vector2(0, 200)));
        Assert.Equal(4, _seen.Count);
    }

    /// <summary>The first click opens a window. Its cover takes the second click, and its button appears under the others.</summary>
    [Fact]
    public void AQuickSeriesOfClicksBelongsToWhatTheFirstOneHit()
    {
        var shown = _stage.Show("""
            <area>
              <button id="open" size="300 100"/>
              <button id="buy" size="300 100" active="no"/>
              <area id="cover" size="300 100" active="no"><Image/></area>
            </area>
            """);
        Listen(shown, "open");
        Listen(shown, "buy");
        var place = CenterOf(Find(shown, "open"));

        Click(1);
        Find(shown, "buy").SetActive(true);
        Find(shown, "cover").SetActive(true);
        Click(2);
        Find(shown, "cover").SetActive(false);
        Click(3);
        Click(4);
        Assert.Equal(["open"], _seen);

        // Somebody who clicks on slowly has seen what is there.
        Run(0.4f);
        Click(5);
        Assert.Equal(["open", "buy"], _seen);

        void Click(int clicks)
        {
            _stage.Send(Press(place, clicks));
            _stage.Send(Release(place));
            Run(0.1f);
        }
    }

    [Theory]
    [InlineData(0, 0.2f, false)]
    [InlineData(3, 0.2f, false)]
    [InlineData(30, 0.2f, true)]
    [InlineData(0, 0.6f, true)]
    public void AControlThatNeedsAimMustNotHaveJustAppearedUnderThePointer(float pixelsMoved, float seconds, bool isClicked)
    {
        var shown = _stage.Show("<button id=\"buy\" size=\"300 100\" active=\"no\"/>");
        Listen(shown, "buy");
        shown.Get<Button>()!.NeedsAim = true;
        var place = CenterOf(shown);
        _stage.Send(new PointerMoved(place.X, place.Y));

        shown.SetActive(true);
        Run(seconds);
        _stage.Send(Press(place + new Vector2(pixelsMoved, 0)));
        _stage.Send(Release(place + new Vector2(pixelsMoved, 0)));

        Assert.Equal(isClicked, _seen.Count > 0);
    }

    /// <summary>The first click comes 0.4 seconds after the button has appeared.</summary>
    [Theory]
    [InlineData(0.2f, 0.2f, 0)]
    [InlineData(0.2f, 0.4f, 1)]
    [InlineData(0.4f, 0.4f, 2)]
    public void AfterAClickThatCameTooEarlyOnlyHurriedOnesAreIgnored(float secondsAfterFirst, float secondsAfterSecond, int expected)
    {
        var shown = _stage.Show("<button id=\"buy\" size=\"300 100\" active=\"no\"/>");
        Listen(shown, "buy");
        shown.Get<Button>()!.NeedsAim = true;
        var place = CenterOf(shown);
        _stage.Send(new PointerMoved(place.X, place.Y));

        shown.SetActive(true);
        foreach (var (index, pause) in new[] { 0.4f, secondsAfterFirst, secondsAfterSecond }.Index())
        {
            Run(pause);
            _stage.Send(Press(place, index + 1));
            _stage.Send(Release(place));
        }

        Assert.Equal(expected, _seen.Count);
    }

    [Fact]
    public void APressThatBeganBeforeAControlCouldBeUsedIsNoClick()
    {
        var button = _stage.Show("<button id=\"next\" size=\"300 100\"/>");
        Listen(button, "next");
        button.Get<Button>()!.Interactable = false;
        _stage.Send(Press(CenterOf(button)));
        button.Get<Button>()!.Interactable = true;
        _stage.Send(Release(CenterOf(button)));
        Assert.Empty(_seen);
    }

    [Fact]
    public void DraggingAnItemScrollsItsList()
    {
        _stage.Write("item", "<button size=\"300 100\"/>");
        var shown = _stage.Show("""
            <scroll id="view" size="300 200" content="#content">
              <column id="content" anchor="top" fill="x"><button id="first" size="300 100"/><button size="300 100"/><button id="last" size="300 100"/><button size="300 100"/></column>
            </scroll>
            """);
        Listen(shown, "first");
        Listen(shown, "last");
        var (view, place) = (shown.Get<ScrollView>()!, CenterOf(Find(shown, "first")));
        Assert.Equal(1, view.NormalizedPosition.Y);

        _stage.Send(Press(place));
        _stage.Send(new PointerMoved(place.X, place.Y - 100));
        _stage.Send(Release(place + new Vector2(0, -100)));
        Assert.Empty(_seen);
        Assert.InRange(view.NormalizedPosition.Y, 0, 0.5f);

        view.NormalizedPosition = Vector2.One;
        _stage.Send(Press(place));
        _stage.Send(new PointerMoved(place.X, place.Y + 80));
        var pulled = CenterOf(Find(shown, "first")).Y;
        _stage.Send(Release(place + new Vector2(0, 80)));
        Run(2);
        Assert.True(pulled > place.Y + 5, "The list cannot be pulled past its end");
        Assert.Equal(place.Y, CenterOf(Find(shown, "first")).Y, tolerance: 0.5f);

        // What the mask hides cannot be clicked; what the wheel brings into view can.
        view.NormalizedPosition = Vector2.One;
        _stage.Click(Find(shown, "last"));
        Assert.Empty(_seen);
        _stage.Send(new WheelTurned(0, -5, place.X, place.Y));
        Run(1);
        Assert.Equal(0, view.NormalizedPosition.Y, 3);
        _stage.Click(Find(shown, "last"));
        Assert.Equal(["last"], _seen);

        // A list that is filled and set to its end in the same frame.
        _stage.Library.Create("item", view.Content!.Object);
        view.NormalizedPosition = Vector2.Zero;
        _stage.Send();
        Assert.Equal(0, view.NormalizedPosition.Y, 3);

        view.ScrollTo((RectTransform)Find(shown, "first").Transform);
        Run(1);
        Assert.Equal(1, view.NormalizedPosition.Y, 3);
    }

    [Fact]
    public void AHorizontalListScrollsInsideAVerticalOne()
    {
        var page = _stage.Show("""
            <scroll size="300 200" content="#page">
              <column id="page" anchor="top" fill="x">
                <scroll id="strip" size="300 150" content="#line" isHorizontal="yes" isVertical="no"><row id="line" anchor="left" fill="y"><image size="900 100"/></row></scroll>
                <image size="300 400"/>
              </column>
            </scroll>
            """).Get<ScrollView>()!;
        var strip = Find(page.Object, "strip").Get<ScrollView>()!;
        var place = CenterOf(strip.Object);

        _stage.Send(Press(place), Release(place - new Vector2(50, 10)));
        Assert.True(strip.NormalizedPosition.X > 0);
        Assert.Equal(1, page.NormalizedPosition.Y);

        _stage.Send(Press(place), new PointerMoved(place.X - 10, place.Y - 50));
        Assert.True(page.NormalizedPosition.Y < 1);
    }

    [Fact]
    public void AControlShowsItsStateAndKeepsThePictureThatCodeGaveIt()
    {
        var (rest, pressed) = (_stage.Loop.Assets.Get<Picture>("ui_icons_coin"), _stage.Loop.Assets.Get<Picture>("ui_icons_ring"));
        var button = _stage.Show("<button size=\"200 100\" picture=\"ui_icons_sword\" pressed=\"ui_icons_ring\"/>").Get<Button>()!;
        var (image, place) = (button.Object.Get<Image>()!, CenterOf(button.Object));
        image.Picture = rest;

        _stage.Send(new PointerMoved(place.X, place.Y));
        Assert.Equal((rest, Shade.Light), (image.Picture, image.Shade));
        _stage.Send(Press(place));
        Assert.Equal((pressed, Shade.None), (image.Picture, image.Shade));
        _stage.Send(Release(place), new PointerMoved(0, 0));
        Assert.Equal((rest, Shade.None), (image.Picture, image.Shade));
    }

    [Fact]
    public void OneToggleOfAGroupIsOn()
    {
        var shown = _stage.Show("""
            <row>
              <ToggleGroup/>
              <area id="a" size="100 100"><Toggle isOn="yes"/></area>
              <area id="b" size="100 100"><Toggle/></area>
            </row>
            """);
        var (a, b) = (Find(shown, "a").Get<Toggle>()!, Find(shown, "b").Get<Toggle>()!);
        a.Changed.Add(isOn => _seen.Add($"a {isOn}"));
        b.Changed.Add(isOn => _seen.Add($"b {isOn}"));

        _stage.Click(b.Object);
        _stage.Click(b.Object);
        a.SetWithoutNotify(true);
        shown.Get<ToggleGroup>()!.IsEnabled = false;
        b.IsOn = true;

        // A value set silently by code raises no event on any toggle.
        Assert.Equal(["a False", "b True", "b True"], _seen);
        Assert.True(a.IsOn && b.IsOn);
    }

    [Fact]
    public void ASliderSnapsToItsSteps()
    {
        var slider = _stage.Show("<area size=\"400 40\"><Slider value=\"4\" min=\"0\" max=\"10\" step=\"2\"/></area>").Get<Slider>()!;
        slider.Changed.Add(value => _seen.Add($"{value}"));
        Assert.Equal(4, slider.Value);
        var middle = CenterOf(slider.Object);

        _stage.Send(Press(middle + new Vector2(40, 0)));
        _stage.Send(new PointerMoved(middle.X + 50, middle.Y));
        _stage.Send(Release(middle + new Vector2(900, 0)));
        _stage.Loop.Input.Focus(slider);
        _stage.Send(new KeyPressed(Key.Left));
        slider.SetWithoutNotify(4);

        Assert.Equal(["6", "10", "8"], _seen);
        Assert.Equal(4, slider.Value);
    }

    [Fact]
    public void ADragReportsItsDistanceInPixels()
    {
        var shown = _stage.Show("<row><area id=\"from\" size=\"100 100\"><Parcel/></area><area id=\"to\" size=\"100 100\"/></row>");
        var (from, to) = (CenterOf(Find(shown, "from")), CenterOf(Find(shown, "to")));

        var parcel = Find(shown, "from").Get<Parcel>()!;

        _stage.Send(Press(from));
        _stage.Send(new PointerMoved(from.X + 30, from.Y));
        Assert.Equal((new Vector2(30, 0), false), (parcel.Way, parcel.WasLeft));
        _stage.Send(new PointerMoved(to.X, to.Y));
        _stage.Send(Release(to));

        Assert.Equal((to - from, true), (parcel.Way, parcel.WasLeft));
    }

    [Fact]
    public void KeyboardFocusSkipsControlsCoveredByAWindow()
    {
        var shown = _stage.Show("""
            <area>
              <row><button id="a" size="100 50"/><button id="b" size="100 50"/></row>
              <area id="window" active="no"><Image/><button id="c" size="100 50"/></area>
            </area>
            """);
        Listen(shown, "a");
        Listen(shown, "b");
        Listen(shown, "c");
        var enter = new KeyPressed(Key.Enter);

        _stage.Send(new KeyPressed(Key.Tab), enter, new KeyPressed(Key.Right), enter, new KeyPressed(Key.Tab), enter);
        Find(shown, "window").SetActive(true);
        _stage.Send(new KeyPressed(Key.Tab), enter, new KeyPressed(Key.Tab), enter);

        Assert.Equal(["a", "b", "a", "c", "c"], _seen);
    }

    public void Dispose() => _stage.Dispose();

    private void Listen(SceneObject shown, string name) => Find(shown, name).Get<Button>()!.Click.Add(() => _seen.Add(name));

    private void Run(float seconds)
    {
        for (var time = 0f; time < seconds; time += 1 / 60f)
        {
            _stage.Loop.Advance(1 / 60.0);
        }
    }

    public sealed class Parcel : Component, IDrag, IPointerExit
    {
        public Vector2 Way { get; private set; }

        public bool WasLeft { get; private set; }

        public void OnPointerExit(PointerData pointer) => WasLeft = true;

        public void OnDrag(PointerData pointer) => Way += pointer.Delta;
    }
}
