/*
 * Checks in which frame and in which order coroutines resume, by advancing a GameLoop by hand.
 * Start runs a coroutine up to its first yield at once, and the later steps run inside Advance.
 * The steps record frame numbers or add names to _seen, so the order of the list is the order of
 * execution. The helper coroutines at the end supply the waits, and Token one that lasts until its
 * flag is cleared.
 */
using Engine.Loop;
using Engine.Objects;

namespace Engine.Tests.Loop;

public class RoutineTests
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _seen = [];

    // Frames of 0.1 s at double speed. The steps of each row are the frames in which the coroutine resumes.
    public static TheoryData<string, Func<RoutineTests, Wait?>, int[]> Waits => new()
    {
        { "next frame", _ => null, [0, 1, 2, 3] },
        { "end of frame", _ => Wait.EndOfFrame, [0, 1, 2, 3] },
        { "no time at all", _ => Wait.Seconds(0), [0, 1, 2, 3] },
        { "game time", _ => Wait.Seconds(0.4), [0, 2, 4, 6] },
        { "real time", _ => Wait.RealSeconds(0.4), [0, 4, 8, 12] },
        { "a condition met already", _ => Wait.Until(() => true), [0, 1, 2, 3] },
        { "a finished token", _ => Wait.For(new Token { KeepWaiting = false }), [0, 1, 2, 3] },
        { "a finished routine", test => Wait.For(test._loop.Start(Nothing())), [0, 1, 2, 3] },
        { "steps without a wait", _ => Wait.For(Nothing()), [0, 1, 2, 3] },
        { "a routine of two frames", test => Wait.For(test._loop.Start(TwoFrames())), [0, 2, 4, 6] },
        { "steps of two frames", _ => Wait.For(TwoFrames()), [0, 2, 4, 6] },
    };

    [Theory]
    [MemberData(nameof(Waits))]
    public void EachWaitEndsInItsFrame(string name, Func<RoutineTests, Wait?> wait, int[] frames)
    {
        var stepped = new List<int>();
        _loop.Time.Scale = 2;
        _loop.Start(Steps());
        // The first step has run inside Start, before any Advance, hence frame 0.
        Assert.Equal([0], stepped);

        // Twelve frames suffice for the slowest row, three waits of 0.4 real seconds at 0.1 s a
        // frame. Game time gains 0.2 s a frame, so there 0.4 s takes two.
        for (var frame = 1; frame <= 12; frame++)
        {
            _loop.Advance(0.1);
        }

        Assert.True(frames.SequenceEqual(stepped), $"{name}: {string.Join(", ", stepped)}");

        IEnumerator<Wait?> Steps()
        {
            stepped.Add((int)_loop.Time.Frame);
            for (var count = 0; count < 3; count++)
            {
                // The delegate is called at each yield, because an enumerator that has run to its
                // end cannot run again for the next wait.
                yield return wait(this);
                stepped.Add((int)_loop.Time.Frame);
            }
        }
    }

    [Fact]
    public void CompletingATokenDoesNotResumeItsCoroutineInline()
    {
        var token = new Token();
        _loop.Start(Steps());
        // If clearing the flag resumed the coroutine at once, "resumed" would come before
        // "finished".
        _loop.OnUpdate(() =>
        {
            token.KeepWaiting = false;
            _seen.Add("finished");
        });

        _loop.Advance(0.1);

        Assert.Equal(["finished", "resumed"], _seen);

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.For(token);
            _seen.Add("resumed");
        }
    }

    [Fact]
    public void EndOfFrameContinuationsRunInTheOrderInWhichTheyBeganToWait()
    {
        // Started first, but its end-of-frame wait begins only once the 0.1 s have passed during
        // the Advance, so it comes last.
        _loop.Start(After("late", Wait.Seconds(0.1), Wait.EndOfFrame));
        _loop.Start(After("first", Wait.EndOfFrame));
        _loop.Start(After("second", Wait.EndOfFrame));

        _loop.Advance(0.1);

        Assert.Equal(["first", "second", "late"], _seen);
    }

    [Fact]
    public void AStoppedCoroutineResumesWhereItStopped()
    {
        var inner = After("inner", Wait.Seconds(0.4));
        var routine = _loop.Start(After("outer", Wait.For(inner)));
        _loop.Advance(0.3);
        // By now 0.3 of the 0.4 s have passed; the 5 s that follow must not count towards the
        // wait.
        routine.Stop();
        routine.Dispose();
        _loop.Advance(5);
        Assert.Empty(_seen);

        // The second Resume must not make the steps run twice. The 0.1 s still missing then
        // finishes inner and outer in one frame.
        routine.Resume();
        routine.Resume();
        Assert.Empty(_seen);
        _loop.Advance(0.1);

        Assert.Equal(["inner", "outer"], _seen);
        Assert.True(routine.IsFinished);
    }

    // A character that dies cancels the queue from inside one of its own steps.
    [Fact]
    public void ACoroutineThatStopsItselfRunsNoCallback()
    {
        // Declared ahead of the assignment because StopSelf captures it. The first yield there
        // lets Start return, so the variable is set when the next step calls Stop.
        Routine? routine = null;
        routine = _loop.Start(After("callback", Wait.For(StopSelf())));

        _loop.Advance(0.1);
        _loop.Advance(0.1);
        Assert.Equal(["stopping"], _seen);

        routine.Resume();
        _loop.Advance(0.1);
        Assert.Equal(["stopping", "callback"], _seen);

        IEnumerator<Wait?> StopSelf()
        {
            yield return null;
            _seen.Add("stopping");
            routine!.Stop();
        }
    }

    [Fact]
    public void ACoroutineEndsWithItsHostAndRunsWhileTheHostIsInactive()
    {
        var host = new SceneObject("host");
        host.SetActive(false);
        var routine = _loop.Start(Ticks(), host);
        // Adds its name if a routine that ended with its host counts as finished; the last check
        // of _seen shows that it does not.
        _loop.Start(After("follower", Wait.For(routine)));
        _loop.Advance(0.1);
        Assert.Equal(["tick"], _seen);

        host.Destroy();
        Assert.False(routine.IsRunning);
        routine.Resume();
        _loop.Advance(0.1);
        _loop.Advance(0.1);

        Assert.Equal(["tick"], _seen);
        Assert.Throws<ObjectDisposedException>(() => _loop.Start(Nothing(), host));

        IEnumerator<Wait?> Ticks()
        {
            for (var count = 0; count < 2; count++)
            {
                yield return null;
                _seen.Add("tick");
            }
        }
    }

    /// <summary>
    /// Yields the waits in turn and records the name only after the last, so a name in _seen means
    /// that all of them have ended.
    /// </summary>
    private IEnumerator<Wait?> After(string name, params Wait?[] waits)
    {
        foreach (var wait in waits)
        {
            yield return wait;
        }

        _seen.Add(name);
    }

    private static IEnumerator<Wait?> Nothing()
    {
        yield break;
    }

    private static IEnumerator<Wait?> TwoFrames()
    {
        yield return null;
        yield return null;
    }

    private sealed class Token : IWaitToken
    {
        public bool KeepWaiting { get; set; } = true;
    }
}
