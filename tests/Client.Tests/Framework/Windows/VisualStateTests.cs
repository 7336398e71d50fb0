/*
 * Tests the state container that changes a view between named states, using a small template
 * written to a temporary folder. The constructor writes the file, builds a stage on that folder,
 * adds this assembly's types and shows the view, so each test starts with a fresh one. The states
 * cover visibility, colour, picture, placement and interactability. Timing and failure are watched
 * through Step, a transition of the tests' own that records its name when it starts and calls back
 * after a number of frames.
 */
using System.Numerics;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using SkiaSharp;

namespace Client.Tests.Framework.Windows;

public sealed class VisualStateTests : IDisposable
{
    /// <summary>
    /// Free, Money and Real share the group that applies without a groupId; the other groups change
    /// independently of it. Real and Large do nothing themselves and serve to leave the other
    /// states of their group. Slow starts its three branches after 0, 0.5 and 0.2 seconds.
    /// </summary>
    private const string Xml = """
        <area>
          <StateTransitionContainer>
            <State id="Free" shows="#free" hides="#price" color="#price red, #free #00FF00"/>
            <State id="Money" shows="#price" picture="#price ui_icons_coin">
              <SetItemStateTransitionData><selectable><InteractiveItem object="#buy" value="yes"/></selectable></SetItemStateTransitionData>
            </State>
            <State id="Real"/>
            <State id="Small" groupId="1">
              <SetRectTransformTransitionData><RectData transform="#free" sizeDelta="10 20" position="3 4"/></SetRectTransformTransitionData>
            </State>
            <State id="Large" groupId="1"/>
            <State id="Slow" groupId="2">
              <ParallelTransitionData>
                <InnerData><Step name="first"/></InnerData>
                <InnerData offset="0.5"><Step name="second" frames="6"/></InnerData>
                <InnerData offset="0.2"><SequenceTransitionData><Step name="third"/><Step name="fourth" frames="3"/></SequenceTransitionData></InnerData>
              </ParallelTransitionData>
            </State>
            <State id="Broken" groupId="3"><SequenceTransitionData><Step name="fails" fails="yes"/><Step name="last"/></SequenceTransitionData></State>
          </StateTransitionContainer>
          <image id="free" size="50 60"/><image id="price" size="50 50"/><button id="buy"/>
        </area>
        """;

    private readonly string _folder = Directory.CreateTempSubdirectory("states").FullName;
    private readonly ViewStage _stage;
    private readonly SceneObject _view;
    private readonly StateTransitionContainer _states;

    public VisualStateTests()
    {
        File.WriteAllText(Path.Combine(_folder, "view.xml"), Xml);
        _stage = new ViewStage(templates: _folder);
        // Without this the library would not know the Step elements in the XML. It has to come
        // before Show.
        _stage.Templates.AddTypes(typeof(VisualStateTests).Assembly);
        _view = _stage.Show("view");
        _states = _view.Get<StateTransitionContainer>()!;
        // A mistake in the XML fails here in the setup, rather than as a puzzling result in a
        // test.
        Assert.Empty(_stage.Faults);
    }

    /// <summary>
    /// The member names equal the state ids in the XML, by which an enum value finds its state.
    /// </summary>
    private enum Price
    {
        Free,
        Money,
    }

    [Fact]
    public void SettingAStateDeactivatesTheOthersOfItsGroup()
    {
        var (free, price, buy) = (Part("free"), Part("price"), Part("buy").Get<Button>()!);
        var calls = 0;

        _states.SetState("Free", () => calls++);
        // The callback has come within the call. The button is off because Money, which turns it
        // on, is not the current state.
        Assert.Equal((1, true, false, false), (calls, free.IsActive, price.IsActive, buy.Interactable));
        Assert.Equal((SKColors.Red, new SKColor(0, 255, 0)), (price.Get<Image>()!.Color, free.Get<Image>()!.Color));

        // Colours stay when a state is left.
        _states.SetState(Price.Money);
        // Money says nothing about the free image; it disappears because leaving Free takes back
        // what Free showed.
        Assert.Equal((false, true, true), (free.IsActive, price.IsActive, buy.Interactable));
        Assert.Equal(("ui_icons_coin", SKColors.Red), (price.Get<Image>()!.Picture!.Name, price.Get<Image>()!.Color));

        _states.SetState("Real", () => calls++);
        // Real has no transitions, so the hidden price and the disabled button come solely from
        // leaving Money.
        Assert.Equal((2, false, false), (calls, price.IsActive, buy.Interactable));

        // An unknown state changes nothing.
        _states.SetState("real", () => calls++);
        Assert.Equal((3, false, false), (calls, free.IsActive, price.IsActive));

        var token = new GuiProgressData<Price>(Price.Free);
        _states.SetState(token);
        // These transitions take no time, so the token is finished when SetState returns.
        Assert.False(token.KeepWaiting);
        Assert.True(free.IsActive);
    }

