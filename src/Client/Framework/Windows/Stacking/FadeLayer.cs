/*
 * Moves the alpha of a fade layer a step per update, with BlocksRaycasts as the direction. Show
 * activates the object, while Hide only flips that flag; OnUpdate deactivates the object once the
 * alpha is down to 0.
 */
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Windows;

/// <summary>Dims and blocks everything under the newest screen.</summary>
public sealed class FadeLayer : Component
{
    private const float FadeSeconds = 0.16f;

    private readonly UiCanvas _canvas = null!;
    private readonly CanvasGroup _group = null!;

    public Button Button { get; init; } = null!;

    /// <summary>False as soon as it begins to fade out.</summary>
    public bool IsShown => Object.IsActive && _group.BlocksRaycasts;

    public void Show(int sortingOrder)
    {
        _canvas.SortingOrder = sortingOrder;
        _group.BlocksRaycasts = true;
        Object.SetActive(true);
    }

    public void Hide() => _group.BlocksRaycasts = false;

    protected override void OnUpdate()
    {
        // A frame of 0.016 s gives a step of 0.1, so a full fade takes ten such frames.
        var step = Object.Loop.Time.RealDelta / FadeSeconds;
        _group.Alpha = Math.Clamp(_group.Alpha + (IsShown ? step : -step), 0, 1);
        Object.SetActive(IsShown || _group.Alpha > 0);
    }
}
