using Engine.Loop;
using Systems.Contracts;

namespace Systems.Transitions;

public interface IDisposeInitializator
{
    IEnumerator<Wait?> DisposeLevel(ICoroutineProvider provider);
}

public interface IStartInitializator : IDisposeInitializator
{
    /// <summary>Builds the level; the former one is handed over so that it can be taken down in time.</summary>
    IEnumerator<Wait?> Initialize(ICoroutineProvider provider, IDisposeInitializator? old, InitializatorYieldData data);
}

/// <summary>Brings the game into a level, such as the hall or a stage, and out of it again.</summary>
public interface IInitializator : IStartInitializator;
