using System.Xml.Linq;
using ContentBuilder.Design;
using Engine.Animation;
using RiziVuder.Data;
using SkiaSharp;
using static ContentBuilder.Templates.TemplateContext;

namespace ContentBuilder.Templates;

/// <summary>What the templates of travellers and foes share. The pieces that they use are in <c>content/templates/characters/</c>.</summary>
internal abstract class CharacterTemplate(TemplateContext context, Character character)
{
    protected const int FigureLayer = 3;

    private const float FigureScale = 0.85f;
    // As drawn: a weapon reaches further than the hand that holds it.
    private const float ShortestReach = 130;
    // Neighbours stand 250 apart, and must not take each other's taps.
    private const float WidestTap = 240;
    private const float BarRoom = 80;
    private const int FieldEffectOrder = 900;
    private const float SpinDegreesPerSecond = 720;

    private readonly List<XElement> _identifiers = [];
    private readonly List<XElement> _effects = [];

    protected TemplateContext Context => context;

    protected Character Character => character;

    protected FigureParts Figure { get; } = new(character.Puppet, FigureScale);

    protected abstract bool IsFoe { get; }

    protected virtual bool IsMaster => false;

    /// <summary>How far in front of its feet a melee blow lands, as drawn.</summary>
    protected float Reach => IsMaster
        ? character.Puppet.Shape.Hand.X + ShortestReach
        : Math.Max(character.Puppet.Shape.Hand.X, Math.Min(ShortestReach, Figure.Top / 2));

    /// <summary>The healer's sorting group is on her figure, so that her familiar is sorted apart from her.</summary>
    private bool SortsView => character.Special?.Class == "AinaLogic";

    public XElement Build()
    {
        var abilities = new XElement("abilitys", character.Abilities.Select(Attack).OfType<XElement>().ToList());
        var logic = Element(character.Special?.Class ?? (IsFoe ? "CommonMobLogic" : "CommonUnitLogic"), [], AdditionalData());
        var data = Element(
            IsFoe ? "MobData" : "UnitData",
            [("animator", "#view"), ("personageUIData", "#overlay")],
            Element("selectionData", [("selectionObj", "#mark"), ("outlineObj", "#light")]),
            Element("shadowData", [("shadowRenderer", "#view-shadow")]),
            Element("battlePointData", [("attackPoint", "#attack-point"), ("gettingHitPoint", "#hit-point")]),
            _identifiers,
            abilities,
            Figure.Parameter("gettingHit", "hit"),
            Figure.Parameter("death", "death"),
            Movements());
        data.Add(FigureParts.Definitions("figure", Figure.Sounds));

        var side = IsFoe ? "foe" : "ally";
        var group = Element("SortingGroup", [("sortingLayer", FigureLayer)]);
        var tap = new SKSize(IsMaster ? 2 * Figure.HalfWidth * Figure.Scale * 0.7f : WidestTap, Figure.Top + BarRoom);
        return new XElement(
            "object",
            logic,
            data,
            SortsView ? null : group,
            Element("BoxCollider", [("size", Numbers(tap.Width, tap.Height)), ("offset", Numbers(0, (tap.Height / 2) - 20))]),
            Element("character-sources", [("owner", "figure")]),
            View(SortsView ? group : null),
            Companion(),
            Element("target-mark", [("id", "mark"), ("side", side), ("ring", IsMaster ? 2 : null), ("pointer", Numbers(0, Figure.Top + (IsMaster ? 12 : 26)))]),
            Element(
                IsMaster ? "overlay-master" : "overlay",
                [("id", "overlay"), ("at", Numbers(0, Figure.Top)), ("barPicture", $"ui_health-{side}"), ("class", character.ClassPicture)]));
    }

    /// <summary>The members of the data that only this kind of character has.</summary>
    protected abstract object?[] Movements();

    protected virtual XElement? Companion() => null;

    private static string At(SKPoint drawn) => Numbers(drawn.X, -drawn.Y);

    private XElement View(XElement? group)
    {
        var shape = character.Puppet.Shape;
        return Figure.View(
            "view",
            [("turn", IsFoe ? "0 180 0" : null)],
            IsFoe ? 1 : Figure.RunRate(context.Data.SettingsStatic.GameSettings!.AnimRunSpeed),
            IsMaster ? 2 : 1,
            group,
            Element("turn-light", [("id", "light"), ("spotlight", IsFoe ? null : Numbers(1 / Figure.Scale))]),
            Element("object", [("id", "attack-point"), ("at", At(shape.Hand with { X = Reach }))]),
            // On the front of the body, so that an attacker does not end up inside a large foe.
            Element("object", [("id", "hit-point"), ("at", At(shape.Hit with { X = shape.Hit.X + (Figure.HalfWidth * 0.35f) }))]),
            _effects);
    }

