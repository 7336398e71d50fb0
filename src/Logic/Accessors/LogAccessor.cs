using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the log of what the player did.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class LogAccessor
{
    public LogicData Data { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    public ILogState State { get; set; } = null!;

    public ILogStatic Static { get; set; } = null!;
}
