/*
 * Checks the scenario queue and the changing of levels by writing down what happens and comparing
 * the notes. Small scripted scenarios and levels are run by the managers while the test advances
 * the loop frame by frame. For the queue, notes carry the frame number, so they prove timing as
 * well as order. For levels, each note names the level being entered and the one it replaces,
 * which makes the return to an earlier level visible. Failures are produced by flags on these
 * helpers.
 */
using Engine.Loop;
using Systems.Contracts;
using Systems.Transitions;

namespace Client.Tests.Framework.App;

public sealed class ScenarioTests : IDisposable
{
    private readonly TestRun _run = new();
    private readonly ScenarioManager _scenarios;

    public ScenarioTests()
    {
        _scenarios = new ScenarioManager(_run.Provider);
        _scenarios.StartWaitingScenario += scenario => _run.Notes.Add($"{_run.Loop.Time.Frame} start {scenario}");
        _scenarios.FinishWaitingScenario += scenario => _run.Notes.Add($"{_run.Loop.Time.Frame} finish {scenario}");
    }

    public void Dispose() => _run.End();

    [Fact]
    public void TheFirstReadyScenarioOfTheQueueIsNext()
    {
        var condition = new Condition();
        // S1 stands first in the queue but its condition is not met, so the ones behind it may go
        // ahead instead of being blocked.
        _scenarios.PushWaitingScenario(Bind(new Scenario("S1")), condition, null);
        _scenarios.PushWaitingScenario(Bind(new Scenario("S2")), null, null);
        _scenarios.PushWaitingScenario(Bind(new Scenario("S3")), null, null);

        _run.Advance(3);
        Assert.True(_scenarios.IsWaiting);
        condition.IsCompleted = true;
        _run.Advance();

        // Scenarios without steps start and finish in the same frame, so S2 and S3 both run in
        // frame 1. S1 follows in frame 4, the first frame after its condition was met.
        Assert.Equal(["1 start S2", "1 finish S2", "1 start S3", "1 finish S3", "4 start S1", "4 finish S1"], _run.Notes);
        Assert.False(_scenarios.IsWaiting || _scenarios.IsRunningScenario);
    }

    /// <summary>
    /// With 0 the scenario throws in its first step. With 1 it throws after waiting a frame, when
    /// it is already being run by the loop.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void AScenarioThatFailsIsReportedAndFreesTheQueue(int failsInFrame)
    {
        _scenarios.PushWaitingScenario(Bind(new Scenario("bad", failsInFrame)), null, null);
        _scenarios.PushWaitingScenario(new Thrower(), null, null);
        // This scenario itself succeeds but its finish callback throws. Together with "bad" and
        // Thrower that makes the three logged exceptions, and "good" must still run after them.
        _scenarios.PushWaitingScenario(Bind(new Scenario("heard")), null, () => throw new IOException("callback"));
        _scenarios.PushWaitingScenario(Bind(new Scenario("good")), null, null);

        _run.Advance(5);

        Assert.Equal(3, _run.Log.Count(entry => entry.Level == LogLevel.Exception));
        Assert.EndsWith("finish good", _run.Notes[^1]);
    }

    [Fact]
    public void AResultIsAvailableBeforeTheCoroutineEnds()
    {
        var scenario = Bind(new Answer());
        var result = _scenarios.Execute(scenario, answer => _run.Notes.Add($"got {answer}"));
        Assert.True(result.KeepWaiting);

        _run.Advance();

        // One frame is enough for the result to be set. The coroutine then stands at its second
        // yield, so the caller has the answer while HasEnded is still false.
        Assert.Equal((false, 42), (result.KeepWaiting, result.Result));
        Assert.Equal(["got 42"], _run.Notes);
        Assert.False(scenario.HasEnded);
    }

    [Fact]
    public void AFailedLevelLeadsBackToTheLastGoodOne()
    {
        var levels = new InitializatorManager(_run.Provider);
        levels.OnInitializeFinished += isSuccess => _run.Notes.Add($"finished {isSuccess}");
        var (hall, stage) = (new Level("hall", _run.Notes), new Level("stage", _run.Notes) { Fails = true });

        var first = levels.InitializeAsync(hall);
        // A level is still being entered, so a second request is refused with an exception. It
        // leaves no trace in the notes: "stage after hall" appears once, from the later call.
        Assert.Throws<InvalidOperationException>(() => levels.InitializeAsync(stage));
        _run.Advance(2);
        levels.Initialize(stage, isSuccess => _run.Notes.Add($"stage {isSuccess}"));
        _run.Advance(5);

        Assert.Equal((true, "hall"), (first.IsSuccess, first.NameLevel));
        // The stage is entered with the hall as its predecessor and fails, whereupon the hall is
        // entered again as "hall after hall". The failure is announced first, generally and to the
        // caller, and the last "finished True" belongs to the fallback.
        Assert.Equal(["hall after nothing", "finished True", "stage after hall", "hall after hall", "finished False", "stage False", "finished True"], _run.Notes);
    }

