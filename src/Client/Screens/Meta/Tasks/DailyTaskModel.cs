using RiziVuder.Data;

namespace Client.Screens.Meta;

/// <summary>The window model of the daily tasks and of the first steps.</summary>
public sealed class DailyTaskModel : TaskListModel<DailyTaskModel>
{
    public TaskType Type { get; set; }

    /// <summary>The type of the task of having done all the others.</summary>
    public TaskType AllType { get; set; }

    /// <summary>The first task of <see cref="AllType"/>, or 0.</summary>
    public int SummaryTaskId => Tasks.Static.Tasks.FirstOrDefault(task => task.Value.Type == AllType).Key;

    protected override TaskType ListedType => Type;

    public void Init(TaskType type)
    {
        Type = type;
        AllType = type switch
        {
            TaskType.DailyTask => TaskType.DailyAllTask,
            TaskType.TutorialTask => TaskType.TutorialAllTask,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
    }

    /// <summary>Claims the summary task.</summary>
    public void AllClick(int id) => Click(id);
}
