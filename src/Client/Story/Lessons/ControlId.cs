using System.Numerics;
using Client.Framework.Widgets;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Story;

/// <summary>Lets lessons point at a control of a window: <c>&lt;ControlId orvanId="tutor_wishes"/&gt;</c>.</summary>
public sealed class ControlId : BaseElement, IControlId
{
    private readonly string _orvanId = "";

    /// <summary>The button on the same object unless the template names another.</summary>
    private readonly Button? _button = null;

    /// <summary>The side of the arrow: 0 above, 1 below, 2 left, 3 right.</summary>
    private readonly int _controlId = 0;

    /// <summary>Carries an <see cref="IContext"/>: the control then counts only for a step with that context id.</summary>
    private readonly SceneObject? _context = null;

    public string Id => _orvanId;

    public Vector2 Size => ((RectTransform)Transform).Size;

    public Vector3 Position => Transform.Position;

    public Transform Target => Transform;

    public int ArrowPositionIndex => _controlId;

    // A disabled button stands for a command that would be refused.
    public Action? GetAction() => (_button ?? Object.Get<Button>()) is { Interactable: true } button ? button.Click.Invoke : null;

    public bool GetEnabled(int currentContextId) => _context?.Get<IContext>() is not { } context || context.Id.Value == currentContextId;
}
