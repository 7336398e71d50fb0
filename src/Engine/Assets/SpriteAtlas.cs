namespace Engine.Assets;

/// <summary>Pictures that share pages and are therefore loaded together.</summary>
public sealed class SpriteAtlas(string name, IReadOnlyDictionary<string, Picture> sprites)
{
    public string Name => name;

    public Picture? GetSprite(string sprite) => sprites.GetValueOrDefault(sprite);
}
