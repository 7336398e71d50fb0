using Engine.Animation;
using static ContentBuilder.Templates.TemplateContext;

namespace ContentBuilder.Templates;

/// <summary>A foe. Its figure is mirrored, so that it faces the team while its root is not turned.</summary>
internal sealed class FoeTemplate(TemplateContext context, Character character, bool isMaster) : CharacterTemplate(context, character)
{
    protected override bool IsFoe => true;

    protected override bool IsMaster => isMaster;

    protected override object?[] Movements() =>
    [
        Element("actions", [], Figure.Fidget is { } fidget ? Element("MovrelDefinition", [("name", fidget)]) : null),
        Figure.Events("moveFromUnitEvents", "back"),
        Figure.Parameter("moveToPosition", "enter"),
        Element("stateChange", [("name", Animator.StateParameter)]),
    ];
}
