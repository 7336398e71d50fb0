using System.Numerics;
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Tests.Graphics;

public class RendererTests
{
    private static readonly Picture White = Plain();

    private readonly GameLoop _loop = new();

    public RendererTests()
    {
        _loop.Screen.Size = new Vector2(200, 100);
        new SceneObject("camera").Add(new Camera { OrthographicSize = 50, Background = SKColors.Black });
    }

    [Fact]
    public void LayersOrdersAndGroupsDecideWhatCoversWhat()
    {
        // All sprites share one position, so only the topmost is visible.
        var sky = Sprite("sky", SKColors.Blue);
        Assert.Equal(SKColors.Blue, Seen());

        Sprite("later", SKColors.Red);
        Assert.Equal(SKColors.Red, Seen());

        sky.SortingOrder = 1;
        Assert.Equal(SKColors.Blue, Seen());

        // An order inside a group applies only within that group.
        var group = new SceneObject("unit").Add(new SortingGroup());
        Sprite("arm", SKColors.Lime, group.Object).SortingOrder = 50;
        Assert.Equal(SKColors.Blue, Seen());

        var bar = Sprite("bar", SKColors.Yellow, group.Object);
        (bar.SortingOrder, bar.IgnoresSortingGroups) = (3, true);
        Assert.Equal(SKColors.Yellow, Seen());
        bar.IsEnabled = false;

        group.SortingOrder = 2;
        Assert.Equal(SKColors.Lime, Seen());

        sky.SortingLayer = 1;
        Assert.Equal(SKColors.Blue, Seen());

        sky.Object.SetActive(false);
        Assert.Equal(SKColors.Lime, Seen());
    }

    [Fact]
    public void TheWorldGrowsUpwardsAndTurnsWithTheCamera()
    {
        var sprite = Sprite("bird", SKColors.White);
        var camera = _loop.Screen.MainCamera!;
        sprite.Transform.LocalPosition = new Vector3(40, 30, 0);
        Assert.Equal((SKColors.White, SKColors.Black), (At(140, 20), At(140, 80)));

        camera.Transform.LocalPosition = new Vector3(40, 30, 0);
        Assert.Equal(SKColors.White, At(100, 50));

        camera.OrthographicSize = 25;
        Assert.Equal(new Vector2(120, 30), camera.WorldToScreen(new Vector3(50, 40, 0)));
        Assert.Equal(new Vector3(50, 40, 0), camera.ScreenToWorld(new Vector2(120, 30)));
        Assert.Equal(new Vector2(0.5f, 0.5f), camera.WorldToViewport(new Vector3(40, 30, 0)));
    }

    [Fact]
    public void ACameraIsEnabledBeforeItsSiblingComponents()
    {
        _loop.Screen.MainCamera!.Object.Destroy();
        var seeker = SceneObject.Build(() =>
        {
            var made = new SceneObject("driver").Add<Seeker>();
            new SceneObject("camera", made.Object).Add<Camera>();
            return made;
        });
        Assert.Equal("camera", seeker.Found);

        // Also when all of it is hidden and shown again.
        seeker.Object.SetActive(false);
        Assert.Equal("camera", seeker.Lost);
        seeker.Found = null;
        seeker.Object.SetActive(true);
        Assert.Equal("camera", seeker.Found);
    }

    [Fact]
    public void AGlowSurroundsAnObjectWhileItIsActive()
    {
        var sprite = Sprite("chest", SKColors.Red);
        var mark = new SceneObject("mark", sprite.Object);
        mark.Add(new Glow { Color = SKColors.Lime });
        var beside = Enumerable.Range(0, 100).First(x => At(x, 50) == SKColors.Red) - 2;
        Assert.Equal((SKColors.Red, true), (Seen(), At(beside, 50).Green > 100));

        mark.SetActive(false);
        Assert.Equal((SKColors.Red, SKColors.Black), (Seen(), At(beside, 50)));
    }

    [Fact]
    public void PicturesAreTintedAndDesaturated()
    {
        var sprite = Sprite("lamp", new SKColor(255, 128, 0));
        Assert.Equal(new SKColor(255, 128, 0), Seen());

        sprite.Shade = Shade.Grey;
        sprite.Color = SKColors.White.WithAlpha(128);
        Assert.InRange(Seen().Red, 126, 130);

        sprite.Shade = Shade.Flat;
        sprite.Color = SKColors.Red;
        Assert.Equal(SKColors.Red, Seen());
    }

    [Fact]
    public void AGroupFadesAsOneAndAMaskHides()
    {
        var canvas = new SceneObject("canvas", null, new RectTransform());
        canvas.Add(new UiCanvas());
        var window = Rect("window", canvas, 960, 1080, SKColors.Red);
        window.Object.Add(new CanvasGroup { Alpha = 0.5f });
        window.Object.Add(new Mask());
        Rect("content", window.Object, 3000, 540, SKColors.Blue);
        _loop.Advance(0.01);

        // Blue alone, not blue over red; nothing beyond the window's edge.
        Assert.Equal((128, 0), (At(100, 50).Blue, At(100, 50).Red));
        Assert.Equal((128, 0), (At(100, 10).Red, At(100, 10).Blue));
        Assert.Equal(SKColors.Black, At(30, 50));
    }

