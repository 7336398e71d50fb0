/*
 * Coordinates the open windows of one container. LogicOf picks the tracker for a window's kind,
 * and that tracker records shows and closes and reports which windows are displaced or uncovered.
 * FinishProgress then applies the recorded state to the scene: sibling order, the sorting orders
 * of screens and, for a screen, the fade. The trackers are the shared state, so a show or close
 * must be recorded before FinishProgress reads them. Activation commands go out only after Set has
 * supplied a context.
 */
using Engine.Animation;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Logic;

namespace Client.Framework.Windows;

/// <summary>Decides which windows a change covers or uncovers, orders the views and the fade, and sends activation commands.</summary>
public sealed class WindowLogic : IWindowLogic
{
    private const string WayOutClip = "beckon";

    private readonly LoadingLogic _loading = new();
    private readonly DebugLogic _debug = new();
    private readonly ScreenLogic _screen = new();
    private readonly PersistentLogic _persistent;
    private readonly GuiLogicContainer _container;
    private readonly Type _cheatWindow;
    private IClientLogicContext? _context;

    public WindowLogic(RectTransform root, IViewPaths paths)
    {
        Root = root;
        _persistent = new PersistentLogic(paths.RootWindow);
        _cheatWindow = paths.CheatWindow;
        // Fade reads through _container, so the container must be found before the fade is set up.
        _container = root.Object.Get<GuiLogicContainer>()!;
        Fade.Object.SetActive(false);
        Fade.Button.Click.Add(ShowWayOut);
        root.Object.Get<UiCanvas>()!.Camera = CameraService.Camera;
    }

    public RectTransform Root { get; }

    public FadeLayer Fade => _container.Fade;

    /// <summary>
    /// Until a persistent window has been shown, the type of this class is returned, so callers get
    /// an id that is not null.
    /// </summary>
    public Type CurrentPersistentId => _persistent.Current?.Id ?? typeof(WindowLogic);

    public IGuiServiceData? CurrentLoading => _loading.Current;

    public bool HasScreens => _screen.AllScreens.Count > 0;

    public bool IsBlocked => _container.IsLocked;

    public void Set(IClientLogicContext context) => _context = context;

    /// <summary>Records a shown window and returns those it displaces.</summary>
    public IReadOnlyList<IGuiServiceData> UpdateShowData(IGuiServiceData window) => LogicOf(window).UpdateShowData(window);

    /// <summary>Records a closing window and returns those it uncovers.</summary>
    public IReadOnlyList<IGuiServiceData> UpdateHideData(IGuiServiceData window) => LogicOf(window).UpdateHideData(window);

    /// <summary>Gives a freshly loaded view its layer, so that its show transition plays over the windows that it will cover.</summary>
    public void BringToFront(RectTransform view, SortWindowType kind)
    {
        if (kind != SortWindowType.Persistent)
        {
            // The screen index is one past the open screens: with two open, the view gets 300 + 2
            // * 10 = 320, above their 300 and 310.
            SetOrder(view, kind switch
            {
                SortWindowType.Loading => WindowLayers.Loading,
                SortWindowType.Debug => WindowLayers.Debug,
                _ => OrderOfScreen(_screen.AllScreens.Count),
            });
        }
    }

    public void FinishProgress(IGuiServiceData window)
    {
        SortWindow();
        if (window.Context!.SortWindowType == SortWindowType.Screen)
        {
            UpdateFade();
        }
    }

    public void UpdateLogic(IGuiServiceData window)
    {
        if (window.Context?.WindowId is { Length: > 0 } id)
        {
            _context?.Commands.ActivationWindow(id);
        }
    }

    /// <summary>Runs after a close that uncovered nothing.</summary>
    public void UpdateHideLogic(IGuiServiceData window)
    {
        // The current persistent window is activated again only when no screen is left over it. A
        // closing screen must therefore already be removed by UpdateHideData, or the count is not
        // yet zero.
        if (window.Id != _cheatWindow && window.Context!.NeedPersistent && _screen.AllScreens.Count == 0 && _persistent.Current is { } current)
        {
            UpdateLogic(current);
        }
    }

