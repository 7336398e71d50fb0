using Client.Framework.Widgets;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Windows;

/// <summary>
/// Rehearses openings while the player is idle: the view is built, filled, laid out and parked again. It stays in the inactive cache
/// container meanwhile. A real opening binds it anew, so nothing that it shows can be out of date.
/// </summary>
/// <param name="isOpen">Tells whether a window of the type has a view, so that none needs to be built.</param>
internal sealed class WindowPreparation(ViewsStorage views, InitGuiData data, Func<Type, bool> isOpen)
{
    private readonly Dictionary<Type, IDisposable> _prepared = [];

    /// <summary>Queues the rehearsal unless there has been one since the last <see cref="Clear"/>.</summary>
    /// <param name="initModel">Injects the model and gives it data; without it the view is built but not filled.</param>
    public void Add<T>(Action<T>? initModel)
        where T : class, IWindowViewModel, new()
    {
        if (!_prepared.ContainsKey(typeof(T)))
        {
            _prepared[typeof(T)] = data.Loop.Idle.Add(() => Rehearse(initModel));
        }
    }

    /// <summary>
    /// Decodes what the parked view showed last, for a window that may open within the next moments. The pixels of all windows together would
    /// take too much memory.
    /// </summary>
    public void PreparePictures(Type id)
    {
        if (views.FindParked(id) is { } view)
        {
            data.Loop.Screen.Announce(view);
        }
    }

    public void Clear()
    {
        foreach (var work in _prepared.Values)
        {
            work.Dispose();
        }

        _prepared.Clear();
    }

    private IEnumerable<Action?> Rehearse<T>(Action<T>? initModel)
        where T : class, IWindowViewModel, new()
    {
        if (isOpen(typeof(T)))
        {
            yield break;
        }

        if (views.FindParked(typeof(T)) == null)
        {
            foreach (var step in views.CacheInSteps(typeof(T)))
            {
                yield return step;
            }
        }

        if (views.FindParked(typeof(T)) is not { } view || view.GetInChildren<IWindow>(includeInactive: true) is not { } window)
        {
            yield break;
        }

        foreach (var list in view.GetAllInChildren<SimplePool>(includeInactive: true))
        {
            yield return list.TryItem;
        }

        if (initModel == null)
        {
            yield break;
        }

        var model = new T();
        var lists = view.GetAllInChildren<ScrollContainerHandler>(includeInactive: true);
        lists.ForEach(static list => list.IsPrepared = true);
        try
        {
            yield return () => initModel(model);
            yield return () => data.InjectView(window);
            yield return () => window.Bind(model, static () => { });
            foreach (var list in lists)
            {
                for (var isComplete = false; !isComplete;)
                {
                    yield return () => isComplete = !list.CreateNext();
                }
            }

            // Filling one item may create others in it.
            while (FindUnfilled(view) is { Count: > 0 } items)
            {
                foreach (var item in items.Where(static item => !item.IsDestroyed))
                {
                    yield return item.FillNow;
                }
            }

            yield return () => UiCanvas.RebuildLayout((RectTransform)view.Transform);
        }
        finally
        {
            lists.ForEach(static list => list.IsPrepared = false);
            view.GetAllInChildren<ItemView>(includeInactive: true).ForEach(static item => item.Clear());
            view.SetActive(false);
            Unbind(typeof(T), window);
            model.Dispose();
        }
    }

    private void Unbind(Type id, IWindow window)
    {
        try
        {
            window.Unbind();
        }
        catch
        {
            // It would throw again when it is destroyed on the way to a stage, and the player would get the error dialog.
            views.GetViewData(id).Clear();
            throw;
        }
    }

    private static List<ItemView> FindUnfilled(SceneObject view) =>
        [.. ShownParts(view).Select(static part => part.Get<ItemView>()).OfType<ItemView>().Where(static item => !item.IsFilled)];

    /// <summary>The parts that would be visible if the view were.</summary>
    private static IEnumerable<SceneObject> ShownParts(SceneObject one) =>
        one.Children.Where(static child => child.IsActive).SelectMany(ShownParts).Prepend(one);
}
