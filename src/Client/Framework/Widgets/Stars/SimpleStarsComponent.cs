using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Shows a count as a row of stars.</summary>
public sealed class SimpleStarsComponent : Component
{
    private readonly SceneObject[] _stars = [];

    // Shows only the star at the current position.
    private readonly bool _once = false;

    public void SetData(int current)
    {
        foreach (var (index, star) in _stars.Index())
        {
            star.SetActive(_once ? index + 1 == current : index < current);
        }
    }
}
