/*
 * Shows one task in a row and keeps it current. SetData looks the task up in the tasks model,
 * fills the static view and subscribes ShowProgress to the progress value. The subscriptions sit
 * in DisposableList until the next SetData replaces them. Click passes the id of the shown task to
 * the callback.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Canvas;
using Gui;
using Systems.Common;

namespace Client.Screens.Meta;

/// <summary>One task with its progress and rewards. Every part is optional.</summary>
public sealed class AchievementItemView : BaseElement
{
    private readonly AchievementStaticView _static = new();
    private readonly LogicTextComponent? _count = null;
    private readonly LogicTextComponent? _need = null;
    private readonly Bar? _progressBar = null;
    private readonly StateTransitionContainer? _state = null;
    private readonly TimeComponent? _time = null;
    private readonly StaticContainerHandler? _container = null;
    private ITasksModel _tasks = null!;
    /// <summary>
    /// May be null, as for a notice in TaskNotifyWidget; a click then does nothing.
    /// </summary>
    private Action<int>? _callback;

    public ITaskModel Model { get; private set; } = null!;

    [Inject]
    public void Init(ITasksModel tasks) => _tasks = tasks;

    /// <param name="callback">Gets the task id when the row is clicked.</param>
    public void SetData(int achievementId, Action<int>? callback)
    {
        DisposableList.Dispose();
        _callback = callback;
        Model = _tasks.Get(achievementId);
        var task = Model.Static;
        _static.SetData(task);
        if (_time != null && Model.State != null)
        {
            DisposableList.Add(Model.State.FinishTime.Subscribe(time => _time.SetFinishTime(time)));
        }

        // ShowProgress sets the same container, so this must come before the subscription or it
        // could overwrite the progress state.
        _state?.SetState(string.IsNullOrEmpty(task.WindowId) ? "NoTransition" : "Transition");
        DisposableList.Add(Model.Value.Subscribe(ShowProgress));
        _container?.SetData(task.Items.Keys.Order(), (key, slot) => slot.GetItemComponent<DropComponent>().SetData(task.Items[key].Item!, task.Items[key].Value));
    }

    public void Click() => _callback?.Invoke(_static.Static.Id);

    private void ShowProgress(TaskProgressData? progress)
    {
        // Without progress data the parts stay as they are.
        if (progress == null)
        {
            return;
        }

        // Shows what is left, not the target: 3 of 10 gives 7.
        _need?.SetNumberArgs(progress.MaxValue - progress.Value);
        _count?.SetArgs(progress.Value.ToUIString(postfix: true), progress.MaxValue.ToUIString(postfix: true));
        _progressBar?.SetImmediately(progress.Fraction);
        _state?.SetState(progress.State);
    }
}
