/*
 * Checks which colliders touch, who is told about it and what lies under a point. Make builds an
 * object from a collider and a Touched component, which collects the names of the objects it is
 * told about. A test moves objects through their transforms, calls Step to let the loop find
 * contacts, and then calls Expect, which compares and empties the list.
 */
using System.Numerics;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Tests.Objects;

public class ColliderTests
{
    private readonly GameLoop _loop = new();

    [Fact]
    public void AContactNotifiesBothSidesOnceEvenDisabledComponents()
    {
        var team = Make("team", new BoxCollider { Size = new(100, 100) });
        var trap = Make("trap", new BoxCollider { Size = new(100, 100), Offset = new(300, 0) });
        trap.Get<Touched>()!.IsEnabled = false;

        Step();
        Expect(team);
        // The team now spans 160 to 260 in x and the trap 250 to 350, so they overlap by 10.
        team.Transform.LocalPosition = new(210, 0, 0);
        Step();
        // The contact persists through this second step, yet each side expects a single name.
        Step();
        Expect(team, "trap");
        Expect(trap, "team");

        // A re-enabled collider reports its contacts again; a disabled one reports none.
        trap.Get<Collider>()!.IsEnabled = false;
        Step();
        Expect(trap);
        trap.Get<Collider>()!.IsEnabled = true;
        Step();
        Expect(trap, "team");

        // Parting and meeting again makes a new contact, which is reported again.
        team.Transform.LocalPosition = default;
        Step();
        team.Transform.LocalPosition = new(210, 0, 0);
        Step();
        Expect(trap, "team");
    }

    // A diamond over the corner of a hook: their boxes overlap long before they touch.
    [Theory]
    [InlineData(60, 60, false)]
    [InlineData(60, -60, true)]
    [InlineData(-40, 60, true)]
    [InlineData(150, 150, false)]
    public void ShapesTouchByTheirOutline(float x, float y, bool touches)
    {
        var hook = Make("hook", new PolygonCollider { Points = [new(-100, -100), new(100, -100), new(100, -50), new(-50, -50), new(-50, 100), new(-100, 100)] });
        var diamond = Make("diamond", new BoxCollider { Size = new(50, 50) });
        // Turned by 45 degrees, the square reaches 35.4 from its centre. At (-40, 60) its tip is
        // at x = -75.4, inside the upright leg that ends at -50; at (60, 60) it hangs in the open
        // corner.
        diamond.Transform.LocalPosition = new(x, y, 0);
        // The half turn about Y negates x and so reverses the winding of the outline, which must
        // not affect the result.
        diamond.Transform.LocalEulerAngles = new(0, 180, 45);

        Step();

        Expect(hook, touches ? ["diamond"] : []);
    }

    [Fact]
    public void ThePointerHitsAllCollidersUnderIt()
    {
        var back = Make("back", new BoxCollider { Size = new(400, 400) });
        var front = Make("front", new PolygonCollider { Points = [new(0, 0), new(100, 0), new(0, 100)] });
        Make("hidden", new BoxCollider()).SetActive(false);

        Assert.Equal([back, front], _loop.Contacts.At(new Vector2(40, 40)).Select(hit => hit.Object));
        // The point lies in the box around the triangle but outside its slanted edge, where x + y
        // = 100, so only the square is hit.
        Assert.Equal([back], _loop.Contacts.At(new Vector2(60, 60)).Select(hit => hit.Object));
        Assert.Equal(new Vector2(-200, -200), back.Get<Collider>()!.Bounds.Min);
    }

    private static SceneObject Make(string name, Collider collider)
    {
        var made = new SceneObject(name);
        made.Add(collider);
        made.Add<Touched>();
        return made;
    }

    /// <summary>
    /// Emptying the list makes each call cover just the contacts since the previous one; no names
    /// means that none may have come.
    /// </summary>
    private static void Expect(SceneObject one, params string[] touched)
    {
        var names = one.Get<Touched>()!.Names;
        Assert.Equal(touched, names);
        names.Clear();
    }

    private void Step() => _loop.Advance(0.02);

    private sealed class Touched : Component
    {
        public List<string> Names { get; } = [];

        protected override void OnTouched(Component other) => Names.Add(other.Object.Name);
    }

    private sealed class PolygonCollider : Collider
    {
        public Vector2[] Points { get; init; } = [];

        protected override ReadOnlySpan<Vector2> Shape => Points;
    }
}
