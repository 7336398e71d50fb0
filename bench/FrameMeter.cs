using System.Diagnostics;
using Engine.Graphics;
using Harness;
using SkiaSharp;

namespace Bench;

/// <summary>Draws and measures the frames of an off-screen game. The test player's own work between frames is not counted.</summary>
internal sealed class FrameMeter(OffscreenGame game, GameWindow window)
{
    /// <summary>Runs <paramref name="play"/> and returns its frames, each painted into the window.</summary>
    public List<MeasuredFrame> Paint(Action play) => Measure(play, window.Draw);

    /// <summary>Runs <paramref name="play"/> and returns its frames, each recorded as the window does it but not painted.</summary>
    public List<MeasuredFrame> Record(Action play) => Measure(play, RecordOnly);

    /// <summary>Runs <paramref name="play"/> quickly, drawing just often enough to load the pictures that it shows.</summary>
    public void Skim(Action play) => Measure(play, draw =>
    {
        if (game.Loop.Time.Frame % 20 == 0)
        {
            RecordOnly(draw);
        }
    });

    private void RecordOnly(Action<SKCanvas> draw)
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(SKRect.Create(game.Loop.Screen.Size.X, game.Loop.Screen.Size.Y)));
        using var picture = recorder.EndRecording();
    }

    private List<MeasuredFrame> Measure(Action play, Action<Action<SKCanvas>> show)
    {
        var frames = new List<MeasuredFrame>();
        long start = 0, allocated = 0;
        double ownMilliseconds = 0;
        Action<SKCanvas> draw = Draw;
        game.FrameStarting += Begin;
        game.FrameEnded += End;
        play();
        game.FrameStarting -= Begin;
        game.FrameEnded -= End;
        return frames;

        void Begin()
        {
            allocated = GC.GetAllocatedBytesForCurrentThread();
            start = Stopwatch.GetTimestamp();
        }

        void Draw(SKCanvas canvas)
        {
            game.Draw(canvas);
            ownMilliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        void End()
        {
            show(draw);
            frames.Add(new(ownMilliseconds, Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - allocated));
        }
    }
}

/// <param name="OwnMilliseconds">The update and the recording of the drawing commands.</param>
/// <param name="WholeMilliseconds">The same with painting, if the frame was painted.</param>
internal readonly record struct MeasuredFrame(double OwnMilliseconds, double WholeMilliseconds, long AllocatedBytes);
