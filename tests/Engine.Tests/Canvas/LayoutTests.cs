using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Canvas;
using Engine.Objects;
using static Engine.Tests.Canvas.CanvasStage;

namespace Engine.Tests.Canvas;

public class LayoutTests
{
    // The expected rectangle of the element "a" on a screen of 1920 x 1080: left, top, width, height.
    [Theory]
    [InlineData("<image id='a' size='200 100'/>", "860 490 200 100")]
    [InlineData("<image id='a' anchor='top-left' at='10 -20' size='200 100'/>", "10 20 200 100")]
    [InlineData("<image id='a' anchor='bottom' fill='x' margin='40 0' size='auto 100' at='0 8'/>", "40 972 1840 100")]
    [InlineData("<image id='a' fill='both' margin='10 20 30 40'/>", "10 20 1880 1020")]
    [InlineData("<row anchor='top-left' spacing='10' padding='5'><image size='100 50'/><image id='a' size='30 20'/></row>", "115 20 30 20")]
    [InlineData("<row size='1000 100'><image size='100 50'/><image id='a' grow='1' size='auto 50'/><image size='100 50'/></row>", "560 515 800 50")]
    [InlineData("<row size='300 100'><image size='400 50' min='100'/><image id='a' size='400 50' min='100'/></row>", "960 515 150 50")]
    [InlineData("<row size='300 100'><image id='a' size='100 50'/><label sample='a text that is far too long for one line of this row'/></row>", "810 515 100 50")]
    [InlineData("<column size='400 auto' spacing='10'><image size='auto 50'/><image id='a' size='auto 50'/></column>", "760 545 400 50")]
    [InlineData("<column size='400 100'><image size='100 20'/><image id='a' free='yes' anchor='bottom-right' size='10 10'/></column>", "1150 580 10 10")]
    [InlineData("<grid size='auto' cell='100 50' columns='9' spacing='10' align='top-left'><image id='a'/><image/></grid>", "855 515 100 50")]
    [InlineData("<grid size='250 auto' cell='100 50' spacing='10' align='top-left'><image/><image/><image id='a'/></grid>", "835 545 100 50")]
    [InlineData("<grid size='250 auto' cell='100 50' spacing='10' align='top'><image/><image/><image id='a'/></grid>", "910 545 100 50")]
    [InlineData("<stack padding='10'><image size='300 100'/><image id='a' size='10 10'/></stack>", "810 490 300 100")]
    public void PlacementAttributesGiveTheExpectedRectangle(string xml, string place)
    {
        using var stage = new CanvasStage();

        var shown = stage.Show($"<area>{xml.Replace('\'', '"')}</area>");

        Assert.Empty(stage.Faults);
        Assert.Equal(place, PlaceOf(Find(shown, "a")));
    }

    // Closed windows are parked on such a canvas.
    [Fact]
    public void ADisabledCanvasDoesNotKeepDestroyedChildrenAlive()
    {
        using var stage = new CanvasStage();
        var canvas = new SceneObject("parking", null, new RectTransform());
        canvas.Add(new UiCanvas());
        canvas.SetActive(false);

        var child = ChangeAndDestroyChild(canvas);
        GC.Collect();

        Assert.False(child.IsAlive);
        GC.KeepAlive(canvas);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference ChangeAndDestroyChild(SceneObject canvas)
        {
            var rect = new RectTransform();
            var child = new SceneObject("window", canvas, rect);
            UiCanvas.MarkLayout(rect);
            child.Destroy();
            return new WeakReference(child);
        }
    }

    // Lists make their items first and place them afterwards.
    [Theory]
    [InlineData("<image size=\"120 40\"/>")]
    [InlineData("<image picture=\"ui_icons_coin\" size=\"120 40\"/>")]
    [InlineData("<column><label sample=\"Привет\"/><image size=\"50 20\"/></column>")]
    [InlineData("<area size=\"80 30\"><label sample=\"Привет\"/></area>")]
    public void AnItemLooksTheSameWhereverItWasMade(string xml)
    {
        using var stage = new CanvasStage(("item", xml));
        var row = stage.Show("<row size=\"600 100\"/>");
        var there = stage.Library.Create("item", row)!;
        var elsewhere = stage.Library.Create("item")!;
        UiCanvas.RebuildLayout((RectTransform)elsewhere.Transform);
        elsewhere.SetParent(row, keepWorld: false);
        stage.Loop.Advance(0.01);

        Assert.Equal(((RectTransform)there.Transform).Size, ((RectTransform)elsewhere.Transform).Size);
    }

    [Fact]
    public void AContainerGrowsWithItsText()
    {
        using var stage = new CanvasStage();
        var shown = stage.Show("<column size=\"300 auto\" padding=\"20\"><label id=\"a\" fontSize=\"20\" lineHeight=\"1.5\"/></column>");
        var (rect, label) = ((RectTransform)shown.Transform, Find(shown, "a").Get<TextLabel>()!);

        label.Text = "Коротко";
        stage.Loop.Advance(0.01);
        Assert.Equal(new Vector2(300, 70), rect.Size);

        label.Text = "Один длинный текст, который не помещается в строку и занимает три";
        stage.Loop.Advance(0.01);
        Assert.Equal(new Vector2(300, 130), rect.Size);

        Find(shown, "a").SetActive(false);
        stage.Loop.Advance(0.01);
        Assert.Equal(new Vector2(300, 40), rect.Size);
    }

    [Theory]
    [InlineData(1280, 720, 1920, 1080)]
    [InlineData(2560, 1080, 2560, 1080)]
    [InlineData(1024, 768, 1920, 1440)]
    [InlineData(3840, 2160, 1920, 1080)]
    public void TheCanvasIsNeverSmallerThanItsDesign(int width, int height, int unitsWide, int unitsHigh)
    {
        using var stage = new CanvasStage();
        stage.Show("<area/>");

        stage.Send(new Input.Resized(width, height, 1));

        Assert.Equal(new Vector2(unitsWide, unitsHigh), ((RectTransform)stage.Canvas.Transform).Size);
    }

    [Fact]
    public void AnchorsKeepTheCornersThatTheyHold()
    {
        using var stage = new CanvasStage();
        var parent = new RectTransform { SizeDelta = new Vector2(400, 200) };
        var child = new RectTransform();
        _ = new SceneObject("child", new SceneObject("parent", stage.Canvas, parent), child);
        child.Stretch(10, 20, 30, 40);
        Assert.Equal(new Vector2(360, 140), child.Size);

        parent.Width = 500;
        Assert.Equal(new Vector2(460, 140), child.Size);
        Assert.Equal((new Vector2(10, 40), new Vector2(-30, -20)), (child.OffsetMin, child.OffsetMax));

        child.OffsetMax = Vector2.Zero;
        Assert.Equal((new Vector2(490, 160), new Vector2(10, 40)), (child.Size, child.OffsetMin));

        var corner = child.Position;
        child.Object.SetParent(stage.Canvas);
        Assert.Equal(corner, child.Position);
    }
}
