/*
 * Ties the life of a scene's controllers to this component. Enabling it builds them through
 * LogicConfiguration, and they then add themselves to the lists here for the calls they need. The
 * frame methods walk those lists, and disabling it empties them, disposes the registered objects
 * and clears the registry last.
 */
using Engine.Loop;

namespace Client.Scenes;

/// <summary>The scene driver: builds the scene's controllers, forwards the frame calls to them and disposes them when the scene ends.</summary>
public sealed class LogicController : MonoBehaviourSingleton<LogicController>
{
    /// <summary>
    /// Applies when the parameterless constructor is used; the other constructor overwrites it.
    /// </summary>
    private readonly ConfigType _configType = ConfigType.Base;
    private readonly List<IStart> _startInstances = [];
    private readonly List<IUpdate> _updateInstances = [];
    private readonly List<ILateUpdate> _lateUpdateInstances = [];
    private readonly List<IFixedUpdate> _fixedUpdateInstances = [];
    private readonly List<IDisposable> _disposableInstances = [];

    public LogicController()
    {
    }

    public LogicController(ConfigType configType) => _configType = configType;

    public enum ConfigType
    {
        /// <summary>A stage.</summary>
        Base = 0,

        /// <summary>A scene that needs only input and animation.</summary>
        Lobby = 1,
    }

    public GameLoop Loop => Object.Loop;

    public void RegisterIStart(IStart instance) => _startInstances.AddContains(instance);

    public void RegisterIUpdate(IUpdate instance) => _updateInstances.AddContains(instance);

    public void RegisterILateUpdate(ILateUpdate instance) => _lateUpdateInstances.AddContains(instance);

    public void RegisterIFixedUpdate(IFixedUpdate instance) => _fixedUpdateInstances.AddContains(instance);

    public void RegisterIDisposable(IDisposable instance) => _disposableInstances.AddContains(instance);

    public void UnregisterIUpdate(IUpdate instance) => _updateInstances.Remove(instance);

    public void UnregisterILateUpdate(ILateUpdate instance) => _lateUpdateInstances.Remove(instance);

    public void UnregisterIFixedUpdate(IFixedUpdate instance) => _fixedUpdateInstances.Remove(instance);

    public void UnregisterIDisposable(IDisposable instance) => _disposableInstances.Remove(instance);

    /// <summary>
    /// The configurations reach this object through the static I, which OnCreated sets, so creation
    /// must come before enabling.
    /// </summary>
    protected override void OnEnabled()
    {
        switch (_configType)
        {
            case ConfigType.Base:
                LogicConfiguration.BaseConfig();
                break;
            case ConfigType.Lobby:
                LogicConfiguration.LobbyConfig();
                break;
        }
    }

    protected override void OnStarted()
    {
        _startInstances.SafeForEach(static instance => instance.Start());
        // Emptied so that an instance gets its Start call only once and is not kept alive by this
        // list.
        _startInstances.Clear();
    }

    protected override void OnUpdate() => _updateInstances.SafeForEach(static instance => instance.Update());

    protected override void OnLateUpdate() => _lateUpdateInstances.SafeForEach(static instance => instance.LateUpdate());

    protected override void OnPhysicsStep() => _fixedUpdateInstances.SafeForEach(static instance => instance.FixedUpdate());

    /// <summary>
    /// The order matters: the frame lists are emptied first, then the disposals run while the
    /// registry still answers, as DropController needs to find the event it unsubscribes from.
    /// </summary>
    protected override void OnDisabled()
    {
        // Undoes a slowed or stopped clock, so that it does not carry over into the next scene.
        Loop.Time.Scale = 1;
        _updateInstances.Clear();
        _lateUpdateInstances.Clear();
        _fixedUpdateInstances.Clear();
        // One failing disposal must not leave the others registered with the logic, which outlives the scene.
        foreach (var instance in _disposableInstances.ToArray())
        {
            // The loop walks a copy, so a Dispose that calls UnregisterIDisposable does not break
            // the enumeration.
            EngineLog.Guard(instance.Dispose);
        }

        _disposableInstances.Clear();
        // Last, so that disposal code can still reach every controller.
        IIC.Clear();
    }
}
