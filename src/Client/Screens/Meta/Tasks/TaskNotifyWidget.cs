using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using RiziVuder.Data;

namespace Client.Screens.Meta;

/// <summary>Announces finished tasks, one after the other. Those that finish where no notice can be seen wait for a window that has this widget.</summary>
public sealed class TaskNotifyWidget : BaseWidget
{
    private readonly AchievementItemView _view = null!;
    private readonly StateTransitionContainer? _state = null;

    /// <summary>Seconds that each notice stays.</summary>
    private readonly float _showTime = 3;

    /// <summary>Seconds after which a notice counts as read. One that is interrupted earlier starts again.</summary>
    private readonly float _readTime = 1.5f;
    private ITasksModel _model = null!;
    private IGuiService _gui = null!;
    private float? _secondsLeft;

    public enum State { Icon = 0, NoIcon = 1 }

    // Two windows are visible while one follows the other. Only the current one takes notices from the queue.
    private bool CanBeSeen => !_gui.Logic.HasScreens && _gui.Logic.CurrentLoading == null && _gui.Logic.IsInCurrentPersistent(Object);

    [Inject]
    public void Init(ITasksModel model, IGuiService gui)
    {
        _model = model;
        _gui = gui;
    }

    protected override void Init()
    {
        _view.Object.SetActive(false);
        _secondsLeft = null;
    }

    protected override void OnDisabled() => Init();

    protected override void OnUpdate()
    {
        if (!CanBeSeen)
        {
            Init();
            return;
        }

        if (_secondsLeft == null && _model.NextNotice is { } taskId)
        {
            Announce(taskId);
        }

        var wasRead = _secondsLeft <= _showTime - _readTime;
        _secondsLeft -= Object.Loop.Time.Delta;
        if (!wasRead && _secondsLeft <= _showTime - _readTime)
        {
            _model.FinishNotice();
        }

        if (_secondsLeft <= 0)
        {
            Init();
        }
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
