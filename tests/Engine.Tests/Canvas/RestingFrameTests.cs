using Engine.Canvas;
using Engine.Graphics;
using SkiaSharp;

namespace Engine.Tests.Canvas;

public sealed class RestingFrameTests
{
    [Fact]
    public void AnIdleFrameAllocatesNothing()
    {
        using var stage = new CanvasStage();
        stage.Show("<area><button size=\"300 100\"/></area>");
        stage.Show("<area><button size=\"300 100\"/></area>").Add(new CanvasGroup { Alpha = 0.5f });
        using var surface = SKSurface.Create(new SKImageInfo(1920, 1080));
        var renderer = new Renderer(stage.Loop);
        RunFrames();

        var before = GC.GetAllocatedBytesForCurrentThread();
        RunFrames();
        Assert.Equal(0, (GC.GetAllocatedBytesForCurrentThread() - before) / 100);

        void RunFrames()
        {
            for (var frame = 0; frame < 100; frame++)
            {
                stage.Loop.Advance(1 / 60.0);
                renderer.Draw(surface.Canvas);
            }
        }
    }
}
