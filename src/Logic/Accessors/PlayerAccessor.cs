using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the player's level and experience.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class PlayerAccessor
{
    public IPlayerState State { get; set; } = null!;

    [Query]
    public IPlayerStatic Static { get; set; } = null!;

    [Query]
    public IReadOnlyDictionary<int, IPlayerLevel> Levels => Static.Levels;
}
