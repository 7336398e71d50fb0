/*
 * Builds a synthetic scene in code and measures what one frame of it costs, first without painting
 * and then with it. `Run` fills the scene through `BuildWorld` and `BuildInterface`, which also
 * collect the transforms and labels that `Move` changes on each update. `MeasureWork` warms the
 * scene up and times updating and recording, then `MeasurePixels` continues with the same loop and
 * renderer and paints into an offscreen window. Positions and phases come from indices and the
 * sparks have a fixed seed, so the scene does not vary by chance. The counts in `Measures` follow
 * from the loops here and must be changed with them.
 */
using System.Diagnostics;
using System.Numerics;
using Engine.Animation;
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using SDL;
using SkiaSharp;

namespace Bench.Groups;

/// <summary>A battle as busy as they get: 6 backgrounds, 8 characters of 28 turning parts, drifting leaves, a full interface, sparks.</summary>
internal sealed class FrameGroup : IGroup
{
    /// <summary>
    /// `MeasurePixels` paints only a third as many frames, 100.
    /// </summary>
    private const int Frames = 300, WarmUp = 600;

    /// <summary>
    /// Holds the parts of the characters and the leaves alike: 8 × 28 + 400 = 624 transforms.
    /// </summary>
    private readonly List<Transform> _turning = [];
    /// <summary>
    /// Each tenth label, so 6 of the 60 get a new text during the run while the others keep theirs.
    /// </summary>
    private readonly List<TextLabel> _counting = [];

    public string Name => "frame";

    public string Measures => "a frame with 790 sprites, 60 texts and 400 particles";

    public void Run(Figures figures)
    {
        using var assets = new AssetStore(Path.Combine(AppContext.BaseDirectory, "content"), Console.WriteLine);
        using var loop = new GameLoop { Assets = assets };
        // The loop is created first: the scene objects are built without being given a loop, so
        // keep this order.
        BuildWorld(assets);
        BuildInterface(assets);
        loop.OnUpdate(() => Move(loop.Time));

        var renderer = new Renderer(loop);
        MeasureWork(figures, loop, renderer);
        MeasurePixels(figures, loop, renderer);
    }

    private void BuildWorld(AssetStore assets)
    {
        new SceneObject("camera").Add(new Camera { Background = SKColors.Navy });
        var sky = assets.Get<Picture>("hall_sky");
        for (var index = 0; index < 6; index++)
        {
            // These 6, the 224 character parts, the 400 leaves and the 160 icons of the interface
            // make up the 790 sprites.
            new SceneObject("background").Add(new SpriteRenderer { Picture = sky, Size = new SKSize(2560, 1080), SortingLayer = -1, SortingOrder = index });
        }

        for (var index = 0; index < 8; index++)
        {
            var character = new SceneObject("character");
            character.Add(new SortingGroup { SortingOrder = index });
            character.Transform.LocalPosition = new Vector3(-740 + (index * 210), -100, 0);
            // Half a turn around the vertical axis makes the last four characters face the other
            // way, so mirrored sprites are measured too.
            character.Transform.LocalEulerAngles = new Vector3(0, index < 4 ? 0 : 180, 0);
            AddParts(character, assets.Get<Picture>("ui_icons_boots"), 28, 120);
        }

        AddParts(new SceneObject("leaves"), assets.Get<Picture>("ui_icons_mana"), 400, 24);
        // At 200 sparks a second that live for 2 seconds, 400 are alive once 2 seconds have
        // passed. That is 120 frames, well within the warm-up.
        new SceneObject("sparks").Add(new ParticleSystem
        {
            Picture = assets.Get<Picture>("ui_icons_mana"),
            IsLooping = true,
            Rate = 200,
            Life = new(2, 2),
            Size = new(0.4f, 0.1f),
            Seed = 1,
        });
    }

    private void AddParts(SceneObject owner, Picture picture, int count, float size)
    {
        for (var index = 0; index < count; index++)
        {
            var part = new SceneObject("part", owner).Add(new SpriteRenderer { Picture = picture, Size = new SKSize(size, size) });
            // Spreads the parts over an area of 120 by 260 around the owner. The different factors
            // for cosine and sine keep them from lining up on one ellipse.
            part.Transform.LocalPosition = new Vector3(60 * MathF.Cos(index), 130 * MathF.Sin(index * 1.7f), 0);
            _turning.Add(part.Transform);
        }
    }

