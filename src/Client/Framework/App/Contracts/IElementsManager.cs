using Engine.Objects;

namespace Systems.Contracts;

/// <summary>Owns the objects that the start-up creates and provides them for injection.</summary>
public interface IElementsManager
{
    /// <summary>Disposed at the next reload, the highest priority first.</summary>
    IElementsManager AddDisposebleObject(IDisposable? disposableObject, int priority);

    IElementsManager AddGameObject(SceneObject disposableObject, int priority);

    /// <summary>Binds the object under exactly this type. Objects injected earlier keep the previous binding.</summary>
    IElementsManager AddInjectObject<T>(T obj)
        where T : class;

    /// <summary>The container itself, if it is a T.</summary>
    T? GetDiObject<T>()
        where T : class;

    void SetInject(params IReadOnlyList<IInjecteble> args);

    /// <summary>Injects every marked component of the object and of all below it, the inactive ones too.</summary>
    void SetInjectGameObject(SceneObject obj);

    T Resolve<T>()
        where T : class;
}
