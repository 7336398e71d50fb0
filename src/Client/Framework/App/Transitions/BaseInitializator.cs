using Engine.Loop;
using Systems.Contracts;

namespace Systems.Transitions;

public abstract class BaseInitializator : IInitializator
{
    /// <summary>The level's coroutine runs independently and reports through <paramref name="data"/>.</summary>
    public IEnumerator<Wait?> Initialize(ICoroutineProvider provider, IDisposeInitializator? old, InitializatorYieldData data)
    {
        provider.StartCoruntine(InitializeLevel(data, provider, old));
        yield return null;
    }

    /// <summary>Unloads the previous level at a suitable point, and finally reports success or failure.</summary>
    protected abstract IEnumerator<Wait?> InitializeLevel(InitializatorYieldData result, ICoroutineProvider provider, IDisposeInitializator? disposeInitializator);

    public abstract IEnumerator<Wait?> DisposeLevel(ICoroutineProvider provider);
}
