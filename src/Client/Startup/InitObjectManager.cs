/*
 * Collects the services and scene objects of one start-up, each with a priority, and passes
 * bindings and injections on to the container. Dispose then takes the services from the highest
 * priority down, and after them the scene objects in the same manner. Each step is guarded, so an
 * exception is reported and the rest still goes.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Engine.Objects;
using Systems.Contracts;

namespace Client.Startup;

/// <summary>Owns what one start-up has created, and disposes it when the next one begins.</summary>
public sealed class InitObjectManager : IElementsManager, IDisposable
{
    private readonly InjectionContainer _container;
    private readonly List<(int Priority, IDisposable Object)> _disposableObjects = [];
    private readonly List<(int Priority, SceneObject Object)> _disposableGameObjects = [];

    public InitObjectManager(InjectionContainer container)
    {
        _container = container;
        // Binds itself, so that whatever the container builds or injects can register its own
        // objects here for disposal.
        _container.Bind<IElementsManager>(this);
    }

    public IElementsManager AddDisposebleObject(IDisposable? disposableObject, int priority)
    {
        // Null is accepted and skipped, so callers can chain optional services without a check.
        if (disposableObject != null)
        {
            _disposableObjects.Add((priority, disposableObject));
        }

        return this;
    }

    public IElementsManager AddGameObject(SceneObject disposableObject, int priority)
    {
        _disposableGameObjects.Add((priority, disposableObject));
        return this;
    }

    public IElementsManager AddInjectObject<T>(T obj)
        where T : class
    {
        // Binding does not hand over ownership: an object that needs disposal must also be added
        // with a priority.
        _container.Bind(obj);
        return this;
    }

    public T? GetDiObject<T>()
        where T : class => _container as T;

    public void SetInject(params IReadOnlyList<IInjecteble> args)
    {
        foreach (var one in args)
        {
            _container.Inject(one);
        }
    }

    public void SetInjectGameObject(SceneObject obj) => this.InjectWidgetsLast(obj);

    /// <summary>
    /// Unlike a plain container lookup, a missing binding ends in an exception that names the type,
    /// so callers need no null check.
    /// </summary>
    public T Resolve<T>()
        where T : class => _container.Resolve<T>() ?? throw new InvalidOperationException($"No {typeof(T).Name} is bound");

    public void Dispose()
    {
        // Dispose all services before any scene object, regardless of priority.
        foreach (var (_, one) in _disposableObjects.OrderByDescending(entry => entry.Priority))
        {
            Guard(one.Dispose);
        }

        // The sort is stable: A, B and C added with priorities 1, 5 and 5 are destroyed as B, C,
        // A.
        foreach (var (_, one) in _disposableGameObjects.OrderByDescending(entry => entry.Priority))
        {
            Guard(() => one.Destroy());
        }

        // Emptying both lists makes a second Dispose do nothing.
        _disposableObjects.Clear();
        _disposableGameObjects.Clear();
    }

    // A failure to dispose one object must not block the others or the next start.
    private static void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            ErrorUtility.SendError(exception);
        }
    }
}
