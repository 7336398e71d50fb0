using Engine.Objects;

namespace Client.Scenes;

/// <summary>The base of character data components. Code can attach one extra object per type to it.</summary>
public abstract class Data : Component
{
    private readonly Dictionary<Type, object> _additionalData = [];

    /// <summary>The first object of a type stays; later calls for that type are ignored.</summary>
    public void SetAdditionalData<T>(T data)
        where T : class => _additionalData.TryAdd(typeof(T), data);

    public T? GetAdditionalData<T>()
        where T : class => _additionalData.GetValueOrDefault(typeof(T)) as T;
}
