using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the player's items, chests and gachas.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class InventoryAccessor
{
    [Query]
    public IInventoryStatic Static { get; set; } = null!;

    public IInventoryState State { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    /// <summary>The earliest time of a gacha, or 0.</summary>
    [Query]
    public long GetNextUpdate() => State.Gacha.Count == 0 ? 0 : State.Gacha.Min(gacha => gacha.Value);
}