    [Fact]
    public void ARectTransitionRestoresTheSavedPlacement()
    {
        var rect = (RectTransform)Part("free").Transform;

        // Large leaves Small before Small was ever applied. With no changed placement to take
        // back, the rect must keep the template's 50 by 60.
        _states.SetState("Large");
        Assert.Equal((new Vector2(50, 60), Vector2.Zero), (rect.SizeDelta, rect.AnchoredPosition));
        _states.SetState("Small");
        Assert.Equal((new Vector2(10, 20), new Vector2(3, 4)), (rect.SizeDelta, rect.AnchoredPosition));
        _states.SetState("Large");
        Assert.Equal((new Vector2(50, 60), Vector2.Zero), (rect.SizeDelta, rect.AnchoredPosition));
    }

    [Fact]
    public void AChangeIsCompleteWhenItsSlowestTransitionIs()
    {
        // A new list for this test, shared with the steps through the static property; an earlier
        // test on the same thread may have left names in the old one.
        var seen = Step.Seen = [];
        _states.SetState("Slow", () => seen.Add("done"));
        Assert.Equal(["first"], seen);

        _stage.Run(0.4f);
        // At 0.4 seconds the branch with offset 0.2 has started both its steps, while the one with
        // offset 0.5 is still waiting.
        Assert.Equal(["first", "third", "fourth"], seen);

        // A later change on the same view does not take the earlier one's end.
        _states.SetState("Large", () => seen.Add("other"));
        _stage.Run(0.15f);
        // Large belongs to another group and completes at once, without ending Slow. At 0.55
        // seconds "second" has started but still needs some of its six frames.
        Assert.Equal(["first", "third", "fourth", "other", "second"], seen);
        _stage.Run(0.2f);
        // "done" waits for "second", the last step to end, although "first" and the sequence
        // finished long before.
        Assert.Equal("done", seen[^1]);
        Assert.Equal(6, seen.Count);
    }

    [Fact]
    public void AFailingTransitionStillCompletesItsChange()
    {
        var seen = Step.Seen = [];
        _stage.Loop.Start(Wait());
        _stage.Run(0.1f);

        // "fails" throws before it records its name. The sequence goes on to "last", and the
        // awaited token still finishes.
        Assert.Equal(["last", "done"], seen);

        IEnumerator<Wait?> Wait()
        {
            // The namespace is written out because the local function hides the type of the same
            // name.
            yield return Engine.Loop.Wait.For(_states.SetStateAsync("Broken", force: false));
            seen.Add("done");
        }
    }

    public void Dispose()
    {
        _stage.Dispose();
        // Deleted only after the stage whose templates came from it has been disposed.
        Directory.Delete(_folder, recursive: true);
    }

    private SceneObject Part(string name) => _view.Find(name)!;

    public sealed class Step : BasicTransitionData<StepTransition, Step>
    {
        /// <summary>
        /// Each thread has its own list, so test classes running in parallel don't mix their names.
        /// An initialiser would run for one thread only, hence the getter creates the list on first
        /// use.
        /// </summary>
        [ThreadStatic]
        private static List<string>? _seen;

        public static List<string> Seen
        {
            get => _seen ??= [];
            set => _seen = value;
        }

        public string Name { get; set; } = "";

        public int Frames { get; set; }

        public bool Fails { get; set; }
    }

    public sealed class StepTransition : BasicTransition<Step>
    {
        /// <summary>
        /// The name is recorded at the start, and the callback, which lets a surrounding sequence
        /// go on, follows after Frames turns of the loop. With 0 frames the coroutine calls back
        /// without yielding.
        /// </summary>
        public override void Execute(Action? callback)
        {
            if (Data.Fails)
            {
                throw new InvalidOperationException("this step fails");
            }

            Step.Seen.Add(Data.Name);
            Data.Object.Loop.Start(Steps());

            IEnumerator<Wait?> Steps()
            {
                for (var frame = 0; frame < Data.Frames; frame++)
                {
                    yield return null;
                }

                callback?.Invoke();
            }
        }
    }
}