    [Fact]
    public void ANestedCanvasCanOverrideSorting()
    {
        var canvas = new SceneObject("canvas", null, new RectTransform());
        canvas.Add(new UiCanvas());
        var hint = Rect("hint", canvas, 500, 500, SKColors.Red);
        Rect("window", canvas, 500, 500, SKColors.Blue);
        _loop.Advance(0.01);
        Assert.Equal(SKColors.Blue, Seen());

        hint.Object.Add(new UiCanvas { OverridesSorting = true, SortingOrder = 1 });
        Assert.Equal(SKColors.Red, Seen());
        Assert.Equal("hint", _loop.Input.HitAt(new Vector2(100, 50))!.Name);
    }

    [Fact]
    public void AWorldCanvasIsSortedAmongSprites()
    {
        var plate = new SceneObject("plate", null, new RectTransform { SizeDelta = new Vector2(40, 20) });
        plate.Add(new UiCanvas { Mode = CanvasMode.World, SortingOrder = 1 });
        plate.Add(new Image { Color = SKColors.Red });
        plate.Transform.LocalPosition = new Vector3(50, 20, 0);
        Sprite("wall", SKColors.Blue).Size = new SKSize(200, 100);
        _loop.Advance(0.01);
        Assert.Equal((SKColors.Red, SKColors.Blue), (At(150, 30), At(150, 50)));
        Assert.Equal("plate", _loop.Input.HitAt(new Vector2(132, 22))!.Name);

        Sprite("curtain", SKColors.Lime).SortingOrder = 2;
        Assert.Equal(SKColors.Lime, Seen());
    }

    [Fact]
    public void ADrawableThatThrowsIsHiddenAndTheRestIsDrawn()
    {
        var broken = new SceneObject("broken").Add(new Broken());
        Sprite("sky", SKColors.Blue);

        Assert.Equal(SKColors.Blue, Seen());
        Assert.False(broken.IsEnabled);
    }

    /// <summary>Two full screens and a fade would otherwise be the longest frames of the game.</summary>
    [Fact]
    public void WhatAScreenHidesIsNotPaintedAndStandsStillWhileItFadesIn()
    {
        var canvas = new SceneObject("canvas", null, new RectTransform());
        var sheet = canvas.Add(new UiCanvas());
        var below = new SceneObject("below", canvas, new RectTransform { SizeDelta = new Vector2(4000, 4000) }).Add(new CountedPaper());
        var screen = new SceneObject("screen", canvas, new RectTransform());
        var group = screen.Add(new CanvasGroup { FillsScreen = true });
        var background = Rect("background", screen, 4000, 4000, SKColors.Lime);

        using var window = new SKBitmap(200, 100);
        using var drawing = new SKCanvas(window);
        var renderer = new Renderer(_loop);
        _loop.Screen.CopyFrame = () => SKImage.FromBitmap(window);

        Assert.Equal((false, SKColors.Lime), Draw(alpha: 1));
        background.Color = SKColors.Lime.WithAlpha(128);
        Assert.True(Draw(alpha: 1).IsBelowPainted);
        background.Color = SKColors.Lime;

        // What a fade-out uncovers goes on moving.
        Assert.True(Draw(alpha: 0.5f).IsBelowPainted);
        Assert.True(Draw(alpha: 0.2f).IsBelowPainted);
        Assert.Equal((true, SKColors.Red), Draw(alpha: 0));

        // The first frame of a fade-in leaves the screen out, so its copy shows only what lies below.
        Assert.Equal((true, SKColors.Red), Draw(alpha: 0.2f));
        Assert.Equal((false, new SKColor(126, 128, 0)), Draw(alpha: 0.5f));
        Assert.Equal((false, SKColors.Lime), Draw(alpha: 1));

        // A screen that isn't drawn hides nothing.
        sheet.IsEnabled = false;
        var other = new SceneObject("other", null, new RectTransform());
        other.Add(new UiCanvas());
        below.Object.SetParent(other);
        Assert.Equal((true, SKColors.Red), Draw(alpha: 1));

        (bool IsBelowPainted, SKColor Seen) Draw(float alpha)
        {
            group.Alpha = alpha;
            below.Paintings = 0;
            _loop.Advance(1 / 60.0);
            renderer.Draw(drawing);
            return (below.Paintings > 0, window.GetPixel(100, 50));
        }
    }

