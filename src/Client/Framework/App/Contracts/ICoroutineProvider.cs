using Engine.Loop;

namespace Systems.Contracts;

/// <summary>Runs coroutines for objects that are not scene objects.</summary>
public interface ICoroutineProvider
{
    /// <summary>Runs the first step within the call. Returns a handle; dispose it to stop the coroutine.</summary>
    IDisposable StartCoruntine(IEnumerator<Wait?> routine);

    /// <summary>Calls back after the given game time, never within the call.</summary>
    IDisposable WaitForSeconds(float seconds, Action callback);
}
