namespace Client.Scenes;

/// <summary>The scene's run-time values: the camera, <see cref="CommonSceneData"/> and the <see cref="RoomTable"/> by type, the UI root by id.</summary>
public interface IRuntimeDataStorage
{
    void Initialize();

    void Set<T>(T value)
        where T : class;

    /// <summary>Returns null when nothing is stored, as it is while the scene is being disposed.</summary>
    T Get<T>()
        where T : class;

    void Set<T>(int id, T value)
        where T : class;

    /// <summary>Returns null when nothing is stored, and throws when the value has another type.</summary>
    T Get<T>(int id)
        where T : class;
}

public sealed class IngameStorage : IRuntimeDataStorage, IDisposable
{
    private readonly Dictionary<Type, object> _storageByType = [];
    private readonly Dictionary<int, object> _storageById = [];

    public void Initialize() => LogicController.I.RegisterIDisposable(this);

    public void Set<T>(T value)
        where T : class => _storageByType[typeof(T)] = value;

    public T Get<T>()
        where T : class => (T)_storageByType.GetValueOrDefault(typeof(T))!;

    public void Set<T>(int id, T value)
        where T : class => _storageById[id] = value;

    public T Get<T>(int id)
        where T : class => (T)_storageById.GetValueOrDefault(id)!;

    public void Dispose()
    {
        _storageByType.Clear();
        _storageById.Clear();
    }
}
