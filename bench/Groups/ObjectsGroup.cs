/*
 * Measures what the engine's loop itself costs when its many scene objects do no work. `Run`
 * creates the loop and the objects, lets the loop run until the JIT has settled, then times a
 * batch of frames and counts their allocations. The limit for garbage is 0, so a single allocation
 * in those frames misses it.
 */
using System.Diagnostics;
using Engine.Loop;
using Engine.Objects;

namespace Bench.Groups;

internal sealed class ObjectsGroup : IGroup
{
    private const int Frames = 2000;

    public string Name => "objects";

    public string Measures => "a frame with 2,000 scene objects that have nothing to do";

    public void Run(Figures figures)
    {
        using var loop = new GameLoop();
        for (var count = 0; count < 20; count++)
        {
            var parent = new SceneObject("parent");
            // Starts at 1 because the parent counts as well: 20 × (1 + 99) = 2,000 objects.
            for (var child = 1; child < 100; child++)
            {
                new SceneObject("child", parent).Add<Idle>();
            }
        }

        // The JIT recompiles the loop during warm-up and allocates while it does so.
        Run(loop, Frames * 5);
        Thread.Sleep(300);
        Run(loop, Frames);

        var garbage = GC.GetAllocatedBytesForCurrentThread();
        var milliseconds = Run(loop, Frames);
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
        figures.AtMost("empty frame with 2,000 scene objects", milliseconds / Frames, "ms", 0.2);
        figures.AtMost("its garbage", (double)garbage / Frames, "bytes", 0);
    }

    private static double Run(GameLoop loop, int frames)
    {
        var start = Stopwatch.GetTimestamp();
        for (var frame = 0; frame < frames; frame++)
        {
            loop.Advance(1.0 / 60);
        }

        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>
    /// Overrides `OnUpdate` with an empty body, so a component has an update but adds no work.
    /// </summary>
    private sealed class Idle : Component
    {
        protected override void OnUpdate()
        {
        }
    }
}
