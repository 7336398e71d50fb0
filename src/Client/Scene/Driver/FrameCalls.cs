namespace Client.Scenes;

/// <summary>Called by the scene driver once, on the scene's first frame.</summary>
public interface IStart
{
    void Start();
}

/// <summary>Called by the scene driver every frame.</summary>
public interface IUpdate
{
    void Update();
}

/// <summary>Called by the scene driver every frame, after all updates and coroutines.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}

/// <summary>Called by the scene driver on every physics step.</summary>
public interface IFixedUpdate
{
    void FixedUpdate();
}
