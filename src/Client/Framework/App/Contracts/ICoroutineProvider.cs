using Engine.Loop;

namespace Systems.Contracts;

/// <summary>Runs routines for objects that are no scene objects.</summary>
public interface ICoroutineProvider
{
    /// <summary>Runs the first step within the call. Disposing the answer stops exactly this routine.</summary>
    IDisposable StartCoruntine(IEnumerator<Wait?> routine);

    /// <summary>Calls back after so much game time, never within the call.</summary>
    IDisposable WaitForSeconds(float seconds, Action callback);
}
