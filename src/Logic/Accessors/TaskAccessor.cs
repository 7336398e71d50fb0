using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the tasks.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class TaskAccessor
{
    public ITasksStatic Static { get; set; } = null!;

    public ITaskState State { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;
}
