/*
 * Pools window views by moving them between two containers that the constructor creates, one for
 * open views and an inactive one for parked views. Each id type has one ViewData with its own
 * queue of parked instances. LoadView takes an instance out or creates one, and UnloadView puts it
 * back; CacheView and CacheInSteps fill the queue ahead of an opening.
 */
using Engine.Objects;
using Engine.Templates;

namespace Client.Framework.Windows;

/// <summary>Loads views into the window container and parks closed ones in the hidden cache container.</summary>
public sealed class ViewsStorage : IDisposable
{
    private readonly InitGuiData _data;
    private readonly Dictionary<Type, ViewData> _viewDatas = [];

    public ViewsStorage(InitGuiData data)
    {
        _data = data;
        foreach (var (id, path) in data.Settings.ViewPaths.Paths)
        {
            _viewDatas[id] = new ViewData(data.Loop.Assets, path, data.Settings.GetSettings(id));
        }

        WindowContainer = InstantiateContainer(data.Settings.WindowContainerPath);
        CacheContainer = InstantiateContainer(data.Settings.CacheContainerPath);
        CacheContainer.Root.Object.SetActive(false);
    }

    public IGuiContainer WindowContainer { get; }

    public IGuiContainer CacheContainer { get; }

    /// <summary>
    /// An unknown model type already throws in GetViewModelId. The error here means that the id has
    /// no template path, or that Dispose has emptied the table.
    /// </summary>
    public ViewData GetViewData(Type id) =>
        _viewDatas.GetValueOrDefault(_data.Settings.GetViewModelId(id)) ?? throw new InvalidOperationException("Missing View Data");

    /// <summary>Returns an injected view in the window container: a parked one if there is any.</summary>
    public T LoadView<T>(Type id)
        where T : class, IGuiView
    {
        // The view may be the one that is being prepared.
        _data.Loop.Idle.Interrupt();
        var viewData = GetViewData(id);
        if (viewData.ScreenType == ScreenType.World)
        {
            throw new NotSupportedException($"{id.Name} has the screen type World, which is not supported");
        }

        var instance = viewData.LoadView(WindowContainer.Root);
        // Inactive parts count because a rehearsed view is parked with its own object switched
        // off. On a mismatch the instance has already left the queue, so it is destroyed instead
        // of staying in the window container.
        if (instance.GetInChildren<IGuiView>(includeInactive: true) is not T view)
        {
            instance.Destroy();
            throw new InvalidOperationException($"Missing View Component in Prefab id = {id}");
        }

        _data.InjectView(view);
        return view;
    }

    public void UnloadView(Type id, IGuiView view)
    {
        var instance = view.gameObject;
        // The component may sit deeper than the root of the instance, so this climbs to the direct
        // child of the window container. The view must therefore be inside that container.
        while (instance.Parent != WindowContainer.Root.Object)
        {
            instance = instance.Parent!;
        }

        instance.SetParent(CacheContainer.Root.Object, keepWorld: false);
        GetViewData(id).UnloadView(instance);
    }

    /// <summary>The closed or prepared view that the next opening will use.</summary>
    public SceneObject? FindParked(Type id) => GetViewData(id).Parked;

    public void CacheView(Type id)
    {
        var viewData = GetViewData(id);
        // With an instance already parked, this takes it out and queues it again, so repeated
        // calls build only the first.
        viewData.UnloadView(viewData.LoadView(CacheContainer.Root));
    }

    /// <inheritdoc cref="ViewData.CacheInSteps"/>
    public IEnumerable<Action> CacheInSteps(Type id) => GetViewData(id).CacheInSteps(CacheContainer.Root);

    public void Clear()
    {
        foreach (var viewData in _viewDatas.Values)
        {
            viewData.Clear();
        }
    }

    public void Dispose()
    {
        _viewDatas.Clear();
        WindowContainer.DisposableObject.Destroy();
        CacheContainer.DisposableObject.Destroy();
    }

    private IGuiContainer InstantiateContainer(string path)
    {
        var container = _data.Loop.Assets.Get<Template>(path).Create().Get<IGuiContainer>()
            ?? throw new InvalidOperationException("Invalid type for gui container. Should be " + typeof(IGuiContainer).FullName);
        _data.Loop.Scenes.Keep(container.DisposableObject);
        return container;
    }
}
