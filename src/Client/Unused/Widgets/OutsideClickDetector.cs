using System.Numerics;
using Engine.Input;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Reports clicks that hit none of its targets. Without targets, its own object is the only one.</summary>
public sealed class OutsideClickDetector : Component
{
    private readonly List<SceneObject> _targets = [];

    /// <summary>Ignores clicks that hit no canvas at all.</summary>
    private readonly bool _checkOnlyUI = false;
    private bool _processOnDown;

    public event Action? OnOutsideClick;

    public void AddTarget(SceneObject? target)
    {
        if (target != null)
        {
            _targets.Add(target);
        }
    }

    /// <summary>Reports at the press instead of the release.</summary>
    public void SetHideOnPointerDown(bool state) => _processOnDown = state;

    protected override void OnCreated() => AddTarget(_targets.Count == 0 ? Object : null);

    protected override void OnEnabled() => Object.Loop.Input.Unused += OnInput;

    protected override void OnDisabled() => Object.Loop.Input.Unused -= OnInput;

    protected override void OnDestroyed() => OnOutsideClick = null;

    private void OnInput(InputEvent next)
    {
        if (_processOnDown ? next is PointerPressed { Button: PointerButton.Primary } : next is PointerReleased { Button: PointerButton.Primary })
        {
            Check(Object.Loop.Input.Position);
        }
    }

    private void Check(Vector2 pixel)
    {
        var hit = Object.Loop.Input.HitAt(pixel);
        if (hit == null ? !_checkOnlyUI : !IsInside(hit))
        {
            OnOutsideClick?.Invoke();
        }
    }

    private bool IsInside(SceneObject? hit) => hit != null && (_targets.Contains(hit) || IsInside(hit.Parent));
}