    [Fact]
    public void AFallbackThatFailsIsTriedOnce()
    {
        var levels = new InitializatorManager(_run.Provider);
        var hall = new Level("hall", _run.Notes);
        levels.Initialize(hall, null);
        _run.Advance(2);

        // The hall worked once and is therefore the level to return to, but it now fails as well.
        // Ten frames leave room for a further attempt, and the notes show that none is made: one
        // error is reported instead.
        hall.Fails = true;
        levels.Initialize(new Level("stage", _run.Notes) { Fails = true }, null);
        _run.Advance(10);

        Assert.Equal(["hall after nothing", "stage after hall", "hall after hall"], _run.Notes);
        Assert.Equal("Level cannot be entered any more", Assert.Single(_run.Errors).Message);
    }

    [Fact]
    public void ALevelThatLoadsSynchronouslyDoesNotBlockTheNext()
    {
        var levels = new InitializatorManager(_run.Provider);

        // An instant level completes within the call, without any frame passing. If the manager
        // still regarded it as being entered, the next call would throw as it does for a level in
        // progress.
        Assert.True(levels.InitializeAsync(new InstantLevel()).IsSuccess);
        Assert.True(levels.InitializeAsync(new InstantLevel()).IsSuccess);
    }

    /// <summary>
    /// Gives a routine scenario its loop before it is queued or executed. Thrower is queued without
    /// this step, as it is built on callbacks and not on a routine.
    /// </summary>
    private T Bind<T>(T scenario)
        where T : RoutineScenario
    {
        scenario.SetLoop(_run.Loop);
        return scenario;
    }

    /// <summary>
    /// Yields once per frame until the chosen one and throws there: 0 throws at once and 1 yields a
    /// single time first. With the default of -1 the loop body never runs, so the scenario ends in
    /// its first step without failing.
    /// </summary>
    private sealed class Scenario(string name, int failsInFrame = -1) : BaseYieldScenario
    {
        public override string ToString() => name;

        protected override IEnumerator<Wait?> Run()
        {
            for (var frame = 0; frame <= failsInFrame; frame++)
            {
                if (frame == failsInFrame)
                {
                    throw new IOException(name);
                }

                yield return null;
            }
        }
    }

    /// <summary>
    /// Throws from Run itself and never calls done, so the queue cannot rely on the callback to
    /// learn that the scenario is over.
    /// </summary>
    private sealed class Thrower : BaseCallbackScenario
    {
        protected override void Run(Action done) => throw new IOException("thrower");
    }

    private sealed class Answer : BaseYieldDataScenario<int>
    {
        public bool HasEnded { get; private set; }

        protected override IEnumerator<Wait?> Run(ScenarioYieldData<int> data)
        {
            yield return null;
            data.SetResult(42);
            yield return null;
            HasEnded = true;
        }
    }

    private sealed class Condition : IScenarioCondition
    {
        public bool IsCompleted { get; set; }
    }

    /// <summary>
    /// Notes its predecessor, waits one frame and then succeeds or fails. Fails is read after that
    /// frame, and it can be changed between two entries, so the same level can succeed first and
    /// fail later.
    /// </summary>
    private sealed class Level(string name, List<string> notes) : BaseInitializator
    {
        public bool Fails { get; set; }

        public override string ToString() => name;

        public override IEnumerator<Wait?> DisposeLevel(ICoroutineProvider provider)
        {
            yield break;
        }

        protected override IEnumerator<Wait?> InitializeLevel(InitializatorYieldData result, ICoroutineProvider provider, IDisposeInitializator? disposeInitializator)
        {
            notes.Add($"{name} after {disposeInitializator?.ToString() ?? "nothing"}");
            yield return null;
            if (Fails)
            {
                result.Fail();
            }
            else
            {
                result.SetFinish(name);
            }
        }
    }

    /// <summary>
    /// Sets its result without yielding, so the routine is finished after its first step.
    /// </summary>
    private sealed class InstantLevel : IInitializator
    {
        public IEnumerator<Wait?> Initialize(ICoroutineProvider provider, IDisposeInitializator? old, InitializatorYieldData data)
        {
            data.SetFinish("instant");
            yield break;
        }

        public IEnumerator<Wait?> DisposeLevel(ICoroutineProvider provider)
        {
            yield break;
        }
    }
}