    // Half of its pictures lie in clipped areas.
    private void BuildInterface(AssetStore assets)
    {
        var canvas = new SceneObject("canvas", null, new RectTransform());
        canvas.Add(new UiCanvas());
        var icon = assets.Get<Picture>("ui_icons_coin");
        for (var row = 0; row < 8; row++)
        {
            var line = new RectTransform { SizeDelta = new Vector2(1900, 60), AnchoredPosition = new Vector2(0, 500 - (row * 140)) };
            var owner = new SceneObject("line", canvas, line);
            owner.Add(new Row { Spacing = 8 });
            if (row % 2 == 0)
            {
                owner.Add(new Mask());
            }

            for (var index = 0; index < 20; index++)
            {
                new SceneObject("icon", owner, new RectTransform { SizeDelta = new Vector2(40, 40) }).Add(new Image { Picture = icon });
            }
        }

        // Mixes Cyrillic and Latin letters, digits and signs, so that shaping and drawing text is
        // not measured on one alphabet only.
        string[] samples = ["Уровень 12", "Level 12", "HP 1240/1800", "Йогурт — ёж", "−250", "Победа!", "1d 4h 12m", "Attack ×2.5"];
        for (var index = 0; index < 60; index++)
        {
            // A grid of 12 columns and 5 rows: label 59 lands in column 11 and row 4, at 855 and
            // 360.
            var place = new RectTransform { SizeDelta = new Vector2(180, 40), AnchoredPosition = new Vector2((index % 12 * 155) - 850, (index / 12 * 190) - 400) };
            // Sizes run through 20, 24, 28 and 32, and each third label has an outline. The steps
            // of 8, 4 and 3 repeat together only after 24 labels.
            var label = new SceneObject("text", canvas, place).Add(new TextLabel { Text = samples[index % 8], FontSize = 20 + (index % 4 * 4), OutlineWidth = index % 3 == 0 ? 2 : 0 });
            if (index % 10 == 0)
            {
                _counting.Add(label);
            }
        }
    }

    private void Move(GameTime time)
    {
        for (var index = 0; index < _turning.Count; index++)
        {
            // Swings each part by up to 20 degrees. Adding the index shifts the phase, so the
            // parts do not move in step.
            _turning[index].LocalEulerAngles = new Vector3(0, 0, 20 * MathF.Sin((float)time.Seconds + index));
        }

        for (var index = 0; index < _counting.Count; index++)
        {
            // Builds a new string for each of these labels on each update, which counts towards
            // the garbage of a frame.
            _counting[index].Text = $"{(time.Frame / 6) + index}";
        }
    }

    private static void MeasureWork(Figures figures, GameLoop loop, Renderer renderer)
    {
        for (var frame = 0; frame < WarmUp; frame++)
        {
            Frame();
        }

        // The JIT recompiles hot code and allocates while it does so.
        Thread.Sleep(500);
        // Allocated before the counter is read, so the array is not taken for garbage of the
        // frames.
        var times = new double[Frames];
        var garbage = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            Frame();
            times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        // Read before sorting and reporting, so that only the frames count. The counter covers
        // this thread alone; allocations on other threads do not show up.
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
        Array.Sort(times);
        figures.AtMost("own work in a frame, median", times[Frames / 2], "ms", 2);
        // With 300 sorted values the 99.9th percentile falls on index 299, the last one, so this
        // is the longest frame.
        figures.AtMost("own work in a frame, 99.9th percentile", times[^1], "ms", 4);
        figures.AtMost("garbage of a frame", garbage / 1024.0 / Frames, "KB", 20);

        // Recorded, as the window does it, but not painted.
        void Frame()
        {
            // A fixed step keeps the simulated time independent of how fast the machine is.
            loop.Advance(1 / 60.0);
            using var recorder = new SKPictureRecorder();
            renderer.Draw(recorder.BeginRecording(new SKRect(0, 0, 1920, 1080)));
            using var picture = recorder.EndRecording();
        }
    }

    private static void MeasurePixels(Figures figures, GameLoop loop, Renderer renderer)
    {
        // SDL reads this hint when its video part starts, so it has to be set before the window is
        // created.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        using var window = new GameWindow("bench", new SKSizeI(1920, 1080), DrawWith.Processor);
        var times = new double[Frames / 3];
        // The negative frames are drawn but not stored, so the first 20 in the new window do not
        // affect the median.
        for (var frame = -20; frame < times.Length; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            loop.Advance(1 / 60.0);
            window.Draw(renderer.Draw);
            if (frame >= 0)
            {
                times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
        }

        Array.Sort(times);
        figures.AtMost($"whole frame drawn by {Environment.ProcessorCount} cores, median", times[times.Length / 2], "ms", 20);
    }
}
