using System.Numerics;
using Client.Framework.Windows;
using Engine.Canvas;
using Engine.Input;
using Engine.Objects;
using Engine.Templates;

namespace Client.Framework.Widgets;

/// <summary>Reports presses on a collider, on a canvas or in the world, unless a control or another window lies over it.</summary>
public sealed class ColliderInputController : Component
{
    private readonly Collider _collider = null!;
    private readonly TemplateEvent _event = new();
    private Action? _callback;

    public void Init(Action? callback) => _callback = callback;

    protected override void OnEnabled() => Object.Loop.Input.Unused += OnInput;

    protected override void OnDisabled() => Object.Loop.Input.Unused -= OnInput;

    private void OnInput(InputEvent next)
    {
        if (_callback == null || next is not PointerPressed { Button: PointerButton.Primary } press)
        {
            return;
        }

        // The first of several quick clicks may have opened this window. If it only came too early, the third one counts.
        if (press.Clicks > 1 && (press.Clicks < 3 || Object.Loop.Input.HasBegunOnControl))
        {
            return;
        }

        var pixel = new Vector2(press.X, press.Y);
        if (!IsCovered(pixel) && ToWorld(pixel) is { } point && _collider.Contains(new Vector2(point.X, point.Y)))
        {
            _event.Invoke();
            _callback();
        }
    }

    // The pictures of the collider's own window are what the player aims at.
    private bool IsCovered(Vector2 pixel) =>
        Object.Loop.Input.HitAt(pixel) is { } hit
        && (hit.GetInParents<Selectable>() != null || hit.GetInParents<IGuiView>() is not { } view || view != Object.GetInParents<IGuiView>());

    private Vector3? ToWorld(Vector2 pixel) => _collider.Transform is RectTransform rect
        ? rect.ToWorld(new Vector3(UiCanvas.ToLocal(rect, pixel), 0))
        : Object.Loop.Screen.Cameras.FirstOrDefault()?.ScreenToWorld(pixel);
}
