using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using RiziVuder.Data;

namespace Client.Screens.Meta;

/// <summary>Announces, one after the other, the tasks that reach their goal while it is active. First steps are not announced.</summary>
public sealed class TaskNotifyWidget : BaseWidget
{
    private readonly AchievementItemView _view = null!;
    private readonly StateTransitionContainer? _state = null;

    /// <summary>Seconds that each notice stays.</summary>
    private readonly float _showTime = 3;
    private readonly Queue<int> _completeAchievements = new();
    private ITasksModel? _model;
    private float? _secondsLeft;

    public enum State { Icon = 0, NoIcon = 1 }

    [Inject]
    public void Init(ITasksModel model)
    {
        _model = model;
        Subscribe();
    }

    public void AddComplete(int achievementId)
    {
        if (_model!.Get(achievementId).Static.Type is not (TaskType.TutorialTask or TaskType.TutorialAllTask))
        {
            _completeAchievements.Enqueue(achievementId);
        }
    }

    // A notice that was interrupted starts again.
    protected override void Init()
    {
        _view.Object.SetActive(false);
        _secondsLeft = null;
    }

    protected override void OnEnabled() => Subscribe();

    protected override void OnDisabled() => _model?.CompleteAchievement -= AddComplete;

    protected override void OnDestroyed()
    {
        OnDisabled();
        base.OnDestroyed();
    }

    // Not a coroutine: the queue must wait while the widget is inactive.
    protected override void OnUpdate()
    {
        if (_secondsLeft == null && _completeAchievements.TryPeek(out var taskId))
        {
            Announce(taskId);
        }

        _secondsLeft -= Object.Loop.Time.Delta;
        if (_secondsLeft <= 0)
        {
            _completeAchievements.Dequeue();
            Init();
        }
    }

    private void Subscribe()
    {
        _model?.CompleteAchievement -= AddComplete;
        _model?.CompleteAchievement += AddComplete;
    }

    private void Announce(int taskId)
    {
        _secondsLeft = _showTime;
        _view.SetData(taskId, null);
        _view.Object.SetActive(true);
        _state?.SetState(_view.Model.Static.Type == TaskType.Achievement ? State.Icon : State.NoIcon);
        Handler.PlaySound("bubble");
    }
}
