/*
 * Dresses the board for the type that the model carries, lets the base class follow the list, and
 * binds the summary task to a row of its own. The model's type must therefore be set before
 * OnIniting runs.
 */
using Client.Flow;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using RiziVuder.Data;

namespace Client.Screens.Meta;

/// <summary>The notice board with the daily tasks or the first steps, under the task of doing them all.</summary>
public sealed class DailyTaskScreen : TaskListScreen<DailyTaskModel>
{
    private readonly AchievementItemView _all = null!;
    private readonly StateTransitionContainer _state = null!;
    private readonly TimeComponent _timeLeft = null!;
    private ITimeModel _days = null!;

    [Inject]
    public void InitDays(ITimeModel days) => _days = days;

    protected override void OnIniting(DailyTaskModel model)
    {
        Context.SetId(model.Type == TaskType.DailyTask ? "window_daily_task" : "window_tutor_task");
        _state.SetState(model.Type);
        base.OnIniting(model);
        Bind(_all, model.SummaryTaskId, model.AllClick);
        ShowTimeLeft();
    }

    /// <summary>
    /// Passes itself as the callback, so that the countdown can start again with a new NextDay.
    /// </summary>
    private void ShowTimeLeft() => _timeLeft.SetFinishTime(_days.NextDay, ShowTimeLeft);
}
