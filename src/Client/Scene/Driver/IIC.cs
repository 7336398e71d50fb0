namespace Client.Scenes;

/// <summary>The registry of the current scene: one instance per interface type. It is emptied when the scene ends.</summary>
public static class IIC
{
    private static readonly Dictionary<Type, Type> Implementations = [];
    private static readonly Dictionary<Type, object> Instances = [];

    /// <summary>Replaces an earlier instance without disposing it.</summary>
    public static void Register<T>(T value)
        where T : class
    {
        Implementations[typeof(T)] = value.GetType();
        Instances[typeof(T)] = value;
    }

    /// <summary>Records only which type <see cref="Create{T}"/> builds.</summary>
    public static void Register<T, TImplementation>()
        where TImplementation : T => Implementations[typeof(T)] = typeof(TImplementation);

    /// <summary>Returns a new, unregistered instance of the type mapped to <typeparamref name="T"/>, or null without a mapping.</summary>
    public static T? Create<T>(params object[] args)
        where T : class => Implementations.TryGetValue(typeof(T), out var type) ? (T?)Activator.CreateInstance(type, args) : null;

    /// <summary>For services that the scene always has. Returns null otherwise; use <see cref="Find{T}"/> where that can happen.</summary>
    public static T Get<T>()
        where T : class => Find<T>()!;

    public static T? Find<T>()
        where T : class => (T?)Instances.GetValueOrDefault(typeof(T));

    public static void Clear()
    {
        Implementations.Clear();
        Instances.Clear();
    }
}
