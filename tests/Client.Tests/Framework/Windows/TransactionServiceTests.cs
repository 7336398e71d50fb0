/*
 * Checks that the transaction service runs one level initialiser at a time and that an aborted
 * tutorial still calls back. The fixture binds the run's notes and loop into a container, from
 * which the service injects each initialiser it accepts. Fakes and callbacks write into the same
 * notes, so the asserted lists show both what happened and in which order. Time passes only when a
 * test advances the run by frames.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Story;
using Client.Tests.Framework.App;
using Core.Contracts.Tutorial;
using Engine.Loop;
using Systems.Contracts;
using Systems.Transitions;

namespace Client.Tests.Framework.Windows;

public sealed class TransactionServiceTests : IDisposable
{
    private readonly TestRun _run = new();
    private readonly TransactionFacade _facade;
    private readonly TransactionService _service;

    public TransactionServiceTests()
    {
        var container = new InjectionContainer();
        container.Bind(_run.Notes);
        container.Bind(_run.Loop);
        _facade = new TransactionFacade(_run.Provider);
        _service = new TransactionService(_facade, container);
    }

    public void Dispose() => _run.End();

    [Fact]
    public void ASecondInitialiserIsRefusedWhileTheFirstRuns()
    {
        // The callback also notes IsInitialized, which is true while an initialiser runs. The
        // expected "running: False" shows that the service is free before it calls back.
        _service.Initialize(new Level("first", frames: 3), isSuccess => _run.Notes.Add($"first: {isSuccess}, running: {_service.IsInitialized}"));
        _service.Initialize(new Level("second", frames: 0), isSuccess => _run.Notes.Add($"second: {isSuccess}"));
        // The awaited form is refused as well: its token is already finished, without success, and
        // the first initialiser keeps running.
        var third = _service.InitializeAsync(new Level("third", frames: 0));
        Assert.Equal((false, false, true), (third.KeepWaiting, third.IsSuccess, _service.IsInitialized));

        _run.Advance(frames: 6);
        // There is no "inject second" or "inject third", so a refused initialiser is turned away
        // before injection.
        Assert.Equal(["inject first", "second: False", "first: True, running: False"], _run.Notes);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void AnAwaitedInitialiserFreesTheServiceEvenIfItEndsWithinTheCall(int frames)
    {
        // With 0 frames the level finishes without a single wait, so the service must not mark
        // itself busy after the work has already ended.
        var level = _service.InitializeAsync(new Level("only", frames));

        _run.Advance(frames: 4);
        Assert.Equal((true, false), (level.IsSuccess, _service.IsInitialized));
    }

    [Fact]
    public void AnAbortedTutorialIsStoppedAndStillCallsBack()
    {
        var executor = new TutorialExecutor(_facade.Scenaries, _run.Loop);
        // Aborting with no tutorial running has to leave no note and not disturb the one started
        // next.
        executor.Abort("none started");
        executor.ExecuteScenario(new StartTutorialData("walk", 0), new EndlessTutorial(_run.Notes), () => _run.Notes.Add("callback"));
        _run.Advance(frames: 2);
        Assert.Empty(_run.Notes);

        // The argument differs from the "walk" that was started, yet the running tutorial is
        // stopped.
        executor.Abort("any id");
        _run.Advance(frames: 2);
        Assert.Equal(["aborted", "callback"], _run.Notes);
    }

    private sealed class Level(string name, int frames) : BaseInitializator
    {
        [Inject]
        public void Init(List<string> notes) => notes.Add("inject " + name);

        public override IEnumerator<Wait?> DisposeLevel(ICoroutineProvider provider)
        {
            yield break;
        }

        /// <summary>
        /// Waits the given number of frames and then reports success by setting the finish.
        /// </summary>
        protected override IEnumerator<Wait?> InitializeLevel(InitializatorYieldData result, ICoroutineProvider provider, IDisposeInitializator? previous)
        {
            for (var frame = 0; frame < frames; frame++)
            {
                yield return Wait.NextFrame;
            }

            result.SetFinish(name);
        }
    }

    /// <summary>
    /// It never calls onFinished and claims to run even after Abort, so the expected callback can
    /// only come from the executor's own handling of the abort.
    /// </summary>
    private sealed class EndlessTutorial(List<string> notes) : ITutorialScenario
    {
        public bool IsRunning() => true;

        public void Execute(Action onFinished)
        {
        }

        public void Abort() => notes.Add("aborted");
    }
}
