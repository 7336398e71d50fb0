using Engine.Canvas;

namespace Client.Framework.Windows;

public enum ViewState
{
    FinishHide = 0,
    StartShow = 1,
    FinishShow = 2,
    StartHide = 3,
}

/// <summary>The phase that a hook belongs to.</summary>
public enum ViewProgressState
{
    Showing = 0,
    Hiding = 1,
}

/// <summary>The read-only side of a window record.</summary>
public interface ILogicWindowData
{
    /// <summary>The type of the model.</summary>
    Type Id { get; }

    /// <summary>Null while the window is hidden.</summary>
    RectTransform? View { get; }

    T? GetContext<T>()
        where T : class;
}

/// <summary>The window engine's record of one window request.</summary>
public interface IProgressWindowData : ILogicWindowData
{
    /// <summary>Returns the running token if a show is under way, and waits for a running hide.</summary>
    GuiProgressData Show();

    /// <summary>Hides the view and disposes the model.</summary>
    GuiProgressData Hide();

    /// <summary>Hides the view but keeps the model's subscriptions, for a window that will be shown again.</summary>
    GuiProgressData Cover();

    T? GetModel<T>()
        where T : class;
}

public interface IProgressWindowData<out TModel> : IProgressWindowData
{
    /// <summary>Raised for <see cref="ViewState.StartShow"/> and <see cref="ViewState.FinishShow"/> only.</summary>
    event Action<ViewState>? ChangeState;

    /// <summary>Raised when the model or the view asks to close.</summary>
    event Action? ViewHide;

    TModel Model { get; }

    ViewState State { get; }

    /// <summary>The hooks that run at the start or end of a phase; add to the returned list.</summary>
    List<Action> GetImmediatelyStateActions(ViewProgressState state, bool isStart);

    /// <summary>The same for hooks that the sequence waits for: each must finish the token it gets.</summary>
    List<Action<GuiProgressData>> GetProgressStateActions(ViewProgressState state, bool isStart);
}
