using Engine.Canvas;
using Engine.Objects;

namespace Engine.Graphics;

/// <summary>Scrolls the picture of a sprite or an image endlessly, wrapping from left to right.</summary>
public sealed class Drift : Component
{
    private SpriteRenderer? _sprite;
    private Image? _image;

    /// <summary>Units per second.</summary>
    public float Speed { get; set; }

    protected internal override void OnCreated()
    {
        _sprite = Object.Get<SpriteRenderer>();
        _image = Object.Get<Image>();
        _image?.Fit = ImageFit.Tile;
    }

    protected internal override void OnUpdate()
    {
        var time = Object.Loop.Time;
        if (_sprite?.Picture is { } spritePicture)
        {
            _sprite.TextureOffset = (_sprite.TextureOffset + (Speed * time.Delta / spritePicture.Size.Width)) % 1;
        }

        // Windows keep moving while the game is sped up or paused.
        if (_image?.Picture is { } imagePicture)
        {
            _image.TileOffset = (_image.TileOffset + (Speed * time.RealDelta / imagePicture.Size.Width)) % 1;
        }
    }
}
