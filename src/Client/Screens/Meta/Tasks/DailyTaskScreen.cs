using Client.Framework.Windows.States;
using RiziVuder.Data;

namespace Client.Screens.Meta;

/// <summary>The notice board with the daily tasks or the first steps, under the task of doing them all.</summary>
public sealed class DailyTaskScreen : TaskListScreen<DailyTaskModel>
{
    private readonly AchievementItemView _all = null!;
    private readonly StateTransitionContainer _state = null!;

    protected override void OnIniting(DailyTaskModel model)
    {
        Context.SetId(model.Type == TaskType.DailyTask ? "window_daily_task" : "window_tutor_task");
        _state.SetState(model.Type);
        base.OnIniting(model);
        Bind(_all, model.SummaryTaskId, model.AllClick);
    }
}
