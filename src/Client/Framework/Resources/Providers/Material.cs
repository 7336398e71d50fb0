using Engine.Graphics;

namespace Systems.Resource.Core.Client;

/// <summary>How a picture's own colours are changed, by the name of the shade.</summary>
public sealed record Material(Shade Shade)
{
    public static Material? Find(string name) => Enum.TryParse<Shade>(name, out var shade) ? new(shade) : null;
}
