using Engine.Canvas;
using Engine.Loop;
using Systems.Contracts;

namespace Client.Framework.Windows;

/// <summary>A window handle, as the stacking logic sees it.</summary>
public interface IGuiServiceData
{
    /// <summary>The type of the model.</summary>
    Type Id { get; }

    /// <summary>Null before the first show.</summary>
    BaseWindowContext? Context { get; }

    RectTransform? View { get; }

    /// <summary>Hides a window that another one displaces, without touching the stacking.</summary>
    void HideFromShow(Action callback);

    /// <summary>Shows a window that another one uncovers, without touching the stacking.</summary>
    void ShowFromHide(Action callback);

    void Hide();
}

/// <summary>The handle of one window request. It shows and hides the window under the input lock and keeps the stacking in step.</summary>
public sealed class GuiServiceData<T> : IGuiServiceData
    where T : class, IWindowViewModel
{
    private readonly WindowLogic _logic;
    private readonly IProgressWindowData<T> _data;
    private readonly ICoroutineProvider _provider;
    private readonly WindowChanges _changes;
    private bool _skipLogic;
    private bool _isOpen;
    private bool _isCovered;

    public GuiServiceData(WindowLogic logic, IProgressWindowData<T> data, ICoroutineProvider provider)
    {
        _logic = logic;
        _data = data;
        _provider = provider;
        _changes = new WindowChanges(provider);
        data.ViewHide += Hide;
    }

    public T Model => _data.Model;

    public Type Id => _data.Id;

    public RectTransform? View => _data.View;

    public ViewState State => _data.State;

    public BaseWindowContext? Context { get; private set; }

    /// <inheritdoc cref="IProgressWindowData{T}.GetImmediatelyStateActions"/>
    public List<Action> GetImmediatelyStateActions(ViewProgressState state, bool isStart) => _data.GetImmediatelyStateActions(state, isStart);

    /// <inheritdoc cref="IProgressWindowData{T}.GetProgressStateActions"/>
    public List<Action<GuiProgressData>> GetProgressStateActions(ViewProgressState state, bool isStart) =>
        _data.GetProgressStateActions(state, isStart);

    /// <summary>Returns a token that finishes when the window is shown and those it displaces are hidden.</summary>
    /// <param name="skipLogic">Sends no activation command.</param>
    public GuiProgressData ShowAsync(Action<T>? initModelAction = null, bool skipLogic = false)
    {
        _skipLogic = skipLogic;
        initModelAction?.Invoke(Model);
        if (_isOpen && !_isCovered)
        {
            return _changes.Last;
        }

        _isOpen = true;
        _isCovered = false;
        return Enqueue(ShowFromInterface);
    }

    /// <summary>Closes the window. Closing it again only returns the same token, so the stack is popped once.</summary>
    public GuiProgressData HideAcync()
    {
        if (!_isOpen)
        {
            return _changes.Last;
        }

        _isOpen = false;

        return Enqueue(HideFromInterface);
    }

    public void Show(Action<T>? initModelAction = null, bool skipLogic = false) => ShowAsync(initModelAction, skipLogic);

    /// <summary>Calls back when the whole show has finished.</summary>
    public void Show(Action<GuiServiceData<T>>? callback, Action<T>? initModelAction, bool skipLogic = false) =>
        After(ShowAsync(initModelAction, skipLogic), () => callback?.Invoke(this));

    public void Hide() => HideAcync();

    public void HideFromShow(Action callback)
    {
        Trace("Hide from show window = " + Id.Name);
        _isCovered = true;
        After(_data.Cover(), callback);
    }

    public void ShowFromHide(Action callback)
    {
        Trace("Show from hide window = " + Id.Name);
        _isOpen = true;
        _isCovered = false;
        After(_data.Show(), callback);
    }

    private static void Trace(string message) => LogUtility.Trace(message, LogSystemType.SystemGui);

    private GuiProgressData Enqueue(Func<GuiProgressData, IEnumerator<Wait?>> change)
    {
        var finished = _changes.Enqueue(token => _provider.StartCoruntine(change(token)));
        _logic.Shield(this, finished);
        return finished;
    }

    private IEnumerator<Wait?> ShowFromInterface(GuiProgressData token)
    {
        Trace($"Show from interface window = {Id.Name} start ");
        _logic.Block(true);
        var showing = _data.Show();
        if (View is { } view)
        {
            _logic.BringToFront(view, _data.GetContext<BaseWindowContext>()!.SortWindowType);
        }

        yield return Wait.For(showing);
        Context = _data.GetContext<BaseWindowContext>();
        foreach (var displaced in _logic.UpdateShowData(this))
        {
            yield return GuiProgressData.WaitForCallback(displaced.HideFromShow);
        }

        _logic.FinishProgress(this);
        if (!_skipLogic)
        {
            _logic.UpdateLogic(this);
        }

        token.Finish();
        _logic.Block(false);
        Trace($"Show from interface window = {Id.Name} finish \n {_logic}");
    }

    private IEnumerator<Wait?> HideFromInterface(GuiProgressData token)
    {
        Trace($"Hide from interface window = {Id.Name} start");
        _logic.Block(true);
        var uncovered = _logic.UpdateHideData(this);
        foreach (var window in uncovered)
        {
            yield return GuiProgressData.WaitForCallback(window.ShowFromHide);
        }

        yield return Wait.For(_data.Hide());
        _logic.FinishProgress(this);
        foreach (var window in uncovered)
        {
            _logic.UpdateLogic(window);
        }

        if (uncovered.Count == 0)
        {
            _logic.UpdateHideLogic(this);
        }

        token.Finish();
        _logic.Block(false);
        Trace($"Hide from interface window = {Id.Name} finish \n {_logic}");
    }

    private void After(GuiProgressData token, Action callback)
    {
        _provider.StartCoruntine(Run());

        IEnumerator<Wait?> Run()
        {
            yield return Wait.For(token);
            callback();
        }
    }
}
