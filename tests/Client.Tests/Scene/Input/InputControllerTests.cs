/*
 * Feeds pointer and focus events into the input controller and checks which gestures come out. The
 * test class is itself the movable object, and the two targets in the middle of the screen report
 * taps and long touches, so everything ends up in one list of events in the order it happened. A
 * direction of "None" marks the end of movement and is expected after each completed press, even
 * after a tap.
 */
using Client.Explorer;
using Client.Scenes;
using Engine.Graphics;
using Engine.Input;
using Engine.Objects;
using static Client.Scenes.InputController;

namespace Client.Tests.Scenes;

/// <summary>On a screen of 1920 x 1080 with the default settings: edge bands and swipe distance of 192 pixels, a long touch of 0.5 s.</summary>
public sealed class InputControllerTests : IMovable, IDisposable
{
    private const float Middle = 960;
    /// <summary>
    /// Lies between the edge bands, which end at 192 and begin at 1920 - 192 = 1728, and away from
    /// both targets.
    /// </summary>
    private const float EmptyGround = 500;

    private readonly BareScene _scene = new();
    private readonly InputController _input = new();
    private readonly List<string> _events = [];
    private readonly SceneObject _front;

    public InputControllerTests()
    {
        // The storage and the input provider are registered before the controller is initialized,
        // and the scene with its driver exists even earlier, through the field initializer.
        IIC.Register<IRuntimeDataStorage>(new IngameStorage());
        IIC.Register<IInputProvider>(new TouchInputProvider());
        _input.Initialize(new SceneObject("Camera").Add<Camera>());
        _input.RegisterIMovable(this);
        _front = AddTarget("front", order: 2);
        AddTarget("back", order: 1);
    }

    /// <summary>
    /// A move of 191 pixels is no swipe, while 192 is one. With frames of 0.1 s, three frames stay
    /// below the long touch of 0.5 s and seven exceed it. The last case moves 300 pixels but began
    /// on a target, so it remains a tap.
    /// </summary>
    [Theory]
    [InlineData(1850, 1850, 1, "Right None")]
    [InlineData(50, 50, 1, "Left None")]
    [InlineData(EmptyGround, EmptyGround + 191, 2, "None")]
    [InlineData(EmptyGround, EmptyGround + 192, 2, "Right None")]
    [InlineData(EmptyGround, EmptyGround - 200, 2, "Left None")]
    [InlineData(Middle, Middle, 3, "tap front None")]
    [InlineData(Middle, Middle, 7, "touch front None")]
    [InlineData(Middle, Middle + 300, 2, "tap front None")]
    public void APressBecomesOneGesture(float from, float to, int frames, string expected)
    {
        Send(new PointerPressed(PointerButton.Primary, from, 540));
        _scene.Loop.Input.Queue.Add(new PointerMoved(to, 540));
        _scene.Step(frames);
        Send(new PointerReleased(PointerButton.Primary, to, 540));

        Assert.Equal(expected, string.Join(' ', _events));
    }

    [Fact]
    public void AnEdgePressDoesNotTapWhatThePressBeforeItHit()
    {
        Click(Middle);
        Click(1850);

        Assert.Equal("tap front None Right None", string.Join(' ', _events));
    }

    /// <summary>
    /// With the front target hidden, the second click of the pair would reach the one behind it. It
    /// must be ignored, and the next single click taps "back".
    /// </summary>
    [Fact]
    public void ADoubleClickCountsOnlyForWhatTheFirstClickHit()
    {
        Click(Middle);
        _front.SetActive(false);
        Click(Middle, clicks: 2);
        Click(Middle);

        Assert.Equal("tap front None None tap back None", string.Join(' ', _events));
    }

    [Fact]
    public void ADoubleClickWithinOneSlowFrameCounts()
    {
        // Nothing advances between these events, so both clicks of the pair are handled in the
        // same frame and both must tap.
        _scene.Loop.Input.Queue.Add(new PointerPressed(PointerButton.Primary, Middle, 540));
        _scene.Loop.Input.Queue.Add(new PointerReleased(PointerButton.Primary, Middle, 540));
        Click(Middle, clicks: 2);

        Assert.Equal("tap front None tap front None", string.Join(' ', _events));
    }

    [Fact]
    public void AfterAClickThatCameTooEarlyTheNextOneCounts()
    {
        // The first click falls into the time when a window holds the input and hits nothing. The
        // second one carries a click count of 2 but must still tap.
        _input.SetStateActivation(ActivationState.ShowGui);
        Click(Middle);
        _input.SetStateActivation(ActivationState.HideGui);
        Click(Middle, clicks: 2);

        Assert.Equal("None tap front None", string.Join(' ', _events));
    }

    [Fact]
    public void LosingTheFocusStopsTheTeam()
    {
        Send(new PointerPressed(PointerButton.Primary, 1850, 540));
        // No release follows, so the lost focus alone has to end the movement.
        Send(new FocusChanged(false));

        Assert.Equal(["Right", "None"], _events);
    }

    [Fact]
    public void AWindowTakesTheInputAndThePressThatItInterruptedIsForgotten()
    {
        Send(new PointerPressed(PointerButton.Primary, Middle, 540));
        _input.SetStateActivation(ActivationState.ShowGui);
        // One second is longer than a long touch needs, so a press that was still remembered would
        // show up as "touch front".
        _scene.Step(10);
        Click(1850);
        Assert.Equal(["None"], _events);

        _input.SetStateActivation(ActivationState.HideGui);
        Click(Middle);
        Assert.Equal(["None", "tap front", "None"], _events);
    }

    public void Dispose() => _scene.Dispose();

    void IMovable.Move(DirectionType direction) => _events.Add($"{direction}");

    /// <summary>
    /// Both targets stand at the same place, so the higher sorting order decides which one is hit.
    /// Each listens for taps and long touches, which shows that a press triggers just one of them.
    /// </summary>
    private SceneObject AddTarget(string name, int order)
    {
        var target = new SceneObject(name);
        target.Add<BoxCollider>();
        target.Add(new SpriteRenderer { SortingOrder = order });
        _input.RegisterITap(new TappedObject(target, () => _events.Add($"tap {name}")));
        _input.RegisterILongTouchable(new Touchable(target, () => _events.Add($"touch {name}")));
        return target;
    }

    // Both halves within one frame.
    private void Click(float x, int clicks = 1)
    {
        _scene.Loop.Input.Queue.Add(new PointerPressed(PointerButton.Primary, x, 540, clicks));
        Send(new PointerReleased(PointerButton.Primary, x, 540));
    }

    private void Send(InputEvent input)
    {
        _scene.Loop.Input.Queue.Add(input);
        _scene.Step();
    }

    private sealed class Touchable(SceneObject target, Action touched) : ILongTouchable
    {
        public SceneObject GetGameObjectInstance() => target;

        public void Touch() => touched();
    }
}
