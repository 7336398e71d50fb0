using Client.Personages;
using Engine.Animation;
using Engine.Graphics;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Fades an interactive object's figure in and out. It sits on the object's parent, which stays active.</summary>
public sealed class FigureFade : Component
{
    private const float FadeSeconds = 0.35f;

    private readonly SceneObject _view = null!;
    private readonly SceneObject _figure = null!;
    private float _alpha;
    private float _targetAlpha;

    public void Show(bool isShown, bool immediately)
    {
        _targetAlpha = isShown ? 1 : 0;
        SetAlpha(immediately ? _targetAlpha : _alpha);
    }

    protected override void OnUpdate()
    {
        if (_alpha != _targetAlpha)
        {
            var step = Object.Loop.Time.Delta / FadeSeconds;
            SetAlpha(Math.Clamp(_targetAlpha, _alpha - step, _alpha + step));
        }
    }

    private void SetAlpha(float alpha)
    {
        _alpha = alpha;
        _figure.GetAllInChildren<SpriteRenderer>(includeInactive: true).ForEach(sprite => sprite.Color = sprite.Color.WithOpacity(alpha));
        _figure.GetAllInChildren<PuppetRenderer>(includeInactive: true).ForEach(puppet => puppet.Color = puppet.Color.WithOpacity(alpha));

        // The view is deactivated as soon as the object is gone, so the figure leaves it while it fades out.
        var parent = _alpha > _targetAlpha ? Object : _view;
        if (_figure.Parent != parent)
        {
            _figure.SetParent(parent, keepWorld: false);
            _figure.Transform.EulerAngles = _view.Transform.EulerAngles;
        }
    }
}
