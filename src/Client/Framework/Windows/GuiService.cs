/*
 * Hands out window handles whose models are injected from the container, and passes preparation
 * and cache work on to the facade. The constructor injects the objects under the root before it
 * builds the stacking logic on it. GetData joins a facade record to that one shared logic in a new
 * handle.
 */
using Client.Framework.App;
using Engine.Canvas;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Contracts;

namespace Client.Framework.Windows;

/// <summary>Joins the window engine, the stacking logic and the injection container.</summary>
public sealed class GuiService : IGuiService, IDisposable
{
    private readonly InjectionContainer _container;
    private readonly WindowLogic _logic;

    public GuiService(GuiFacade facade, IElementsManager elements)
    {
        Facade = facade;
        _container = elements.GetDiObject<InjectionContainer>()!;
        elements.SetInject(Root.Object.GetAllInChildren<IInjecteble>());
        _logic = new WindowLogic(Root, facade.Paths);
        _logic.Fade.Button.Click.Add(Back);
    }

    public GuiFacade Facade { get; }

    public RectTransform Root => Facade.Root;

    public IWindowLogic Logic => _logic;

    /// <summary>No activation commands are sent before this is called.</summary>
    public void SetContext(IClientLogicContext context) => _logic.Set(context);

    public GuiServiceData<T> GetData<T>()
        where T : class, IWindowViewModel, new()
    {
        var record = Facade.GetData<T>();
        _container.Inject(record.Model);
        // Each handle queues its own changes, so a show and a hide of one window wait for each
        // other only if they go through the same handle.
        return new GuiServiceData<T>(_logic, record, Facade.Provider);
    }

    public GuiProgressData WaitWindowClose<T>(GuiServiceData<T> data)
        where T : class, IWindowViewModel
    {
        var token = new GuiProgressData();
        // Added before the show starts, so the end of hiding cannot be missed.
        data.GetImmediatelyStateActions(ViewProgressState.Hiding, isStart: false).Add(token.Finish);
        data.ShowAsync();
        return token;
    }

    public void CacheView<T>()
        where T : class, IWindowViewModel => Facade.CacheView<T>();

    public void Prepare<T>(IReachable way, Action<T>? initModel = null)
        where T : class, IWindowViewModel, new()
    {
        // Removing first keeps a single subscription when this is repeated for the same control.
        way.Reached -= Facade.PreparePictures<T>;
        way.Reached += Facade.PreparePictures<T>;
        // Injection comes first so that initModel can use the injected members. A delegate is
        // passed even when initModel is null, unlike in PrepareView.
        Facade.Prepare<T>(model =>
        {
            _container.Inject(model);
            initModel?.Invoke(model);
        });
    }

    public void PrepareView<T>()
        where T : class, IWindowViewModel, new() => Facade.Prepare<T>(null);

    public void ClearCache(Action callback)
    {
        Facade.ClearCache();
        _logic.ClearPersistent();
        Facade.Provider.StartCoruntine(Collect());

        IEnumerator<Wait?> Collect()
        {
            yield return Wait.NextFrame;
            // The collection does not block, so it may still be running when the callback is
            // called.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
            callback();
        }
    }

    public void Back()
    {
    }

    public void Dispose() => Facade.Dispose();
}
