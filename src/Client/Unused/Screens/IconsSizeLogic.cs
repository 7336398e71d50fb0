using System.Numerics;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Models;

/// <summary>Gives an image another size and position when it starts with one of the listed pictures.</summary>
public sealed class IconsSizeLogic : Component
{
    private readonly List<string> _spriteName = [];
    private readonly Image _img = null!;
    private readonly float _width = 0;
    private readonly float _height = 0;
    private readonly float _posX = 0;
    private readonly float _posY = 0;

    protected override void OnStarted()
    {
        if (_img.Picture is { } picture && _spriteName.Contains(picture.Name) && Transform is RectTransform rect)
        {
            rect.SizeDelta = new Vector2(_width, _height);
            rect.AnchoredPosition = new Vector2(_posX, _posY);
        }
    }
}
