using Engine.Objects;
using RiziVuder.Data;

namespace Client.Scenes;

/// <summary>Reports one kind of event on an interactive object: a tap, a contact, or the team running into it.</summary>
public interface IInteractiveActivation
{
    bool UseForTutorial { get; }

    string InstanceId { get; }

    /// <summary>Called at every room entry.</summary>
    void Initialize(string id);

    void Subscribe(IInteractiveActivationHandler handler);

    void Unsubscribe(IInteractiveActivationHandler handler);

    /// <summary>Switches the activator and its collider.</summary>
    void Enabled(bool value);
}

public interface IInteractiveActivationHandler
{
    void WasActivate(string id, ActivationTriggerType triggerType, bool isImpassableCollider);
}

/// <summary>The base of the three activators. Each needs a collider on its own scene object.</summary>
public abstract class InteractiveObjectActivation : Component, IInteractiveActivation
{
    private const string TeamTag = "Units";

    private readonly List<IInteractiveActivationHandler> _handlers = [];

    public virtual bool UseForTutorial => false;

    public string InstanceId { get; private set; } = "";

    public virtual void Initialize(string id)
    {
        InstanceId = id;
        Enabled(false);
    }

    public void Subscribe(IInteractiveActivationHandler handler) => _handlers.AddContains(handler);

    public void Unsubscribe(IInteractiveActivationHandler handler) => _handlers.Remove(handler);

    public void Enabled(bool value)
    {
        IsEnabled = value;
        Object.Get<Collider>()!.IsEnabled = value;
    }

    protected static bool IsTeam(Component other) => other.Object.Tag == TeamTag;

    protected void Report(ActivationTriggerType trigger, bool isImpassable = false) =>
        _handlers.SafeForEach(handler => handler.WasActivate(InstanceId, trigger, isImpassable));
}

/// <summary>Reports that the team has walked into the object's contact area.</summary>
public sealed class TriggerActivation : InteractiveObjectActivation
{
    protected override void OnTouched(Component other)
    {
        if (IsEnabled && IsTeam(other))
        {
            Report(ActivationTriggerType.ContractGroup);
        }
    }
}

/// <summary>Reports that the team has run into an object that it may not pass.</summary>
public sealed class ImpassableActivation : InteractiveObjectActivation
{
    protected override void OnTouched(Component other)
    {
        if (IsTeam(other))
        {
            Report(ActivationTriggerType.ContractGroup, isImpassable: true);
        }
    }
}
