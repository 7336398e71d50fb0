namespace Systems.Contracts;

/// <summary>Calls objects that are not scene objects once a frame.</summary>
public interface IUpdateProvider : ICoroutineProvider
{
    /// <summary>A callback that is subscribed already is not added again.</summary>
    void SubscribeUpdate(Action callback);

    void UnSubscribeUpdate(Action callback);

    void ExecuteOnNextUpdate(Action callback);
}
