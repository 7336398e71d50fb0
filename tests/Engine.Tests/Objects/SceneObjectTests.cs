/*
 * Checks the life cycle of scene objects and their components, the object tree, transforms and
 * scenes. Most evidence comes from Recorder, a component that writes each callback into a list
 * shared with the test. Expect compares that list and empties it, so each call covers only what
 * happened since the last one. Frames pass only when a test calls Advance.
 */
using System.Numerics;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Tests.Objects;

public class SceneObjectTests
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _seen = [];

    [Fact]
    public void CallbacksFollowTheLifeOfAnObject()
    {
        var parent = new SceneObject("parent");
        // Under an inactive parent the component is created but not enabled, which separates the
        // two callbacks.
        parent.SetActive(false);
        var child = new SceneObject("child", parent);
        Recorder.On(child, _seen);
        Expect("created");

        parent.SetActive(true);
        Expect("enabled");

        _loop.Advance(0.02);
        // A frame of no length still updates, and "started" does not come a second time.
        _loop.Advance(0);
        Expect("started", "update", "late", "update", "late");

        // Disabling the component already reports "disabled", so deactivating the parent
        // afterwards adds nothing.
        child.Get<Recorder>()!.IsEnabled = false;
        parent.SetActive(false);
        _loop.Advance(0.02);
        Expect("disabled");

        // An active parent is not enough while the component itself is disabled; "enabled" comes
        // only when both allow it.
        parent.SetActive(true);
        Expect();
        child.Get<Recorder>()!.IsEnabled = true;
        _loop.Advance(0.02);
        Expect("enabled", "physics", "update", "late");

        parent.Destroy(afterSeconds: 0.05);
        // The later deadline does not postpone the first: the object is gone after 0.01 + 0.05 =
        // 0.06 s, past 0.05 but short of 0.1.
        parent.Destroy(afterSeconds: 0.1);
        _loop.Advance(0.01);
        Assert.False(child.IsDestroyed);
        _seen.Clear();
        _loop.Advance(0.05);
        // The same 0.06 s hold three physics steps of 0.02 s. Destruction comes after the update
        // and before the late update, so "late" is missing.
        Expect("physics", "physics", "physics", "update", "disabled", "destroyed");
        Assert.True(child.IsDestroyed && parent.IsDestroyed && child.Get<Recorder>()!.IsDestroyed);

        _loop.Advance(1);
        Expect();
    }

    // A template's parts refer to each other, so none may run before all of them are filled.
    [Fact]
    public void CreationCallbacksRunAfterTheWholeBuild()
    {
        var root = SceneObject.Build(() =>
        {
            var made = new SceneObject("made");
            Recorder.On(made, _seen, "a ");
            // The end of this nested Build must not release the callbacks, since the outer one is
            // still running; the empty Expect below checks that.
            SceneObject.Build(() => Recorder.On(new SceneObject("inner", made), _seen, "b "));
            Expect();
            return made;
        });

        Expect("a created", "b created", "a enabled", "b enabled");
        Assert.Equal("inner", root.Children.Single().Name);
    }

    [Fact]
    public void CallbacksMayChangeTheTreeThatTheyAreCalledFrom()
    {
        var root = new SceneObject("root");
        // Kept inactive while it is filled, because On adds the component before Enabled is
        // assigned; in an active tree "enabled" would run too early.
        root.SetActive(false);
        foreach (var name in new[] { "a", "b", "c" })
        {
            var child = new SceneObject(name, root);
            // The middle child destroys itself while the root is still enabling its children, and
            // the walk must neither skip "c" nor visit it twice.
            Recorder.On(child, _seen, name + " ").Enabled = name == "b" ? () => child.Destroy() : () => _seen.Add(name);
        }

        _seen.Clear();
        root.SetActive(true);

        Expect("a enabled", "a", "b enabled", "b disabled", "b destroyed", "c enabled", "c");
    }

    [Fact]
    public void ObjectsAreFoundByTypeAndPath()
    {
        var root = new SceneObject("root");
        var hidden = new SceneObject("View", root);
        var head = new SceneObject("Head", hidden);
        var last = new SceneObject("last", root);
        hidden.SetActive(false);
        Recorder.On(head, _seen);
        Recorder.On(last, _seen);

        Assert.Same(head, root.Find("View/Head"));
        Assert.Null(root.Find("View/Foot"));
        // The search passes over the inactive "View" branch and finds "last"; with inactive
        // objects included, "Head" comes first because its branch precedes "last".
        Assert.Same(last, root.GetInChildren<INamed>()!.Object);
        Assert.Same(head, root.GetInChildren<INamed>(includeInactive: true)!.Object);
        Assert.Equal([last], root.GetAllInChildren<INamed>().Select(found => found.Object));
        Assert.Equal([head, last], _loop.Scenes.Active.GetAll<INamed>(includeInactive: true).Select(found => found.Object));
        Assert.Equal([hidden, last], root.Children);
        last.SetAsFirstSibling();
        Assert.Equal([last, hidden], root.Children);
        // "Head" is a descendant of the root, so this would close a cycle.
        Assert.Throws<ArgumentException>(() => root.SetParent(head));
    }

    [Fact]
    public void RotatingAboutYMirrorsChildren()
    {
        var figure = new SceneObject("figure") { Transform = { LocalPosition = new(100, 50, 0), LocalScale = new(2, 2, 1) } };
        var hand = new SceneObject("hand", figure) { Transform = { LocalPosition = new(10, 5, 0), LocalEulerAngles = new(0, 0, 30) } };
        // The parent's scale applies to the offset: 100 + 2 * 10 = 120 and 50 + 2 * 5 = 60. After
        // the half turn about Y, x becomes 100 - 20 = 80.
        AssertNear(new(120, 60, 0), hand.Transform.Position);

        figure.Transform.LocalEulerAngles = new(0, 180, 0);
        AssertNear(new(80, 60, 0), hand.Transform.Position);
        AssertNear(new(10, 5, 0), hand.Transform.LocalPosition);

        // Taken out of the figure it stays where it was, mirrored and twice as large.
        var world = hand.Transform.ToWorld(new(3, 1, 0));
        hand.SetParent(null);
        AssertNear(world, hand.Transform.ToWorld(new(3, 1, 0)));
        AssertNear(new(2, 2, 1), hand.Transform.LocalScale);
        AssertNear(new(0, 180, 30), hand.Transform.EulerAngles);

        // The local values stay as they are, here (80, 60, 0), and are read in the mirrored,
        // doubled figure: 100 - 160 = -60 and 50 + 120 = 170.
        hand.SetParent(figure, keepWorld: false);
        AssertNear(new(-60, 170, 0), hand.Transform.Position);
        hand.Transform.Position = new(0, 0, 7);
        AssertNear(new(0, 0, 7), hand.Transform.Position);
    }

    [Fact]
    public void LoadingASceneReplacesAllButThePersistentScene()
    {
        _loop.Scenes.Fill = name =>
        {
            Recorder.On(new SceneObject("root of " + name), _seen, name + " ");
            // For "missing" the object already exists when the load is reported as failed, and its
            // recorder must still stay silent.
            return name != "missing";
        };
        var lasting = new SceneObject("lasting");
        var hall = _loop.Scenes.Load("hall")!;
        var side = _loop.Scenes.Load("side", beside: true)!;
        var guest = new SceneObject("guest");
        // The guest went to the hall, which stays active when a scene is loaded beside it; hence
        // two roots there and one in the side scene.
        Assert.Equal((hall, 2, 1), (_loop.Scenes.Active, hall.Roots.Count, side.Roots.Count));
        _loop.Scenes.Keep(guest);
        _seen.Clear();

        Assert.Null(_loop.Scenes.Load("missing"));
        Expect();

        _loop.Scenes.Load("stage");
        // The old scenes are taken down completely, the last loaded first, before the new one gets
        // its first callback.
        Expect("side disabled", "side destroyed", "hall disabled", "hall destroyed", "stage created", "stage enabled");
        Assert.Equal(["stage"], _loop.Scenes.All.Select(scene => scene.Name));
        Assert.Equal([lasting, guest], _loop.Scenes.Lasting.Roots);
        Assert.False(_loop.Scenes.Unload(hall));

        _loop.Dispose();
        Assert.True(lasting.IsDestroyed);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"{expected} is not {actual}");

    private void Expect(params string[] callbacks)
    {
        Assert.Equal(callbacks, _seen);
        _seen.Clear();
    }

    private interface INamed
    {
        SceneObject Object { get; }
    }

    private sealed class Recorder : Component, INamed
    {
        private List<string> _seen = [];
        private string _name = "";

        public Action Enabled { get; set; } = () => { };

        /// <summary>
        /// The list and the name are set before Add, because Add can call OnCreated and OnEnabled
        /// straight away.
        /// </summary>
        public static Recorder On(SceneObject owner, List<string> seen, string name = "") =>
            owner.Add(new Recorder { _seen = seen, _name = name });

        protected override void OnCreated() => _seen.Add(_name + "created");

        protected override void OnEnabled()
        {
            // Recorded before the action runs, so that whatever the action causes, such as "b
            // disabled", follows it in the list.
            _seen.Add(_name + "enabled");
            Enabled();
        }

        protected override void OnStarted() => _seen.Add(_name + "started");

        protected override void OnPhysicsStep() => _seen.Add(_name + "physics");

        protected override void OnUpdate() => _seen.Add(_name + "update");

        protected override void OnLateUpdate() => _seen.Add(_name + "late");

        protected override void OnDisabled() => _seen.Add(_name + "disabled");

        protected override void OnDestroyed() => _seen.Add(_name + "destroyed");
    }
}
