using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>Gives the rules access to the tasks.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class TaskAccessor
{
    public ITasksStatic Static { get; set; } = null!;

    public ITaskState State { get; set; } = null!;

    public IStateFactory Factory { get; set; } = null!;

    /// <summary>Starts a task, even if it already exists.</summary>
    public ITaskData CreateAchievementData(int tempKey)
    {
        State.Tasks[tempKey] = Factory.CreateAchievement();
        return State.Tasks[tempKey];
    }

    public List<int> GetActualAchievements(TaskType type) =>
        [.. Static.Tasks.Where(task => task.Value.Type == type).Select(task => task.Key)];
}
