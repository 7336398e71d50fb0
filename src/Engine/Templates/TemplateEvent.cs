using Engine.Loop;

namespace Engine.Templates;

/// <summary>
/// A view event. Templates bind methods to it and code adds subscribers; removing all subscribers keeps the template's bindings.
/// </summary>
public sealed class TemplateEvent
{
    private readonly List<Action> _bound = [];
    private readonly List<Action> _listeners = [];

    public void Add(Action listener) => _listeners.Add(listener);

    public void Remove(Action listener) => _listeners.Remove(listener);

    public void RemoveAll() => _listeners.Clear();

    /// <summary>Calls the current subscribers; an exception in one is logged and the others are still called.</summary>
    public void Invoke()
    {
        Action[] all = [.. _bound, .. _listeners];
        foreach (var listener in all)
        {
            EngineLog.Guard(listener);
        }
    }

    internal void Bind(Action method) => _bound.Add(method);
}

/// <summary>A <see cref="TemplateEvent"/> that passes a value.</summary>
public sealed class TemplateEvent<T>
{
    private readonly List<Action<T>> _bound = [];
    private readonly List<Action<T>> _listeners = [];

    public void Add(Action<T> listener) => _listeners.Add(listener);

    public void Remove(Action<T> listener) => _listeners.Remove(listener);

    public void RemoveAll() => _listeners.Clear();

    public void Invoke(T value)
    {
        Action<T>[] all = [.. _bound, .. _listeners];
        foreach (var listener in all)
        {
            EngineLog.Guard(() => listener(value));
        }
    }

    internal void Bind(Action<T> method) => _bound.Add(method);
}
