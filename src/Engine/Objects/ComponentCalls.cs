/*
 * Decides which components get the start, physics and update callbacks, and when new components
 * are created. A component added inside Build or Collect waits in the list held by _made; one
 * added outside is created at once. Component.Refresh calls Join when a component goes live, which
 * queues its start and puts it in the frame lists whose callbacks its class overrides. The frame
 * lists drop components that are no longer live as they run, and call only those that Start has
 * marked as started.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Objects;

/// <summary>
/// Component.Listed holds these flags too: a set bit means that list already has the component, so
/// joining again adds no second entry.
/// </summary>
[Flags]
internal enum ComponentCall
{
    None = 0,
    Start = 1,
    PhysicsStep = 2,
    Update = 4,
    LateUpdate = 8,
}

/// <summary>Tracks which components receive which frame callbacks.</summary>
internal sealed class ComponentCalls
{
    private static readonly ConcurrentDictionary<Type, ComponentCall> Wanted = new();

    private readonly List<Component> _toStart = [];
    private readonly ComponentList _physicsSteps = new(ComponentCall.PhysicsStep, static component => component.OnPhysicsStep());
    private readonly ComponentList _updates = new(ComponentCall.Update, static component => component.OnUpdate());
    private readonly ComponentList _lateUpdates = new(ComponentCall.LateUpdate, static component => component.OnLateUpdate());
    private List<Component>? _made;

    /// <summary>Components made within the call are created together at its end, when all their fields are set.</summary>
    public T Build<T>(Func<T> make)
    {
        // A nested build leaves its components to the enclosing list, so they are not created
        // before the outer construction ends.
        if (_made != null)
        {
            return make();
        }

        List<Component> made = [];
        var result = Collect(made, make);
        // Collect has reset _made to null by now, so a component added by a creation callback is
        // created at once. If make throws, nothing in the list is created.
        Create(made);
        return result;
    }

    /// <summary>Components made within the call are only added to the list, for something that is built by several calls.</summary>
    public T Collect<T>(List<Component> made, Func<T> make)
    {
        var outer = _made;
        _made = made;
        try
        {
            return make();
        }
        finally
        {
            _made = outer;
        }
    }

    public static void Create(List<Component> made)
    {
        // Two passes, so each listed component has had OnCreated before the first of them gets
        // OnEnabled.
        InOrder(made, isWaking: true, static component => component.Create());
        InOrder(made, isWaking: true, static component => component.Refresh());
    }

    /// <summary>Engine components are enabled first and disabled last, so a component next to a camera always finds it active.</summary>
    public static void InOrder(List<Component> components, bool isWaking, Action<Component> tell)
    {
        Notify(isWaking);
        Notify(!isWaking);

        // The callback must not change this list, because List.ForEach throws once it is modified.
        void Notify(bool ofEngine) => components.ForEach(component =>
        {
            if (component.GetType().Assembly == typeof(Component).Assembly == ofEngine)
            {
                tell(component);
            }
        });
    }

    public void Add(Component component)
    {
        if (_made != null)
        {
            _made.Add(component);
            return;
        }

        component.Create();
        component.Refresh();
    }

    public void Join(Component component)
    {
        var wanted = Wanted.GetOrAdd(component.GetType(), FindWanted);
        if (!component.IsStarted && !component.Listed.HasFlag(ComponentCall.Start))
        {
            component.Listed |= ComponentCall.Start;
            _toStart.Add(component);
        }

        _physicsSteps.Add(component, wanted);
        _updates.Add(component, wanted);
        _lateUpdates.Add(component, wanted);
    }

    /// <summary>Components created by a starting component are started in the same frame.</summary>
    public void Start()
    {
        for (var index = 0; index < _toStart.Count; index++)
        {
            var component = _toStart[index];
            // Cleared even for a component that is not live, so that Join can queue it again when
            // it is enabled.
            component.Listed &= ~ComponentCall.Start;
            if (component.IsLive)
            {
                // Set before the callback, so disabling and enabling inside OnStarted queues no
                // second start.
                component.IsStarted = true;
                component.Call(static component => component.OnStarted());
            }
        }

        _toStart.Clear();
    }

    public void PhysicsStep() => _physicsSteps.Run();

    public void Update() => _updates.Run();

    public void LateUpdate() => _lateUpdates.Run();

    private static ComponentCall FindWanted(Type type)
    {
        return Find(nameof(Component.OnPhysicsStep), ComponentCall.PhysicsStep)
            | Find(nameof(Component.OnUpdate), ComponentCall.Update)
            | Find(nameof(Component.OnLateUpdate), ComponentCall.LateUpdate);

        // GetMethod finds the most derived override, so Component as declaring type means the
        // callback was left alone. Overriding OnUpdate and OnLateUpdate gives 4 | 8 = 12.
        ComponentCall Find(string method, ComponentCall call) =>
            type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [])!.DeclaringType == typeof(Component)
                ? ComponentCall.None
                : call;
    }

    private sealed class ComponentList(ComponentCall call, Action<Component> invoke)
    {
        private readonly List<Component> _components = [];

        public void Add(Component component, ComponentCall wanted)
        {
            if (wanted.HasFlag(call) && !component.Listed.HasFlag(call))
            {
                component.Listed |= call;
                _components.Add(component);
            }
        }

        // Components that are no longer live are removed here; those added during the pass are called from the next pass.
        public void Run()
        {
            // The list is compacted in place: with A, B, C and B not live, C moves to slot 1, kept
            // ends at 2 and RemoveRange(2, 1) drops the leftover slot.
            var count = _components.Count;
            var kept = 0;
            for (var index = 0; index < count; index++)
            {
                var component = _components[index];
                if (!component.IsLive)
                {
                    component.Listed &= ~call;
                    continue;
                }

                _components[kept++] = component;
                // One that went live after the last Start keeps its place but waits for OnStarted.
                if (component.IsStarted)
                {
                    component.Call(invoke);
                }
            }

            _components.RemoveRange(kept, count - kept);
        }
    }
}
