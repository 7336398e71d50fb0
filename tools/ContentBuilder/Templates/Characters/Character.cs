using ContentBuilder.Design;
using Engine.Animation;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Templates;

/// <summary>Everything that a character's template is made from.</summary>
internal sealed record Character(Puppet Puppet, string? ClassPicture, IReadOnlyList<CharacterAbility> Abilities, SpecialClass? Special);

/// <summary>A row of <c>art/characters.csv</c>: a character that moves in a way of its own.</summary>
/// <param name="Class">The component that replaces the common one.</param>
/// <param name="Throws">The art id of the ability whose shot flies in an arc, or empty.</param>
/// <param name="BattleGlow">The effect shown while the character waits in battle, or empty.</param>
internal sealed record SpecialClass(string Class, string Throws, string BattleGlow);

internal sealed record CharacterAbility(IAbility Record, AbilityLook Look)
{
    public string Id => Record.OrvanId!;

    public bool IsMelee => Record.Influence.Values.Contains(InfluenceType.Attack);

    /// <summary>Whether it is aimed at the owner's opponents.</summary>
    public bool IsHostile => Record.Influence.Values.Any(kind => kind is InfluenceType.Attack or InfluenceType.AttackDistance or InfluenceType.NegativeBuff);
}
