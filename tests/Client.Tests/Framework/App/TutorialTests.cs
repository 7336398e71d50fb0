/*
 * Checks when `TutorialService` starts tutorials and how scenarios run their steps. The test class
 * itself plays both partners of the service: as `ILogicHelper` it hands out the ids queued in
 * `_next`, and as `ITutorialExecutor` it notes the id and executes the scenario. Raising
 * `OnUpdate` makes the service look for a tutorial, and advancing the loop moves the steps on. The
 * order of the notes is what the tests compare.
 */
using Base;
using Core.Contracts.Tutorial;
using Core.Tutorial;
using Engine.Loop;

namespace Client.Tests.Framework.App;

public sealed class TutorialTests : IDisposable, ILogicHelper, ITutorialExecutor
{
    private readonly TestRun _run = new();
    private readonly ObservableValue<bool> _isAvailable = new(true);
    private readonly Queue<string> _next = new();
    private readonly TutorialService _service;

    public TutorialTests() => _service = new TutorialService(this, _run.Provider, this);

    public event Action? OnUpdate;

    IObservableValue<bool> ILogicHelper.IsAvailableStartTutorial => _isAvailable;

    public void Dispose() => _run.End();

    [Fact]
    public void StartsOneTutorialAfterTheOther()
    {
        // The step in the second list runs beside the main one and is cut off when the main one
        // ends: 100 frames are far more than the test plays, so `hint` can only be aborted.
        _service.CreateScenario("walk", [new Step(_run.Notes, "walk", 1)], [new Step(_run.Notes, "hint", 100)]);
        _service.CreateScenario("fight", [], []);
        _service.Start(() => _run.Notes.Add("started"));
        // Nothing is queued yet, so no tutorial runs, but the first id of
        // `GetReadyToOpenTutorials` is already offered.
        Assert.Equal((false, "walk"), (_service.TutorialRunning.Value, _service.AvailableForStart.Value));

        _next.Enqueue("walk");
        _next.Enqueue("fight");
        OnUpdate!();
        // A second update while `walk` is running must not start another tutorial beside it; `play
        // fight` is expected last.
        OnUpdate!();
        Assert.True(_service.TutorialRunning.Value);
        _run.Advance(5);

        Assert.Equal(["started", "play walk", "hint runs", "walk runs", "walk ends", "hint aborted", "play fight"], _run.Notes);
        // `fight` has no steps, so it is over as soon as it is played.
        Assert.False(_service.TutorialRunning.Value);
    }

    [Fact]
    public void WaitsUntilTutorialsMayStart()
    {
        _isAvailable.Value = false;
        _service.Start(() => _run.Notes.Add("started"));
        Assert.Empty(_run.Notes);

        _isAvailable.Value = true;
        // Availability goes off and on again to show that the start callback is used up by the
        // first change to true.
        _isAvailable.Value = false;
        _isAvailable.Value = true;

        Assert.Equal(["started"], _run.Notes);
    }

    [Fact]
    public void AScenarioWithoutStepsCanRunAgain()
    {
        var storage = new TutorialStorage(_run.Provider);
        storage.CreateScenario("empty", [], []);
        var scenario = storage.GetScenario("empty");

        scenario.Execute(() => _run.Notes.Add("done"));
        scenario.Execute(() => _run.Notes.Add("done"));

        Assert.Equal(["done", "done"], _run.Notes);
        // Both runs are over by now, and aborting a scenario that is not running throws.
        Assert.Throws<InvalidOperationException>(scenario.Abort);
        // The message is Russian for "No scenario with the name lost".
        Assert.Equal("Нет сценария с именем lost", Assert.Throws<KeyNotFoundException>(() => storage.GetScenario("lost")).Message);
    }

    bool ILogicHelper.HasNewUnlockedTutorial() => false;

    IEnumerable<string> ILogicHelper.GetAdvancedTutorials() => [];

    void ILogicHelper.UnlockNewTutorials(Action onDone) => onDone();

    void ILogicHelper.AdvanceTutorials(IReadOnlyCollection<string> ids, Action onDone) => onDone();

    IEnumerable<string> ILogicHelper.GetReadyToOpenTutorials() => ["walk", "fight"];

    /// <summary>
    /// Each call uses up one id, and an empty queue gives null, meaning there is nothing to start.
    /// </summary>
    StartTutorialData? ILogicHelper.GetTutorialData(bool findRestore) => _next.TryDequeue(out var id) ? new(id, 0) : null;

    void ITutorialExecutor.ExecuteScenario(StartTutorialData data, ITutorialScenario scenario, Action onFinished)
    {
        _run.Notes.Add("play " + data.Id);
        // The service learns through `onFinished` that the tutorial is over; without it `fight`
        // would not follow `walk`.
        scenario.Execute(onFinished);
    }

    /// <summary>
    /// No test expects this note, so an unwanted abort would break the comparison of the notes.
    /// </summary>
    void ITutorialExecutor.Abort(string? id) => _run.Notes.Add("abort " + id);

    private sealed class Step(List<string> notes, string name, int frames) : IAction
    {
        public IEnumerator<Wait?> Execute()
        {
            notes.Add(name + " runs");
            for (var frame = 0; frame < frames; frame++)
            {
                yield return null;
            }

            notes.Add(name + " ends");
        }

        public void Abort() => notes.Add(name + " aborted");

        public void SetEnabled(bool enable)
        {
        }
    }
}
