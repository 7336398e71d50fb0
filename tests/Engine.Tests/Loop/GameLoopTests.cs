using Engine.Input;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Tests.Loop;

public class GameLoopTests
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _seen = [];

    [Fact]
    public void FramePhasesRunInOrder()
    {
        _loop.OnDraw(() => _seen.Add("draw"));
        _loop.OnLayout(() => _seen.Add("layout"));
        _loop.OnLateUpdate(() => _seen.Add("late"));
        _loop.OnUpdate(() => _seen.Add("update"));
        _loop.OnPhysicsStep(() => _seen.Add($"physics {_loop.Time.Delta}"));
        _loop.OnInput(() => _seen.Add("input"));
        _loop.Start(Steps());
        _loop.Post(() => _seen.Add("posted"));
        new SceneObject("part").Add<Part>().Seen = _seen;

        _loop.Advance(0.05);

        Assert.Equal(
            ["input", "physics 0.02", "physics 0.02", "part started", "part update", "update", "posted", "routine", "part late", "late", "layout", "draw", "end"],
            _seen);

        IEnumerator<Wait?> Steps()
        {
            yield return null;
            _seen.Add("routine");
            yield return Wait.EndOfFrame;
            _seen.Add("end");
        }
    }

    [Fact]
    public void AnExceptionIsLoggedAndEndsOnlyItsOwnCallback()
    {
        var failures = new List<string>();
        void Listen(LogEntry entry) => failures.Add($"{entry.Level} {entry.Text}");
        EngineLog.Written += Listen;
        _loop.OnUpdate(() => throw new InvalidOperationException("loop 1"));
        _loop.OnUpdate(() => _seen.Add("update"));
        _loop.Post(() => throw new InvalidOperationException("loop 2"));
        _loop.Enter(() => FailLater());
        _loop.Start(Failing());
        _loop.Start(Healthy());

        _loop.Advance(0.01);
        Assert.Equal(["update", "routine"], _seen);

        // The runtime reports the failure of an asynchronous method one turn later.
        _loop.Advance(0.01);
        EngineLog.Written -= Listen;
        // An exception that repeats every frame is reported once.
        Assert.Equal(["loop 1", "loop 2", "loop 4", "loop 3"], failures.Where(text => text.Contains("loop")).Select(text => text.Replace("Exception InvalidOperationException: ", "")));

        static async void FailLater()
        {
            await Task.Yield();
            throw new InvalidOperationException("loop 3");
        }

        static IEnumerator<Wait?> Failing()
        {
            yield return null;
            throw new InvalidOperationException("loop 4");
        }

        IEnumerator<Wait?> Healthy()
        {
            yield return null;
            _seen.Add("routine");
        }
    }

    [Fact]
    public void SubscriptionChangesTakeEffectOnTheNextFrame()
    {
        IDisposable? second = null;
        var first = _loop.OnUpdate(() =>
        {
            _seen.Add("first");
            second!.Dispose();
            _loop.OnUpdate(() => _seen.Add("third"));
        });
        second = _loop.OnUpdate(() => _seen.Add("second"));

        _loop.Advance(0.01);
        first.Dispose();
        _seen.Add("|");
        _loop.Advance(0.01);

        Assert.Equal(["first", "second", "|", "third"], _seen);
    }

    [Fact]
    public void GameTimeIsScaledAndRealTimeIsNot()
    {
        var steps = 0;
        _loop.OnPhysicsStep(() => steps++);
        _loop.Time.Scale = 5;
        _loop.Time.LongestFrame = 0.25;

        _loop.Advance(0.2);
        Assert.Equal((0.6f, 0.2f, 30), (_loop.Time.Delta, _loop.Time.RealDelta, steps));

        _loop.Advance(10);
        Assert.Equal((0.75f, 10f), (_loop.Time.Delta, _loop.Time.RealDelta));

        _loop.Time.Scale = 0;
        _loop.Advance(1);
        Assert.Equal((1.35, 11.2), (Math.Round(_loop.Time.Seconds, 9), Math.Round(_loop.Time.RealSeconds, 9)));
    }

    // After an absence of hours, real time has advanced but the battle is where the player left it.
    [Fact]
    public void APauseHaltsTheGameButNotRealTime()
    {
        _loop.Paused += _ => throw new InvalidOperationException("loop 5");
        _loop.Paused += isPaused => _seen.Add($"{isPaused} at {_loop.Time.Seconds:0.#} of {_loop.Time.RealSeconds:0.#}");
        _loop.Quitting += _ => _seen.Add("quitting");

        _loop.Advance(1);
        _loop.Pause(true);
        _loop.Advance(3600);
        _loop.Pause(false);
        _loop.Advance(1);
        _loop.Dispose();

        Assert.Equal(["True at 1 of 1", "False at 1 of 3601", "quitting"], _seen);
        Assert.Equal(2, _loop.Time.Seconds);
    }

    [Fact]
    public async Task AsyncMethodsResumeOnTheLoop()
    {
        var thread = Environment.CurrentManagedThreadId;
        Task<int>? work = null;
        _loop.Enter(() => work = Work());
        for (var frame = 0; !work!.IsCompleted && frame < 2000; frame++)
        {
            Thread.Sleep(1);
            _loop.Advance(0.01);
        }

        Assert.True(work.IsCompleted);
        Assert.Equal(thread, await work);
        Assert.Equal(["in the same frame"], _seen);

        async Task<int> Work()
        {
            await Task.Run(() => Thread.Sleep(5));
            var frame = _loop.Time.Frame;
            await _loop.After(Wait.EndOfFrame);
            _seen.Add(frame == _loop.Time.Frame ? "in the same frame" : "too late");
            return Environment.CurrentManagedThreadId;
        }
    }

    [Fact]
    public void IdleWorkWaitsForAQuietMomentAndStartsAgainAfterInput()
    {
        _loop.Idle.Add(Prepare);
        _loop.Advance(0.3);
        Assert.Empty(_seen);

        _loop.Advance(0.3);
        _loop.Input.Queue.Add(new PointerMoved(1, 1));
        // On a busy machine each step may take a frame.
        for (var frame = 0; frame < 10 && !_loop.Idle.IsDone; frame++)
        {
            _loop.Advance(0.3);
        }

        Assert.Equal(["first", "tidied up", "first", "second", "tidied up"], _seen);
        Assert.True(_loop.Idle.IsDone);

        IEnumerable<Action?> Prepare()
        {
            try
            {
                yield return () => _seen.Add("first");
                yield return null;
                yield return () => _seen.Add("second");
            }
            finally
            {
                _seen.Add("tidied up");
            }
        }
    }

    private sealed class Part : Component
    {
        public List<string> Seen { get; set; } = [];

        protected override void OnStarted() => Seen.Add("part started");

        protected override void OnUpdate() => Seen.Add("part update");

        protected override void OnLateUpdate() => Seen.Add("part late");
    }
}