    public void Block(bool isBlock)
    {
        if (isBlock)
        {
            _container.SetTimer();
        }
        else
        {
            _container.ResetTimer();
        }
    }

    /// <inheritdoc cref="InputShield.Add"/>
    public void Shield(IGuiServiceData window, GuiProgressData change) => _container.Shield(window, change);

    public void CloseAllScreens()
    {
        // Iterates over a copy, because a screen removed from the list during the loop would make
        // the enumerator throw.
        foreach (var screen in _screen.AllScreens.ToArray())
        {
            screen.Hide();
        }
    }

    public bool IsInCurrentPersistent(SceneObject part) => _persistent.Current?.View is { } view && part.GetInParents<IGuiView>()?.gameObject == view.Object;

    /// <summary>
    /// Empties only the stack of covered windows; the current one stays current.
    /// </summary>
    public void ClearPersistent() => _persistent.Clear();

    public override string ToString() =>
        $"Stack Persistent   = {Names(_persistent.Stack)}"
        + $"\nCurrent Persistent = {_persistent.Current?.Id.Name}"
        + $"\nCurrent Loading    = {_loading.Current?.Id.Name}"
        + $"\nCurrent Debug      = {_debug.Current?.Id.Name}"
        + $"\nList Screen        = {Names(_screen.AllScreens)}";

    private static string Names(IEnumerable<IGuiServiceData> windows) => string.Join(", ", windows.Select(window => window.Id.Name));

    private static int OrderOfScreen(int index) => WindowLayers.Screens + (index * WindowLayers.ScreenStep);

    private static void SetOrder(RectTransform view, int order)
    {
        var canvas = view.Object.Get<UiCanvas>() ?? view.Object.Add<UiCanvas>();
        canvas.OverridesSorting = true;
        canvas.SortingOrder = order;
    }

    /// <summary>
    /// Screens, and kinds not named here, go to the screen list. The window's context must be set
    /// by then.
    /// </summary>
    private IProgressWindowLogic LogicOf(IGuiServiceData window) => window.Context!.SortWindowType switch
    {
        SortWindowType.Persistent => _persistent,
        SortWindowType.Loading => _loading,
        SortWindowType.Debug => _debug,
        _ => _screen,
    };

    private void SortWindow()
    {
        // The calls that move an object to the end give the final order by their sequence: the
        // fade, the screens from oldest to newest, loading, debug.
        _persistent.Current?.View?.Object.SetAsFirstSibling();
        Fade.Object.SetAsLastSibling();
        for (var index = 0; index < _screen.AllScreens.Count; index++)
        {
            // A screen without a view is skipped but still uses up its index, so the orders of the
            // others don't shift.
            if (_screen.AllScreens[index].View is { } view)
            {
                view.Object.SetAsLastSibling();
                SetOrder(view, OrderOfScreen(index));
            }
        }

        _loading.Current?.View?.Object.SetAsLastSibling();
        _debug.Current?.View?.Object.SetAsLastSibling();
    }

    // A click beside a dialog doesn't close it, because some dialogs would lose a choice. The dialog answers by showing its way out.
    private void ShowWayOut()
    {
        // Only the newest screen answers. If there is no screen, no view or no player with the
        // clip, the click does nothing.
        var clips = _screen.AllScreens.LastOrDefault()?.View?.Object.GetAllInChildren<ClipPlayer>() ?? [];
        clips.FirstOrDefault(player => player.Clips.ContainsKey(WayOutClip))?.Play(WayOutClip);
    }

    private void UpdateFade()
    {
        if (_screen.AllScreens.Count == 0)
        {
            Fade.Hide();
        }
        else
        {
            // One below the newest screen: with three open, that is 320 - 1 = 319, which still
            // covers the one at 310.
            Fade.Show(OrderOfScreen(_screen.AllScreens.Count - 1) - 1);
        }
    }
}
