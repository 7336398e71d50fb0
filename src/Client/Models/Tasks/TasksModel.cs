using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>Owns the model of every task.</summary>
public sealed class TasksModel : ITasksModel, IDisposable
{
    private readonly Dictionary<int, TaskModel> _achievements;
    private readonly ModelHelper _helper;

    public TasksModel(ModelHelper helper)
    {
        _helper = helper;
        _achievements = Static.Tasks.Keys.ToDictionary(id => id, id => new TaskModel(id, helper, done => CompleteAchievement?.Invoke(done)));
    }

    public event Action<int>? CompleteAchievement;

    public ITasksStatic Static => _helper.Static.TasksStatic;

    public ITaskModel? AllTutorialTask => _achievements.Values.FirstOrDefault(task => task.Static.Type == TaskType.TutorialAllTask);

    public IEnumerable<int> GetMissionIds => _achievements.Where(task => task.Value.Static.Type == TaskType.Mission).Select(task => task.Key);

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
}
