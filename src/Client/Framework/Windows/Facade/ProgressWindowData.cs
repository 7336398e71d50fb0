/*
 * Keeps the state of one window request and turns calls to show, cover or hide it into queued
 * changes. The flags change at the call, while State and the view follow when the queued change
 * runs through GuiWindowManager. Each change finishes its token in the manager's callback, and a
 * closing one then passes the model to the closed delegate. The base class holds what the manager
 * needs without knowing the model type.
 */
using System.Runtime.InteropServices;
using Engine.Canvas;

namespace Client.Framework.Windows;

/// <summary>The part of a window record that does not depend on the model type: its view and its hooks.</summary>
public abstract class ProgressWindowData : IProgressWindowData
{
    private readonly Dictionary<(ViewProgressState, bool), List<Action>> _immediateHooks = [];
    private readonly Dictionary<(ViewProgressState, bool), List<Action<GuiProgressData>>> _progressHooks = [];

    public event Action? ViewHide;

    public abstract Type Id { get; }

    public IWindow? GuiView { get; internal set; }

    public RectTransform? View => GuiView?.gameObject is { IsDestroyed: false } view ? view.Transform as RectTransform : null;

    public abstract GuiProgressData Show();

    public abstract GuiProgressData Hide();

    public abstract GuiProgressData Cover();

    public abstract T? GetModel<T>()
        where T : class;

    public T? GetContext<T>()
        where T : class => GuiView?.GetContext<T>();

    /// <summary>
    /// The ref points into the dictionary, so the new list is stored as well as returned, and hooks
    /// added to it are found by the manager later. Start and end of a phase have separate lists.
    /// </summary>
    public List<Action> GetImmediatelyStateActions(ViewProgressState state, bool isStart) =>
        CollectionsMarshal.GetValueRefOrAddDefault(_immediateHooks, (state, isStart), out _) ??= [];

    public List<Action<GuiProgressData>> GetProgressStateActions(ViewProgressState state, bool isStart) =>
        CollectionsMarshal.GetValueRefOrAddDefault(_progressHooks, (state, isStart), out _) ??= [];

    /// <summary>The close callback of both the model and the view.</summary>
    public void InternalHide() => ViewHide?.Invoke();
}

public sealed class ProgressWindowData<TModel> : ProgressWindowData, IProgressWindowData<TModel>
    where TModel : class, IWindowViewModel
{
    private readonly GuiWindowManager _manager;
    private readonly Action<TModel, IProgressWindowData> _closed;
    private readonly WindowChanges _changes;
    /// <summary>
    /// The direction last asked for, set before the sequence runs, so a repeated Show or Cover gets
    /// the latest token instead of queueing again.
    /// </summary>
    private bool _isShowRequested;
    /// <summary>
    /// True before the first Show, so hiding a window that was never shown does nothing. Cover
    /// leaves it false: after Show, Cover, Hide, the last call still goes through and releases the
    /// model, though the view is already gone.
    /// </summary>
    private bool _isClosed = true;

    public ProgressWindowData(GuiWindowManager manager, TModel model, Action<TModel, IProgressWindowData> closed)
    {
        _manager = manager;
        _closed = closed;
        _changes = new WindowChanges(manager.Provider);
        Model = model;
        model.SetCloseCallback(InternalHide);
    }

    public event Action<ViewState>? ChangeState;

    public TModel Model { get; }

    public ViewState State { get; private set; }

    public override Type Id => Model.GetType();

    public override T? GetModel<T>()
        where T : class => Model as T;

    public override GuiProgressData Show()
    {
        if (_isShowRequested)
        {
            return _changes.Last;
        }

        _isShowRequested = true;
        _isClosed = false;
        return _changes.Enqueue(StartShow);
    }

    public override GuiProgressData Hide()
    {
        if (_isClosed)
        {
            return _changes.Last;
        }

        _isShowRequested = false;
        _isClosed = true;
        return _changes.Enqueue(token => StartHide(token, isClosing: true));
    }

    public override GuiProgressData Cover()
    {
        if (!_isShowRequested)
        {
            return _changes.Last;
        }

        _isShowRequested = false;
        return _changes.Enqueue(token => StartHide(token, isClosing: false));
    }

    private void StartShow(GuiProgressData token)
    {
        // A newer record may have taken the shared model's callback while this window was covered.
        Model.SetCloseCallback(InternalHide);
        SetState(ViewState.StartShow);
        _manager.ShowWindow(this, () =>
        {
            // Set before the token finishes, so whoever waits for it already sees the final state.
            SetState(ViewState.FinishShow);
            token.Finish();
        });
    }

    private void StartHide(GuiProgressData token, bool isClosing)
    {
        State = ViewState.StartHide;
        _manager.HideWindow(this, () =>
        {
            State = ViewState.FinishHide;
            token.Finish();
            if (isClosing)
            {
                _closed(Model, this);
            }

            // Cleared last, so the closed delegate can still reach the view through the record.
            GuiView = null;
        });
    }

    private void SetState(ViewState state)
    {
        State = state;
        ChangeState?.Invoke(state);
    }
}
