namespace Engine.Assets;

/// <summary>Pictures that were drawn on common pages, and so come together.</summary>
public sealed class SpriteAtlas(string name, IReadOnlyDictionary<string, Picture> sprites)
{
    public string Name => name;

    public Picture? GetSprite(string sprite) => sprites.GetValueOrDefault(sprite);
}
