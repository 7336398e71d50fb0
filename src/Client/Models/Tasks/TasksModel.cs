using Gui;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>Owns the model of every task.</summary>
public sealed class TasksModel : ITasksModel, IDisposable
{
    private readonly Dictionary<int, TaskModel> _achievements;
    private readonly ModelHelper _helper;

    // With the state in which each was announced: by the time that a notice can be seen, the task may have been claimed or begun anew.
    private readonly Queue<(int Id, TaskState? State)> _notices = [];

    public TasksModel(ModelHelper helper)
    {
        _helper = helper;
        _achievements = Static.Tasks.Keys.ToDictionary(id => id, id => new TaskModel(id, helper, Announce));
    }

    public event Action<int>? CompleteAchievement;

    public ITasksStatic Static => _helper.Static.TasksStatic;

    public ITaskModel? AllTutorialTask => _achievements.Values.FirstOrDefault(task => task.Static.Type == TaskType.TutorialAllTask);

    public IEnumerable<int> GetMissionIds => _achievements.Where(task => task.Value.Static.Type == TaskType.Mission).Select(task => task.Key);

    public int? NextNotice
    {
        get
        {
            while (_notices.TryPeek(out var notice))
            {
                if (Get(notice.Id) is var task && task.Value.Value?.State == notice.State && task.IsActable && IsBoardOpen(task.Static.Type))
                {
                    return notice.Id;
                }

                FinishNotice();
            }

            return null;
        }
    }

    public void FinishNotice() => _notices.Dequeue();

    public ITaskModel Get(int id) => _achievements.GetValueOrDefault(id) ?? TaskModel.CreateError(id);

    public void Dispose()
    {
        foreach (var task in _achievements.Values)
        {
            task.Dispose();
        }

        _achievements.Clear();
        _helper.Dispose();
    }

    private void Announce(int id)
    {
        _notices.Enqueue((id, Get(id).Value.Value?.State));
        CompleteAchievement?.Invoke(id);
    }

    private bool IsBoardOpen(TaskType type) => type switch
    {
        TaskType.TutorialTask or TaskType.TutorialAllTask => false,
        TaskType.DailyTask or TaskType.DailyAllTask => _helper.State.IsBuildingOpen(HallBuildings.DailyTasks),
        TaskType.Achievement => _helper.State.IsBuildingOpen(HallBuildings.Awards),
        _ => true,
    };
}
