using Engine.Objects;

namespace Client.Models;

/// <summary>Activates a mob when its action scene starts.</summary>
public sealed class ActiveAsureActinScen : Component
{
    private readonly SceneObject _asurMob = null!;

    protected override void OnStarted() => _asurMob.SetActive(true);
}
