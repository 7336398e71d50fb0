using Engine.Objects;

namespace Engine.Graphics;

/// <summary>Lets the picture of a sprite pass by without end: what leaves on the left comes back on the right.</summary>
public sealed class Drift : Component
{
    private SpriteRenderer? _sprite;

    /// <summary>Units a second.</summary>
    public float Speed { get; set; }

    protected internal override void OnUpdate()
    {
        _sprite ??= Object.Get<SpriteRenderer>();
        if (_sprite?.Picture is { } picture)
        {
            _sprite.TextureOffset = (_sprite.TextureOffset + (Speed * Object.Loop.Time.Delta / picture.Size.Width)) % 1;
        }
    }
}
