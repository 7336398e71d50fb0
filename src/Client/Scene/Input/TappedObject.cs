using Engine.Animation;
using Engine.Graphics;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Makes any scene object with a collider a tap target.</summary>
public sealed class TappedObject(SceneObject selection, Action? handler) : ITap
{
    /// <summary>The order of the first sprite in the object, else of its first figure, else the highest possible.</summary>
    public static int SortingOrderOf(SceneObject target) =>
        target.GetInChildren<SpriteRenderer>(includeInactive: true)?.SortingOrder
        ?? target.GetInChildren<PuppetRenderer>(includeInactive: true)?.SortingOrder
        ?? int.MaxValue;

    public int GetSortingOrder() => SortingOrderOf(selection);

    public SceneObject GetGameObjectInstance() => selection;

    public void Tap() => handler?.Invoke();
}
