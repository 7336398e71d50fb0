/*
 * Builds the traveller's part of a character template: the movements that its figure needs and,
 * when hasFamiliar is set, a companion object with two figures. CharacterTemplate is the base, and
 * Movements and Companion fill in its override points. Companion makes the full and the small form
 * from puppets named after the traveller's own shape, writes one data element for each, and then
 * places both views in the same object, where the data refer to them by id.
 */
using System.Xml.Linq;
using ContentBuilder.Design;
using static ContentBuilder.Templates.TemplateContext;

namespace ContentBuilder.Templates;

/// <summary>A traveller with both forms of the familiar.</summary>
internal sealed class TravellerTemplate(TemplateContext context, Character character, bool hasFamiliar) : CharacterTemplate(context, character)
{
    private const float FullScale = 0.64f;
    private const float SmallScale = 0.54f;
    private const float FamiliarDistance = 140;
    // A small form hops; at the rate that its legs would need it would only flicker.
    private const float FastestSmallRun = 1.4f;
    // From a traveller's feet back to the nose of a familiar that runs along.
    private const float FamiliarGap = 40;

    protected override bool IsFoe => false;

    protected override object?[] Movements() =>
    [
        Figure.Parameter("motion", "run"),
        Element("battle", [("name", "battle")]),
        IdleActions("explorerActions"),
        IdleActions("battleActions"),
        Figure.Events("moveFromMobEvents", "back"),
    ];

    protected override XElement? Companion()
    {
        if (!hasFamiliar)
        {
            return null;
        }

        // Both puppets take their names from the shape, so a shape 'x' with a familiar needs
        // 'x_familiar' and 'x_familiar_small'.
        var art = Character.Puppet.Shape.Name;
        var full = new FigureParts(Context.FindPuppet($"{art}_familiar")!, FullScale);
        var small = new FigureParts(Context.FindPuppet($"{art}_familiar_small")!, SmallScale);
        // Wings alone are not enough: a form that also has a near foot counts as standing. A
        // flying form is placed at y -72 instead of -32.
        var flies = full.Puppet.IndexOf("wing-near") >= 0 && full.Puppet.IndexOf("foot-near") < 0;
        var runRate = Math.Min(small.RunRate(Context.Data.SettingsStatic.GameSettings!.AnimRunSpeed), FastestSmallRun);
        // The game subtracts this from the traveller's own destination. A familiar that runs alone goes all the way to the foe.
        var runsAlone = !Character.Abilities.Any(ability => ability.Record.HasFamiliar && Runs(ability));
        // With a hand at 100, a familiar that runs along stops short by 100 * 0.64 + 40 = 104; for
        // one that runs alone, the traveller's scaled Reach is taken off the 64 instead. The same
        // number places familiar-attack-point.
        var stopShort = (full.Puppet.Shape.Hand.X * FullScale) + (runsAlone ? -Reach * Figure.Scale : FamiliarGap);

        var fullData = Element(
            "FamiliarData",
            [("animator", "#full")],
            Element("selectionData", [("outlineObj", "#full-light")]),
            Element("shadowData", [("shadowRenderer", "#full-shadow")]),
            Element("battlePointData", [("attackPoint", "#familiar-attack-point")]),
            Character.Abilities.Where(ability => ability.Record.HasFamiliar).Select(ability => full.Attack(ability.Id, ability.IsMelee ? "attack" : "cast")),
            full.Events("moveFromMobEvents", "back"));
        var smallData = Element(
            "MiniFamiliarData",
            [("animator", "#small")],
            Element("shadowData", [("shadowRenderer", "#small-shadow")]),
            small.Parameter("motion", "run"),
            small.Fidget is { } fidget ? Element("ActionData", [], small.Parameter("action", fidget)) : null);
        // Both forms share one container of sounds, in which an id may appear only once.
        fullData.Add(FigureParts.Definitions("familiar", full.Sounds.Union(small.Sounds)));

        return Element(
            "object",
            [("id", "familiar"), ("at", Numbers(FamiliarDistance, 0))],
            new XElement("CommonFamiliarLogic"),
            fullData,
            smallData,
            Element("character-sources", [("owner", "familiar")]),
            Element("object", [("id", "familiar-attack-point"), ("at", Numbers(stopShort, 0))]),
            full.View("full", Placement(0, flies ? -72 : -32), 1, flies ? 0 : 0.9f, Element("turn-light", [("id", "full-light")])),
            small.View("small", Placement(-28, -30), runRate, 0.4f));

        static (string, object?)[] Placement(float x, float y) => [("at", Numbers(x, y)), ("active", "no"), ("sortingLayer", FigureLayer), ("sortingOrder", 1)];
    }

    /// <summary>
    /// The traveller itself moves during an ability only if the clip has a StartMove time. A clip
    /// that the puppet lacks counts as not running, so it does not prevent runsAlone.
    /// </summary>
    private bool Runs(CharacterAbility ability) =>
        Character.Puppet.Clips.TryGetValue(ability.Look.Clip, out var clip) && AbilityLook.TimeOf(clip, "StartMove") != null;

    private XElement IdleActions(string member) => Element(member, [], Figure.Fidget is { } fidget ? Element("MovrelDefinition", [("name", fidget)]) : null);
}
