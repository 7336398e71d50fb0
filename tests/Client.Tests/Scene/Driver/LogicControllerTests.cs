/*
 * Checks how the scene driver calls its registered objects during updates and at the end of a
 * scene. Subscribers write to a shared list of calls, whose order is the result.
 */
using Client.Scenes;

namespace Client.Tests.Scenes;

public class LogicControllerTests
{
    private readonly List<string> _calls = [];

    [Fact]
    public void AnObjectIsCalledOncePerPassAndOneAddedMeanwhileInTheSamePass()
    {
        // "first" is registered twice and adds "late" again in each pass, yet both are called once
        // per pass. "late" already runs in the pass that adds it.
        using var scene = new BareScene();
        var late = new Subscriber(() => _calls.Add("late"));
        var first = new Subscriber(() =>
        {
            _calls.Add("first");
            LogicController.I.RegisterIUpdate(late);
        });
        LogicController.I.RegisterIUpdate(first);
        LogicController.I.RegisterIUpdate(first);

        scene.Step(2);

        Assert.Equal(["first", "late", "first", "late"], _calls);
    }

    [Fact]
    public void TheEndOfASceneDisposesInOrderDespiteAFailureAndClearsTheRegistryLast()
    {
        using var scene = new BareScene();
        // Announces the failure that the second disposable causes on purpose.
        scene.Log.Expect("broken");
        IIC.Register<IRuntimeDataStorage>(new IngameStorage());
        scene.Loop.Time.Scale = 3;
        LogicController.I.RegisterIDisposable(new Subscriber(() => _calls.Add("first")));
        LogicController.I.RegisterIDisposable(new Subscriber(() => throw new InvalidOperationException("broken")));
        // Registered after the failing one, so its entry proves two things: disposal went on, and
        // the registry was still filled at that time.
        LogicController.I.RegisterIDisposable(new Subscriber(() => _calls.Add($"registry is there: {IIC.Find<IRuntimeDataStorage>() != null}")));

        LogicController.I.Object.Destroy();

        Assert.Equal(["first", "registry is there: True"], _calls);
        Assert.Null(IIC.Find<IRuntimeDataStorage>());
        // The scale of 3 must not outlive the scene.
        Assert.Equal((1, false), (scene.Loop.Time.Scale, LogicController.Exists));
    }

    private sealed class Subscriber(Action call) : IUpdate, IDisposable
    {
        public void Update() => call();

        public void Dispose() => call();
    }
}
