using Client.Scenes;
using Engine.Objects;
using RiziVuder.Data;

namespace Client.Personages;

public enum PersonageState
{
    Explorer = 0,
    Battle = 1,
    Reserve = 2,
}

/// <summary>A character on the field. All its behaviour lives in modules, which are looked up by interface.</summary>
public abstract class AbstractPersonage : Component, IDisposable
{
    /// <summary>The character's own queue of timed visuals.</summary>
    protected readonly CoroutineTaskManager coroutineTaskManager = new();
    protected readonly ModuleContainer modules = new();

    /// <summary>Splits an animation event name into its index in <see cref="PersonageData.EventTypes"/> (-1 if unknown) and its parameter.</summary>
    public static (int Index, string Param) GetEventData(string eventName)
    {
        var parameterStart = eventName.IndexOf('|') + 1;
        var key = parameterStart == 0 ? eventName : eventName[..parameterStart];
        return (PersonageData.EventTypes.IndexOf(key), eventName[parameterStart..]);
    }

    /// <summary>Whether the animation event is the cue to start moving.</summary>
    public static bool IsStartMove(string eventName) => GetEventData(eventName).Index == (int)AnimationEventType.StartMove;

    /// <summary>Splits result frames into those within the ability's animation and those after it, keeping their order.</summary>
    public static (List<FrameAbility> InTime, List<FrameAbility> After) SplitFrameAbility(IEnumerable<FrameAbility>? externalEvents, float abilityDuration)
    {
        var byTime = (externalEvents ?? []).ToLookup(frame => frame.Time <= abilityDuration);
        return ([.. byTime[true]], [.. byTime[false]]);
    }

    /// <summary>Returns null when the character has no such module in its current state.</summary>
    public T? GetModule<T>()
        where T : class => modules.Get<T>();

    /// <summary>For modules that the caller knows to be there; throws otherwise.</summary>
    public T RequireModule<T>()
        where T : class => modules.Require<T>();

    /// <summary>Builds the module set. What <paramref name="data"/> must be depends on the kind of character.</summary>
    public abstract void Initialize(object data);

    /// <param name="mode">For units and familiars, a <see cref="UnitModuleConfiguration"/>.</param>
    public virtual void Initialize(object data, int mode) => Initialize(data);

    /// <summary>Swaps the modules that depend on the state.</summary>
    public abstract void ChangeState(PersonageState newState, object? data);

    public virtual void Dispose() => modules.Dispose();

    // A template may also be shown outside a gameplay scene, in a preview.
    protected override void OnCreated()
    {
        if (LogicController.Exists)
        {
            LogicController.I.RegisterIDisposable(this);
        }
    }
}
