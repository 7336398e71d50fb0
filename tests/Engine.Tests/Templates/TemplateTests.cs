/*
 * Checks how XML templates become object trees and what is reported when a template is wrong. Each
 * test opens its own CanvasStage, then either passes inline XML to Show or hands named templates
 * to the constructor and copies them through the stage's Library. The classes nested at the end
 * are the receivers: attributes and child elements fill their members, "#id" references become
 * links to other parts, and View logs the methods that events call on it. Problems in a template
 * are collected in stage.Faults, so tests of valid XML often assert that it is empty.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;
using Engine.Templates;
using Engine.Tests.Canvas;
using SkiaSharp;

namespace Engine.Tests.Templates;

public class TemplateTests
{
    [Fact]
    public void AComponentIsFilledFromItsTemplate()
    {
        using var stage = new CanvasStage();

        // The View refers to ids that are declared further down, so references can only be
        // resolved once the elements after it are known. The member's type decides what an id
        // yields: "#a" is a Button in Buttons but a Transform in Way, and "#line" is a Template.
        var view = stage.Show("""
            <column>
              <View title="#title" buttons="#a #b" way="#b #a" prices="1 2 3" color="#FF8000" place="top-left" row="#line" image="#line">
                <offers><Offer price="5" label="#title"/><Offer price="7"><Prize count="2"/></Offer></offers>
                <Offer price="9"/>
              </View>
              <label id="title" text="rate"/>
              <button id="a"/><button id="b"/>
              <row id="line" template="yes"><image id="inner"/><label text="rate"/></row>
            </column>
            """).Get<View>()!;

        Assert.Empty(stage.Faults);
        // The stage shows a text key in brackets, so the key "rate" reads "[rate]".
        Assert.Equal("[rate]", view.Title.Text);
        Assert.Equal(["a", "b"], view.Buttons.Select(button => button.Object.Name));
        // References keep the order of the attribute, not that of the elements: "#b #a" gives b
        // before a.
        Assert.Equal(["b", "a"], view.Way.Select(place => place.Object.Name));
        Assert.Equal([1, 2, 3], view.Prices);
        Assert.Equal((new SKColor(255, 128, 0), Align.TopLeft), (view.Color, view.Place));
        // The offers inside the <offers> wrapper and the bare <Offer> after it land in the same
        // list, in document order: 5 and 7, then 9.
        Assert.Equal([5, 7, 9], view.Offers.Select(offer => offer.Price));
        Assert.Same(view.Title, view.Offers[0].Label);
        Assert.Equal(2, view.Offers[1].Prize!.Count);
        // OnCreated reads the title and the row, so this holds only if members are filled before
        // that call.
        Assert.True(view.WasCompleteWhenCreated);

        // The template itself is never shown; each copy is a new one.
        Assert.DoesNotContain(view.Object.Children, child => child.Name == "line");
        Assert.Same(view.Object, view.Row.Parent);
        // Create returns the root of the copy, while Create<TextLabel> returns the label inside
        // it. The label's parent is thus the root of the second copy, which must differ from the
        // first.
        var (first, second) = (view.Row.Create(view.Object), view.Row.Create<TextLabel>(view.Object));
        Assert.NotSame(first, second.Object.Parent);
        Assert.Equal(("line", "[rate]"), (first.Name, second.Text));
    }

    [Fact]
    public void EveryCopyHasPartsOfItsOwn()
    {
        using var stage = new CanvasStage(("item", """
            <row id="item" turn="5">
              <View title="#title" buttons="#a" way="#a" prices="1 2" place="top-left"><Offer price="5" label="#title"/></View>
              <label id="title" text="rate"/>
              <button id="a" size="50 40" click="Select(3)"/>
            </row>
            """));

        // From the third on, a copy repeats recorded steps; those outside the canvas have steps of their own.
        SceneObject?[] parents = [stage.Canvas, stage.Canvas, stage.Canvas, null, null, null, new SceneObject("world")];
        // ToList creates the seven copies once, before the checks. A lazy query would create new
        // ones on each enumeration, and parts shared between copies could go unnoticed.
        var copies = parents.Select(parent => stage.Library.Create("item", parent)!).ToList();

        foreach (var (copy, parent) in copies.Zip(parents))
        {
            Assert.Same(parent, copy.Parent);
            // The View is a component of the row itself and takes no place among the children, so
            // the label is child 0 and the button child 1.
            var (view, label, button) = (copy.Get<View>()!, copy.Children[0].Get<TextLabel>()!, copy.Children[1].Get<Button>()!);
            button.Click.Invoke();
            // A click bound to another copy's View would leave this list empty and give the other
            // one a second entry.
            Assert.Equal(["3"], view.Calls);
            // The angle is rounded because the turn of 5 degrees may come back with a small
            // floating-point error.
            Assert.Equal(("item", 5, "[rate]", Align.TopLeft), (copy.Name, MathF.Round(copy.Transform.LocalEulerAngles.Z), label.Text, view.Place));
            Assert.Equal([1, 2], view.Prices);
            Assert.Same(label, view.Title);
            Assert.Same(label, Assert.Single(view.Offers).Label);
            Assert.Same(button, Assert.Single(view.Buttons));
            Assert.Same(button.Transform, Assert.Single(view.Way));
        }

        // Compares the lists by reference: seven copies must hold seven separate Buttons lists,
        // even though their contents look alike.
        Assert.Equal(copies.Count, copies.Select(copy => copy.Get<View>()!.Buttons).Distinct(ReferenceEqualityComparer.Instance).Count());
    }

    [Fact]
    public void ACopyCallsTheComponentAboveIt()
    {
        using var stage = new CanvasStage(("item", """<button click="Select(3)"/>"""));
        // The list is built once, so the views that receive the copies are the same ones that are
        // checked at the end. Four copies also cover the repeated steps that begin with the third.
        var views = Enumerable.Range(0, 4).Select(_ => new SceneObject("view", stage.Canvas, new RectTransform()).Add<View>()).ToList();

        // The button has no Select method of its own, so the call has to find the View on the
        // parent given to this copy.
        views.ForEach(view => stage.Library.Create("item", view.Object)!.Get<Button>()!.Click.Invoke());

        Assert.All(views, view => Assert.Equal(["3"], view.Calls));
    }

    [Fact]
    public void ANestedTemplateTakesValuesPartsAndContent()
    {
        // "$size|100 50" takes the caller's size, or 100 50 if none is given. The image with
        // if="$icon" exists only when an icon is passed, and <content/> marks where the caller's
        // children go.
        using var stage = new CanvasStage(
            ("kit/plate", """<row size="$size|100 50"><label id="label" text="$text" sample="$sample" color="$ink|red"/><image if="$icon" id="icon"/><content/></row>"""),
            ("kit/big-plate", """<plate size="300 50" text="$text" label.fontSize="40"><image id="own"/><content/></plate>"""));

        var shown = stage.Show("""
            <column>
              <View title="#first.label" other="#second.own"/>
              <plate id="first" text="rate" label.fontSize="30" spacing="7"><image id="mine"/></plate>
              <big-plate id="second" text="buy" icon="yes"><image id="yours"/></big-plate>
              <Watch image="#mine" other="#yours"/>
            </column>
            """);

        Assert.Empty(stage.Faults);
        var (first, second) = (shown.Children[0], shown.Children[1]);
        var labels = shown.GetAllInChildren<TextLabel>();
        Assert.Equal(["[rate] 30", "[buy] 40"], labels.Select(label => $"{label.Text} {label.FontSize}"));
        Assert.Equal(SKColors.Red, labels[0].Color);
        // The plate's template never mentions spacing, yet the value reaches the row at its root.
        Assert.Equal(7, first.Get<Row>()!.Spacing);
        Assert.Equal(["label", "mine"], first.Children.Select(child => child.Name));
        // The icon given to big-plate reaches the inner plate although big-plate doesn't pass it
        // on by name. Its own image comes before the caller's, following the order inside its
        // <plate>.
        Assert.Equal(["label", "icon", "own", "yours"], second.Children.Select(child => child.Name));
        // Parts of a copy are reached through the copy's id, as in "#first.label". Children that
        // the caller writes as content keep ids in the caller's scope, so the Watch finds "#mine"
        // directly.
        Assert.Equal(("label", "own"), (shown.Get<View>()!.Title.Object.Name, shown.Get<View>()!.Other!.Object.Name));
        Assert.Equal(("mine", "yours"), (shown.Get<Watch>()!.Image!.Object.Name, shown.Get<Watch>()!.Other!.Object.Name));
    }

    [Fact]
    public void AProjectileIsCreatedAtItsElementsWorldPosition()
    {
        using var stage = new CanvasStage(("archer", """
            <object at="100 50" turn="0 180 0"><View row="#arrow"/><object id="arrow" template="yes" at="20 30"/></object>
            """));

        var arrow = stage.Library.Create("archer")!.Get<View>()!.Row.CreateApart();

        Assert.Null(arrow.Parent);
        // The archer's half turn about Y mirrors the arrow's x offset: 100 - 20 = 80, while y is
        // 50 + 30 = 80. X is rounded because the rotation leaves a small error.
        Assert.Equal(new Vector2(80, 80), new Vector2(MathF.Round(arrow.Transform.Position.X), arrow.Transform.Position.Y));
        Assert.Equal(180, arrow.Transform.EulerAngles.Y, 0.01f);
    }

    [Fact]
    public void DrawnEffectsNeedNoFile()
    {
        using var stage = new CanvasStage(
            ("effects/any-effect", """<effect effect="$name" tag="$position"/>"""),
            ("effects/any-shot", """<puppet puppet="$name"/>"""),
            ("effects/taunt", """<object/>"""),
            ("kit/ribbon", """<label/>"""));

        var heal = stage.Library.Create("fx_Heal")!;
        Assert.True(heal.Get<ParticleSystem>()!.MainDuration > 0.1f);
        Assert.Equal("bottom", heal.Tag);
        Assert.Equal("gust", stage.Library.Create("gust")!.Get<PuppetRenderer>()!.Puppet!.Shape.Name);
        // A template of its own goes before a drawn effect: this one is a bare object, so no
        // particle system appears.
        Assert.Null(stage.Library.Create("taunt")!.Get<ParticleSystem>());
        Assert.False(stage.Library.Has("blade"));

        // In a window, the kit's template takes precedence.
        Assert.Single(stage.Show("<area><ribbon/></area>").GetAllInChildren<TextLabel>());
        Assert.Empty(stage.Faults);
    }

    [Fact]
    public void EventsCallMethods()
    {
        using var stage = new CanvasStage();
        // Covers three forms of binding: several calls with fixed arguments, a method without an
        // argument that receives the event's own value, and a call directed at another object by
        // id.
        var shown = stage.Show("""
            <column>
              <View id="view"/>
              <row>
                <button id="a" size="50 50" click="Select(3); Say(two)"/>
                <area id="b" size="50 50"><Toggle changed="Switch"/></area>
                <button id="c" size="50 50" click="#other.Select(5)"/>
              </row>
              <area id="other"><View/></area>
            </column>
            """);
        var (view, other) = (shown.Get<View>()!, shown.Children[1].Get<View>()!);

        foreach (var one in shown.Children[0].Children)
        {
            stage.Click(one);
        }

        Assert.Empty(stage.Faults);
        Assert.Equal(["3", "two", "True"], view.Calls);
        Assert.Equal(["5"], other.Calls);

        // Subscribers added by code can be removed; the template's bindings stay.
        var click = shown.Children[0].Children[2].Get<Button>()!.Click;
        click.Add(() => view.Calls.Clear());
        click.RemoveAll();
        click.Invoke();
        // Had the added subscriber survived RemoveAll, view.Calls would be empty. The button's own
        // binding still runs, taking other.Calls from 1 to 2.
        Assert.Equal((3, 2), (view.Calls.Count, other.Calls.Count));
    }

    /// <summary>
    /// Each case holds one mistake and the exact message it must give. Quotes are single here only
    /// to keep the strings readable; the test turns them into double ones.
    /// </summary>
    [Theory]
    [InlineData("<image colour='red'/>", "<image> has no attribute 'colour'")]
    [InlineData("<image color='reddish'/>", "color: 'reddish' is not a valid SKColor")]
    [InlineData("<image picture='ui_nothing'/>", "picture: unknown Picture 'ui_nothing'")]
    [InlineData("<label text='missing'/>", "unknown text 'missing'")]
    [InlineData("<label align='up'/>", "align: 'up' is not a valid Align; expected one of TopLeft, Top, TopRight, Left, Middle, Right, BottomLeft, Bottom, BottomRight")]
    [InlineData("<image size='wide'/>", "size: invalid value 'wide'")]
    [InlineData("<buton/>", "<buton> is neither a kind of object nor a template")]
    [InlineData("<shown/>", "<shown> would contain itself")]
    [InlineData("<area><Vieww/></area>", "unknown or ambiguous component Vieww")]
    [InlineData("<area><View title='#label'/></area>", "title: unknown id #label")]
    [InlineData("<area><View title='#a'/><image id='a'/></area>", "title: #a is not of type TextLabel")]
    [InlineData("<area><Captioned/></area>", "Captioned needs 'caption'")]
    [InlineData("<area><Captioned caption='#label'/></area>", "caption: unknown id #label")]
    [InlineData("<button click='Vanish'/>", "click: no method 'Vanish' on this object or its parents")]
    [InlineData("<area><View/><button click='Select(three)'/></area>", "click: 'three' is not a valid Int32")]
    [InlineData("<area><View/><button click='Select'/></area>", "click: Select needs an argument: Select(…)")]
    public void AWrongNameIsAFaultWithItsLine(string xml, string fault)
    {
        using var stage = new CanvasStage();

        stage.Show($"<area>\n{xml.Replace('\'', '"')}\n</area>");

        Assert.Equal([$"shown.xml(2): {fault}"], stage.Faults);
    }

    [Fact]
    public void ASceneIsFilledFromItsTemplate()
    {
        using var stage = new CanvasStage(("scenes/yard", """
            <scene>
              <camera id="eye" orthographicSize="300"/>
              <object id="gate" at="100 -20"><sprite id="door" sortingOrder="2" at="5 0 1" turn="90"/></object>
              <canvas mode="Camera" camera="#eye"><View other="#sign"/><image id="sign" size="10 10"/></canvas>
            </scene>
            """));
        // Has to be set before Load, which relies on it to fill the scene from "scenes/yard".
        stage.Loop.Scenes.Fill = stage.Library.FillScene;

        var scene = stage.Loop.Scenes.Load("yard")!;
        stage.Loop.Advance(0.01);

        Assert.Empty(stage.Faults);
        // The canvas has no id, so it is named after its element.
        Assert.Equal(["eye", "gate", "canvas"], scene.Roots.Select(root => root.Name));
        Assert.Same(scene.Get<Camera>(), scene.Get<UiCanvas>()!.Camera);
        // The gate's position plus the door's offset: 100 + 5, -20 + 0 and 0 + 1. The door's own
        // turn doesn't move it.
        Assert.Equal(new Vector3(105, -20, 1), scene.Get<SpriteRenderer>()!.Transform.Position);
        Assert.Equal("sign", scene.Get<View>()!.Other!.Object.Name);
        Assert.Null(stage.Loop.Scenes.Load("nowhere"));
    }

    [Fact]
    public void AMalformedFileIsAFaultWithItsLine()
    {
        using var stage = new CanvasStage(("broken", "<area>\n<image>\n</area>"));
        Assert.Null(stage.Library.Create("broken"));
        Assert.Null(stage.Library.Create("absent"));
        Assert.StartsWith("broken.xml(3): ", Assert.Single(stage.Faults));
    }

    public sealed class View : Component
    {
        /// <summary>
        /// Templates fill these private fields by name without the underscore, so renaming one
        /// breaks the XML that sets it.
        /// </summary>
        private readonly TextLabel? _title = null;
        private readonly List<Button> _buttons = [];
        private readonly List<Transform> _way = [];
        private readonly int[] _prices = [];
        private readonly Template? _row = null;
        private readonly List<Offer> _offers = [];

        /// <summary>
        /// Null if the template gives no title, or if the View was added by code; the same goes for
        /// Row.
        /// </summary>
        public TextLabel Title => _title!;

        public IReadOnlyList<Button> Buttons => _buttons;

        public IReadOnlyList<Transform> Way => _way;

        public IReadOnlyList<int> Prices => _prices;

        public Template Row => _row!;

        public IReadOnlyList<Offer> Offers => _offers;

        public SKColor Color { get; set; }

        public Align Place { get; set; }

        public Template? Image { get; set; }

        public Image? Other { get; set; }

        /// <summary>
        /// Arguments are logged as text after conversion to the parameter's type, so the order and
        /// the values of calls can be compared together.
        /// </summary>
        public List<string> Calls { get; } = [];

        public bool WasCompleteWhenCreated { get; private set; }

        protected override void OnCreated() => WasCompleteWhenCreated = _title != null && _row != null;

        public void Select(int number) => Calls.Add($"{number}");

        public void Say(string word) => Calls.Add(word);

        public void Switch(bool isOn) => Calls.Add($"{isOn}");
    }

    public sealed class Watch : Component
    {
        public Image? Image { get; set; }

        public Image? Other { get; set; }
    }

    public sealed class Offer
    {
        public int Price { get; set; }

        public TextLabel? Label { get; set; }

        public Prize? Prize { get; set; }
    }

    public sealed class Prize
    {
        public int Count { get; set; }
    }

    /// <summary>
    /// Caption is not nullable, and leaving it out of the XML is a fault, whereas View's nullable
    /// members may be omitted.
    /// </summary>
    private sealed class Captioned : Component
    {
        public TextLabel Caption { get; init; } = null!;
    }
}
