using Client.Scenes;
using Engine.Loop;
using Engine.Objects;
using static Client.Scenes.CoroutineTaskManager;

namespace Client.Tests.Scenes;

public sealed class CoroutineTaskManagerTests : IDisposable
{
    private readonly BareScene _scene = new();
    private readonly CoroutineTaskManager _tasks = new();
    private readonly List<string> _events = [];

    private string Events => string.Join(' ', _events);

    // "a" runs and "b" waits when "x" is added in frame 1. Each takes two frames; "a0" started in frame 0, "/a2" completed in frame 2.
    [Theory]
    [InlineData(Priority.Default, "a0 /a2 b2 /b4 x4 /x6")]
    [InlineData(Priority.High, "a0 /a2 x2 /x4 b4 /b6")]
    [InlineData(Priority.Immediate, "a0 x1 /x3 /a4 b4 /b6")]
    [InlineData(Priority.Interrupt, "a0 x1 /x3 b3 /b5")]
    [InlineData(Priority.RunOutQueue, "a0 x1 /a2 b2 /x3 /b4")]
    public void ThePriorityDecidesWhenATaskRuns(Priority priority, string expected)
    {
        Add("a");
        Add("b");
        _scene.Step();
        Add("x", priority);
        _scene.Step(8);

        Assert.Equal(expected, Events);
        Assert.Null(_tasks.CurrentTask);
    }

    [Fact]
    public void AnImmediateTaskIsDroppedWhileAnInterruptRuns()
    {
        Add("a", Priority.Interrupt);
        Add("x", Priority.Immediate);
        _scene.Step(5);

        Assert.Equal("a0 /a2", Events);
    }

    [Fact]
    public void APlainActionRunsInTheNextFrame()
    {
        _tasks.AddTask(() => Note("action"), () => Note("callback"));
        _scene.Step(3);

        Assert.Equal("action1 callback1", Events);
    }

    [Fact]
    public void CancelDropsEveryTaskAndTheNextOneStartsAtOnce()
    {
        Add("a");
        Add("b");
        Add("c", Priority.RunOutQueue);
        _tasks.Cancel();
        Add("x");
        _scene.Step(6);

        Assert.Equal("a0 c0 x0 /x2", Events);
    }

    [Fact]
    public void AfterABreakTheQueueWaitsAndThenStartsItsOldHead()
    {
        Add("a");
        Add("b");
        _tasks.Break();
        _scene.Step(3);
        Add("x");
        _scene.Step(5);

        Assert.Equal("a0 b3 /b5 x5 /x7", Events);
    }

    [Fact]
    public void ACallbackThatRestartsTheQueueKeepsItSequential()
    {
        _tasks.AddTask(Steps("a"), () =>
        {
            _tasks.Cancel();
            Add("b");
            Add("c");
        });
        _scene.Step(7);

        Assert.Equal("a0 b2 /b4 c4 /c6", Events);
    }

    [Fact]
    public void ATaskThatCancelsItsQueueInItsFirstStepStops()
    {
        _tasks.AddTask(Cancelling(), () => Note("callback"));
        _scene.Step(3);

        Assert.Empty(_events);

        IEnumerator<Wait?> Cancelling()
        {
            _tasks.Cancel();
            yield return null;
            Note("second step");
        }
    }

    [Fact]
    public void AStoppedTaskResumesWithTheRestOfItsWaitAndCompletesOnce()
    {
        var task = CoroutineTaskManager.Task.Create(Wait.Seconds(0.5)).Subscribe(() => Note("done")).Start();
        _scene.Step(2);
        task.Stop();
        _scene.Step(10);
        task.Start();
        _scene.Step(5);
        task.Start();
        _scene.Step(10);

        Assert.Equal("done15", Events);
    }

    [Fact]
    public void NothingRunsOnADestroyedHost()
    {
        var host = new SceneObject("Host").Add<PlayAudio>();
        host.Object.Destroy();
        new CoroutineTaskManager(host).AddTask(Steps("a"), () => Note("callback"));
        _scene.Step(4);

        Assert.Empty(_events);
    }

    public void Dispose() => _scene.Dispose();

    private void Add(string name, Priority priority = Priority.Default) => _tasks.AddTask(Steps(name), () => Note($"/{name}"), priority);

    private void Note(string what) => _events.Add($"{what}{_scene.Loop.Time.Frame}");

    private IEnumerator<Wait?> Steps(string name)
    {
        Note(name);
        yield return null;
        yield return null;
    }
}
