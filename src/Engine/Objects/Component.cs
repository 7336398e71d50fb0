using Engine.Loop;

namespace Engine.Objects;

/// <summary>
/// A part of a scene object. Callbacks that a class does not override cost nothing.
/// </summary>
public abstract class Component
{
    private bool _isEnabled = true;
    private RepeatedFault _fault;

    /// <summary>The object that this is a part of; not yet known in the constructor.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    public bool IsDestroyed { get; private set; }

    /// <summary>The component's own flag; <see cref="IsLive"/> tells whether the object is active too.</summary>
    public bool IsEnabled
    {
        get => _isEnabled;
        set
        {
            _isEnabled = value;
            Refresh();
        }
    }

    /// <summary>Enabled on an object that is active in the hierarchy: only then does it receive frame callbacks.</summary>
    public bool IsLive { get; private set; }

    /// <summary>The lists of <see cref="ComponentCalls"/> that hold this component.</summary>
    internal ComponentCall Listed { get; set; }

    internal bool IsCreated { get; private set; }

    internal bool IsStarted { get; set; }

    /// <summary>Removes this component alone from its object.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
        {
            return;
        }

        Object.Forget(this);
        BeginDestruction();
        EndDestruction();
    }

    /// <summary>Called once, even on an inactive object, after everything built together with it exists.</summary>
    protected internal virtual void OnCreated()
    {
    }

    protected internal virtual void OnEnabled()
    {
    }

    /// <summary>Called once, before the first frame callback and never inside the call that made the component.</summary>
    protected internal virtual void OnStarted()
    {
    }

    protected internal virtual void OnPhysicsStep()
    {
    }

    protected internal virtual void OnUpdate()
    {
    }

    protected internal virtual void OnLateUpdate()
    {
    }

    /// <summary>Called once when a collider of the other object begins to touch one of this object; even on a disabled component.</summary>
    protected internal virtual void OnTouched(Component other)
    {
    }

    protected internal virtual void OnDisabled()
    {
    }

    protected internal virtual void OnDestroyed()
    {
    }

    internal void Create()
    {
        if (!IsDestroyed)
        {
            IsCreated = true;
            Call(static component => component.OnCreated());
        }
    }

    /// <summary>Notifies the component if it has become live or stopped being live.</summary>
    internal void Refresh()
    {
        var isLive = IsCreated && IsEnabled && !IsDestroyed && Object.IsActiveInHierarchy;
        if (isLive == IsLive)
        {
            return;
        }

        IsLive = isLive;
        if (isLive)
        {
            Object.Loop.Components.Join(this);
            Call(static component => component.OnEnabled());
        }
        else
        {
            Call(static component => component.OnDisabled());
        }
    }

    internal void BeginDestruction()
    {
        IsDestroyed = true;
        Refresh();
    }

    internal void EndDestruction()
    {
        // The component and its object may both be destroyed at the same time.
        if (IsCreated)
        {
            IsCreated = false;
            Call(static component => component.OnDestroyed());
        }
    }

    internal void Touch(Component other)
    {
        if (IsCreated)
        {
            Call(component => component.OnTouched(other));
        }
    }

    internal void Call(Action<Component> callback)
    {
        try
        {
            callback(this);
        }
        catch (Exception exception)
        {
            _fault.Report(exception);
        }
    }
}