    private XElement? Attack(CharacterAbility ability)
    {
        var look = ability.Look;
        if (!Check(ability))
        {
            return null;
        }

        // A shot that is thrown onto the field brings the field's effect with it.
        var around = context.FindPuppet(look.Around);
        var isCarried = around != null && ability.Id == character.Special?.Throws;
        if (look.Shot != "")
        {
            Identify(look.Shot, Element(
                "object",
                [("template", "yes"), ("at", At(character.Puppet.Shape.Hand))],
                Element("puppet", [("puppet", look.Shot)]),
                isCarried ? Around(around!, ability) : null));
        }

        if (context.FindPuppet(look.Lands) is { } lands)
        {
            var position = lands.Shape.Effect?.Spot switch { "feet" => "bottom", "top" => "upper", _ => "center" };
            // One layer up and outside the target's group, or the attacker would hide it.
            Identify(look.Lands, Element(
                "effect",
                [("template", "yes"), ("effect", look.Lands), ("ignoresSortingGroups", "yes"), ("sortingLayer", FigureLayer + 1)],
                Element("FXPositionData", [("position", position)])));
        }

        var aroundId = around == null || isCarried ? null : Identify($"around-{look.Around}", Around(around, ability));
        // An effect on the field needs a moment to unfold before the blow or the help arrives.
        var events = Figure.EventsOf(look, aroundId, around?.Shape.Effect?.Spot == "field" ? 0.35f : 0);
        return Figure.Attack(ability.Id, look.Clip, ability.Record.Params!.Mode == AbilityType.Ultimate ? events.Concat(Limelight()) : events);
    }

    private IEnumerable<ClipEvent> Limelight()
    {
        var id = Identify("limelight", Element("limelight", [("scale", Numbers(1 / Figure.Scale))]));
        // Stopped first, so that it starts afresh at every use.
        return [new(0, $"StopSequence|{id}"), new(0.01f, $"PlaySequence|{id}")];
    }

    private bool Check(CharacterAbility ability)
    {
        var check = context.Rules.Of("abilities", ability.Record.Id);
        var look = ability.Look;
        foreach (var effect in new[] { look.Shot, look.Lands, look.Around }.Where(effect => effect != ""))
        {
            check.Must(context.Drawn.Puppets.Contains(effect), "orvan_id", $"art/abilities.csv refers to the unknown effect '{effect}'");
        }

        if (!character.Puppet.Clips.TryGetValue(look.Clip, out var clip))
        {
            check.Must(false, "orvan_id", $"'{character.Puppet.Shape.Name}' has no clip '{look.Clip}'");
            return false;
        }

        var start = AbilityLook.TimeOf(clip, "StartMove");
        check.Must(start == null || AbilityLook.TimeOf(clip, "StopMove") > start, "orvan_id", $"the clip '{look.Clip}' needs a StopMove after its StartMove");
        check.Must(start == null || !ability.IsMelee || ability.Record.HideBar, "hide_bar", "must be set because the owner runs to its target");
        return true;
    }

    private XElement Around(Puppet effect, CharacterAbility ability)
    {
        var shape = character.Puppet.Shape;
        (string, object?)[] common = [("effect", effect.Shape.Name), ("active", "no")];
        if (effect.Shape.Effect is not { Spot: "field" } field)
        {
            return Element("effect", [.. common, ("at", At(effect.Shape.Effect?.Spot switch { "top" => shape.Top, "feet" => default, _ => shape.Hit }))]);
        }

        return Element(
            "effect",
            [
                .. common, ("scale", Numbers(1 / Figure.Scale)), ("ignoresSortingGroups", "yes"),
                ("sortingLayer", field.IsBehind ? FigureLayer - 1 : FigureLayer), ("sortingOrder", FieldEffectOrder),
            ],
            Element("FieldEffect", [("onFoes", ability.IsHostile != IsFoe ? "yes" : "no")]));
    }

    /// <summary>Adds an object to the figure under an identifier, unless another ability has added it already.</summary>
    private string Identify(string id, XElement element)
    {
        if (!_effects.Exists(known => known.Attribute("id")!.Value == $"fx-{id}"))
        {
            element.SetAttributeValue("id", $"fx-{id}");
            _effects.Add(element);
            _identifiers.Add(Element("IdentifiersData", [("id", id), ("obj", $"#fx-{id}")]));
        }

        return id;
    }

    private XElement? AdditionalData()
    {
        if (character.Special is { BattleGlow: not "" and var glow })
        {
            _effects.Add(Element("effect", [("id", "battle-glow"), ("effect", glow), ("active", "no")]));
            return Element("additionalData", [("fxBattleIdle", "#battle-glow")]);
        }

        if (character.Abilities.FirstOrDefault(ability => ability.Id == character.Special?.Throws) is not { } thrown
            || !character.Puppet.Clips.TryGetValue(thrown.Look.Clip, out var clip))
        {
            return null;
        }

        // A boomerang flies flat; what lands on the field is lobbed. A foe throws to the left.
        var slope = MathF.Atan(thrown.Look.Around == "" ? 0.45f : 1.2f);
        return Element("additionalData", [
            ("throwAngle", Numbers(IsFoe ? MathF.PI - slope : slope)),
            ("startThrowHeight", Numbers(-character.Puppet.Shape.Hand.Y * Figure.Scale)),
            ("flyingTime", Numbers(AbilityLook.ImpactTime(clip) - AbilityLook.TimeOf(clip, "Shoot") ?? AbilityLook.FlightSeconds)),
            ("speedRotation", Numbers(SpinDegreesPerSecond))]);
    }
}
