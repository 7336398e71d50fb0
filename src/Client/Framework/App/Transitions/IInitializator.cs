using Engine.Loop;
using Systems.Contracts;

namespace Systems.Transitions;

public interface IDisposeInitializator
{
    IEnumerator<Wait?> DisposeLevel(ICoroutineProvider provider);
}

public interface IStartInitializator : IDisposeInitializator
{
    /// <summary>Builds the level. The previous level is passed in so it can be unloaded at the right time.</summary>
    IEnumerator<Wait?> Initialize(ICoroutineProvider provider, IDisposeInitializator? old, InitializatorYieldData data);
}

/// <summary>Enters and leaves a level, such as the hall or a stage.</summary>
public interface IInitializator : IStartInitializator;