    /// <summary>Without a graphics card a turned picture is replaced by a copy of its pixels once it stands still.</summary>
    [Fact]
    public void ATurnedPictureLooksTheSameWhileItStandsStillAndShowsEachChange()
    {
        const int FramesUntilCopied = 20;
        var canvas = new SceneObject("canvas", null, new RectTransform());
        canvas.Add(new UiCanvas());
        var card = Rect("card", canvas, 1500, 800, SKColors.Red);
        card.Picture = White;
        card.Fit = ImageFit.Stretch;
        card.Transform.LocalEulerAngles = new Vector3(0, 0, 5);
        using var window = new SKBitmap(200, 100);
        using var drawing = new SKCanvas(window);
        var renderer = new Renderer(_loop);
        _loop.Screen.CopyFrame = () => SKImage.FromBitmap(window);

        var first = Draw();
        for (var frame = 0; frame < FramesUntilCopied; frame++)
        {
            Thread.Sleep(2);
            Assert.Equal(first, Draw());
        }

        card.Color = SKColors.Blue;
        Draw();
        Assert.Equal(SKColors.Blue, window.GetPixel(100, 50));

        card.Rect.AnchoredPosition = new Vector2(1200, 0);
        Draw();
        Assert.Equal((SKColors.Black, SKColors.Blue), (window.GetPixel(60, 50), window.GetPixel(180, 50)));

        byte[] Draw()
        {
            _loop.Advance(1 / 60.0);
            renderer.Draw(drawing);
            return window.GetPixelSpan().ToArray();
        }
    }

    private sealed class CountedPaper : Graphic
    {
        public int Paintings { get; set; }

        protected override void Draw(SKCanvas canvas, SKSize size)
        {
            Paintings++;
            canvas.DrawColor(SKColors.Red);
        }
    }

    private sealed class Seeker : Component
    {
        public string? Found { get; set; }

        public string? Lost { get; private set; }

        protected override void OnEnabled() => Found = Object.Loop.Screen.MainCamera?.Object.Name;

        protected override void OnDisabled() => Lost = Object.Loop.Screen.MainCamera?.Object.Name;
    }

    [Theory]
    [InlineData(1024, 768, 540, 1920, 1440)]
    [InlineData(2560, 1080, 540, 2560, 1080)]
    [InlineData(1024, 768, 270, 960, 720)]
    public void ANarrowScreenKeepsTheCamerasWidthAndShowsMoreHeight(int width, int height, float size, float seenWidth, float seenHeight)
    {
        var camera = new SceneObject("stage").Add(new Camera { OrthographicSize = size, MinimumAspect = 16f / 9 });
        _loop.Screen.Size = new Vector2(width, height);

        var corner = camera.ScreenToWorld(_loop.Screen.Size);

        Assert.Equal((seenWidth, seenHeight), (MathF.Round(corner.X * 2), MathF.Round(corner.Y * -2)));
    }

    [Theory]
    [InlineData(ImageFit.Inside, Align.Middle, false, false)]
    [InlineData(ImageFit.Inside, Align.Left, true, false)]
    [InlineData(ImageFit.Tile, Align.Middle, true, true)]
    public void AnImageIsAlignedOrTiledInAWideRectangle(ImageFit fit, Align align, bool coversLeft, bool coversRight)
    {
        var canvas = new SceneObject("canvas", null, new RectTransform());
        canvas.Add(new UiCanvas());
        var image = Rect("band", canvas, 1900, 400, SKColors.Red);
        (image.Picture, image.Fit, image.PictureAlign) = (White, fit, align);
        _loop.Advance(0.1);

        Assert.Equal((coversLeft, coversRight), (At(20, 50) == SKColors.Red, At(180, 50) == SKColors.Red));
    }

    private static Picture Plain()
    {
        using var surface = SKSurface.Create(new SKImageInfo(20, 20));
        surface.Canvas.Clear(SKColors.White);
        var box = new SKRect(0, 0, 20, 20);
        var piece = new PicturePiece(box, 0, SKRectI.Round(box));
        return new Picture(new PictureInfo("white", box.Size, new SKPoint(10, 10), SKRect.Empty, [piece]), [new PicturePage(surface.Snapshot())]);
    }

    private static Image Rect(string name, SceneObject parent, float width, float height, SKColor color) =>
        new SceneObject(name, parent, new RectTransform { SizeDelta = new Vector2(width, height) }).Add(new Image { Color = color });

    private static SpriteRenderer Sprite(string name, SKColor color, SceneObject? parent = null) =>
        new SceneObject(name, parent).Add(new SpriteRenderer { Picture = White, Color = color });

    private sealed class Broken : Drawable
    {
        public override SKRect Bounds => new(-10, -10, 10, 10);

        protected override void Draw(SKCanvas canvas)
        {
            canvas.Save();
            canvas.ClipRect(SKRect.Create(0, 0));
            throw new InvalidOperationException("this drawable fails");
        }
    }

    private SKColor Seen() => At(100, 50);

    private SKColor At(int x, int y)
    {
        using var picture = new SKBitmap(200, 100);
        using var canvas = new SKCanvas(picture);
        new Renderer(_loop).Draw(canvas);
        return picture.GetPixel(x, y);
    }
}
