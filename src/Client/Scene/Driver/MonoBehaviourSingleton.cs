using Engine.Objects;

namespace Client.Scenes;

/// <summary>A component that exists once and is reachable statically, from its creation to its destruction.</summary>
public abstract class MonoBehaviourSingleton<T> : Component
    where T : MonoBehaviourSingleton<T>
{
    private static T? _instance;

    /// <summary>Null while no loaded scene has the component; see <see cref="Exists"/>.</summary>
    public static T I => _instance!;

    public static bool Exists => _instance != null;

    protected override void OnCreated() => _instance = (T)this;

    protected override void OnDestroyed()
    {
        if (_instance == this)
        {
            _instance = null;
        }
    }
}
