using System.Numerics;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Each time its object is activated, it leaps in an arc from an origin to the middle of its parent, growing on the way.</summary>
public sealed class Leap : Component
{
    private const float StartScale = 0.25f;

    private readonly Transform _origin = null!;
    private readonly float _durationSeconds = 0.45f;

    /// <summary>How far the arc rises above the straight line.</summary>
    private readonly float _height = 90;
    private float _elapsedSeconds;

    protected override void OnEnabled()
    {
        _elapsedSeconds = 0;
        Show(0);
    }

    protected override void OnUpdate()
    {
        if (_elapsedSeconds < _durationSeconds)
        {
            _elapsedSeconds += Object.Loop.Time.Delta;
            Show(Math.Min(1, _elapsedSeconds / _durationSeconds));
        }
    }

    private void Show(float part)
    {
        var left = (1 - part) * (1 - part);
        var origin = Transform.Parent!.ToLocal(_origin.Position);
        ((RectTransform)Transform).AnchoredPosition = new Vector2(origin.X * (1 - part), (origin.Y * left) + (_height * MathF.Sin(part * MathF.PI)));
        var scale = float.Lerp(1, StartScale, left);
        Transform.LocalScale = new Vector3(scale, scale, 1);
    }
}
