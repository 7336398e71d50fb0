/*
 * Runs small fake start-up tasks through the real task manager and checks their order, failures,
 * timeout and progress. `Start` wraps the tasks in a `Table`, which names the first and last task
 * and the conditions for the others, then makes the manager's events write into the notes of the
 * `TestRun`. A test then advances the loop, which is what moves frames and game time on, and
 * compares the notes and the reported errors. The progress test does without the manager and
 * drives a `TaskProgressController` directly.
 */
using Engine.Loop;
using Systems.Initialize;

namespace Client.Tests.Framework.App;

public sealed class StartUpTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test, so notes and errors start out empty.
    /// </summary>
    private readonly TestRun _run = new();

    public void Dispose() => _run.End();

    [Fact]
    public void TasksRunInOrderAndTheLastOneStartsOnce()
    {
        using var manager = Start(30, [new A(), new B(), new F(_run.Loop, 3)]);

        _run.Advance(10);

        // `Distinct` drops repeated notes, so a second start of F would go unseen here; the next
        // assertion counts it in the raw list.
        Assert.Equal(["start A", "finish A", "start B", "B got A", "finish B", "start F", "finish F", "all"], _run.Notes.Distinct());
        Assert.Single(_run.Notes, "start F");
    }

    [Fact]
    public void AFailedTaskReleasesItsFollowersAndLeavesItsShareOfTheProgressEmpty()
    {
        using var manager = Start(30, [new A { Fault = "no disk" }, new B(), new F(_run.Loop, 0)]);

        _run.Advance(10);

        Assert.Contains("finish B", _run.Notes);
        Assert.Contains("all", _run.Notes);
        var error = Assert.Single(_run.Errors);
        Assert.Equal((110200, "Init Error"), (error.Code, error.Name));
        Assert.EndsWith("message = no disk", error.Message);
    }

    [Theory]
    [InlineData(false, "error = Progress Sleep Error $ active task = Slow")]
    [InlineData(true, null)]
    public void AStalledTaskIsReportedUnlessItsTimeoutIsDisabled(bool isPatient, string? report)
    {
        // The first task has to be named because the default, `A`, is not in this list.
        using var manager = Start(30, [isPatient ? new Patient() : new Slow(), new F(_run.Loop, 0)], isPatient ? typeof(Patient) : typeof(Slow));

        // 40 frames of one second go past the limit of 30 seconds given to `Start`.
        _run.Advance(40, seconds: 1);

        // `SingleOrDefault` throws on a second error, so this also checks that the stall is
        // reported once; with no error the message is null.
        Assert.Equal(report, _run.Errors.SingleOrDefault()?.Message);
    }

    [Fact]
    public void ReportingTheSameProgressAgainKeepsTheStartAlive()
    {
        var waiting = new Slow();
        using var manager = Start(30, [waiting, new F(_run.Loop, 0)], typeof(Slow));

        // 60 seconds is twice the limit, so the start survives only if `Repeat` resets the wait
        // although the progress value stays the same.
        for (var second = 0; second < 60; second++)
        {
            _run.Advance(1, seconds: 1);
            waiting.Repeat();
        }

        Assert.Empty(_run.Errors);
    }

    [Fact]
    public void ProgressIsWeightedAndNeverDecreases()
    {
        var (light, heavy) = (new A(), new Heavy());
        var controller = new TaskProgressController([light, new B(), heavy]);
        var totals = new List<float>();
        controller.ProgressChanged += totals.Add;

        // The weights are 1 + 1 + 10 = 12, so half of the heavy task gives 0.5 * 10 / 12 = 5/12,
        // the one total expected below.
        controller.SetProgress(heavy, 0.5f);
        // Neither a lower value nor a task outside the controller's list raises `ProgressChanged`;
        // both are reported as errors. After `Stop` a valid change raises nothing either.
        controller.SetProgress(heavy, 0.3f);
        controller.SetProgress(new F(_run.Loop, 0), 1);
        controller.Stop();
        controller.SetProgress(light, 1);

        Assert.Equal([5 / 12f], totals);
        Assert.Equal(
            [$"error = Wrong progress task = {typeof(Heavy)} value 0.3 old 0.5", $"error = Missing Task {typeof(F)} in progress Controller"],
            _run.Errors.Select(error => error.Message));
    }

    private ITaskManager Start(int seconds, IInitTask[] tasks, Type? first = null)
    {
        // The handlers below must be attached before the test first advances the loop, or early
        // notes would be missing.
        var manager = InitializeCreator.GetTaskManager(new Table(tasks, first ?? typeof(A)), null!, seconds);
        manager.OnStartTask += task => _run.Notes.Add("start " + task.Id);
        manager.OnFinishTask += task => _run.Notes.Add("finish " + task.Id);
        manager.FinishAll += () => _run.Notes.Add("all");
        foreach (var task in tasks.OfType<B>())
        {
            task.Notes = _run.Notes;
        }

        return manager;
    }

    private sealed class Table(IInitTask[] tasks, Type first) : IConditionData
    {
        /// <summary>
        /// The first task gets no condition, as `StartTask` already names it.
        /// </summary>
        public IReadOnlyList<ICondition> Conditions => [.. tasks.Select(task => task.GetType()).Where(type => type != first).Select(type => new TaskCondition(type))];

        public IReadOnlyList<Type> StartTask => [first];

        /// <summary>
        /// The runtime type is the key, so two tasks of one type in a list would make
        /// `ToDictionary` throw.
        /// </summary>
        public IReadOnlyDictionary<Type, IInitTask> AllTasks => tasks.ToDictionary(task => task.GetType());

        public Type FinishTask => typeof(F);

        public bool IsVerify => true;
    }

    private sealed class A : InitSyncTaskBase
    {
        public string? Fault { get; init; }

        protected override void Handle()
        {
            if (Fault != null)
            {
                throw new IOException(Fault);
            }
        }
    }

    private sealed class B : InitSyncTaskBase, IDependedCondtionContext<A>
    {
        private A? _a;

        public List<string> Notes { get; set; } = [];

        public void SetContext(A task) => _a = task;

        protected override void Handle() => Notes.Add($"B got {_a?.Id}");
    }

    /// <summary>
    /// Finishes after the given number of frames, through a routine on the loop; with 0 it succeeds
    /// on the routine's first step. Its dependency on `B`, and that of `B` on `A`, gives the order
    /// the tests expect.
    /// </summary>
    private sealed class F(GameLoop loop, int frames) : InitAsyncTaskBase, IDependedCondtion<B>
    {
        protected override void Handle(TaskYieldData data)
        {
            loop.Start(Count());

            IEnumerator<Wait?> Count()
            {
                for (var frame = 0; frame < frames; frame++)
                {
                    yield return null;
                }

                data.Success();
            }
        }
    }

    private class Slow : InitAsyncTaskBase
    {
        public void Repeat() => SetProgress(Progress);

        /// <summary>
        /// Never signals success, so the task stays active until a timeout ends the wait.
        /// </summary>
        protected override void Handle(TaskYieldData data)
        {
        }
    }

    /// <summary>
    /// Differs from `Slow` in this attribute alone, so the two cases of the stall test compare just
    /// the timeout.
    /// </summary>
    [DisableTaskTimeout]
    private sealed class Patient : Slow;

    private sealed class Heavy : Slow
    {
        public override float Weight => 10;
    }
}
