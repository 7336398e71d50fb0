using Engine.Objects;

namespace Client.Framework.Windows.States;

/// <summary>Shows one of several pictures while the game loads.</summary>
public sealed class RuvoRandomLoadScreen : Component
{
    private readonly List<SceneObject> ruvoPrefab = [];

    protected override void OnStarted()
    {
        if (ruvoPrefab.Count > 0)
        {
            ruvoPrefab[Random.Shared.Next(ruvoPrefab.Count)].SetActive(true);
        }
    }
}
