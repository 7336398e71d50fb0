using Engine.Canvas;
using Systems.Contracts;

namespace Client.Framework.Windows;

/// <summary>The window engine: creates models, loads views and runs their show and hide sequences. It knows nothing of stacking.</summary>
public sealed class GuiFacade : IDisposable
{
    private readonly ViewsStorage _viewStorage;
    private readonly ViewModelStorage _modelStorage;
    private readonly GuiWindowManager _windowManager;
    private readonly WindowPreparation _preparation;

    public GuiFacade(InitGuiData data)
    {
        Provider = data.Provider;
        Paths = data.Settings.ViewPaths;
        _modelStorage = new ViewModelStorage(data);
        _viewStorage = new ViewsStorage(data);
        _preparation = new WindowPreparation(_viewStorage, data, id => LoadedWindows.Any(window => window.Id == id));
        _windowManager = new GuiWindowManager(data.Provider, _viewStorage, ShowHide);
    }

    /// <summary>Raised when a show sequence has ended.</summary>
    public event Action<IProgressWindowData>? ShowWindow;

    /// <summary>Raised when a hide sequence has ended, also for a window that is only covered.</summary>
    public event Action<IProgressWindowData>? HideWindow;

    public RectTransform Root => _viewStorage.WindowContainer.Root;

    /// <summary>The windows that have a view, from the start of their show to the end of their hide.</summary>
    public IReadOnlyList<IProgressWindowData> LoadedWindows => _windowManager.Loaded;

    internal ICoroutineProvider Provider { get; }

    internal IViewPaths Paths { get; }

    /// <summary>Returns a new record. A reused model is disposed first, so that it can be injected again.</summary>
    public IProgressWindowData<T> GetData<T>()
        where T : class, IWindowViewModel, new() =>
        new ProgressWindowData<T>(_windowManager, _modelStorage.GetViewModel<T>(), FinishAction);

    public void CacheView<T>() => _viewStorage.CacheView(typeof(T));

    /// <inheritdoc cref="WindowPreparation.Add"/>
    public void Prepare<T>(Action<T>? initModel)
        where T : class, IWindowViewModel, new() => _preparation.Add(initModel);

    /// <inheritdoc cref="WindowPreparation.PreparePictures"/>
    public void PreparePictures<T>() => _preparation.PreparePictures(typeof(T));

    public void ClearCache()
    {
        _preparation.Clear();
        _viewStorage.Clear();
    }

    public void Dispose()
    {
        _preparation.Clear();
        _viewStorage.Dispose();
    }

    private void FinishAction(IWindowViewModel model, IProgressWindowData closed)
    {
        // Two windows of one type share their model; it lives on with the one that is still open.
        if (_windowManager.Loaded.LastOrDefault(record => record.GetModel<IWindowViewModel>() == model) is { } open)
        {
            model.SetCloseCallback(open.InternalHide);
            return;
        }

        _modelStorage.DisposeModel(closed, model);
    }

    private void ShowHide(IProgressWindowData record, bool isShow) => (isShow ? ShowWindow : HideWindow)?.Invoke(record);
}
