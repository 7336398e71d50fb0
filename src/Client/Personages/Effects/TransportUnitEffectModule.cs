using Client.Scenes;

namespace Client.Personages;

/// <summary>The effects of a unit on the pier.</summary>
public interface ITransportEffectModule
{
    /// <summary>Called when the unit is put into a slot.</summary>
    void PlayPlace();
}

/// <summary>The default, which shows nothing. A character class can replace it with a module that takes the same arguments.</summary>
public class TransportUnitEffectModule(CoroutineTaskManager taskManager, ModuleContainer container) : ITransportEffectModule
{
    protected readonly CoroutineTaskManager TASK_MANAGER = taskManager;
    protected readonly ModuleContainer modules = container;

    public virtual void PlayPlace()
    {
    }
}
