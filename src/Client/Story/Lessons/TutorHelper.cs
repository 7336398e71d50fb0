using System.Numerics;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Story;

/// <summary>Makes any scene object the target of a tutorial step.</summary>
/// <param name="size">The size of the frame, unless the transform is a rectangle on a canvas.</param>
public sealed class TutorHelper(string id, int contextId, Vector2 size, Transform transform, Action? action) : IControlId
{
    private const int AnyContext = int.MinValue;

    private int _contextId = contextId;

    public TutorHelper(string id, Vector2 size, Transform transform, Action? action)
        : this(id, AnyContext, size, transform, action)
    {
    }

    public TutorHelper(string id, RectTransform rect, Action? action)
        : this(id, AnyContext, default, rect, action)
    {
    }

    public TutorHelper(string id, int contextId, RectTransform rect, Action? action)
        : this(id, contextId, default, rect, action)
    {
    }

    public string Id { get; set; } = id;

    public Vector2 Size => transform is RectTransform rect ? rect.Size : size;

    public Vector3 Position => transform.Position;

    public Transform Target => transform;

    public int ArrowPositionIndex => 0;

    /// <inheritdoc cref="GetHoldAction"/>
    public Action? Held { get; init; }

    public Action? GetAction() => action;

    public Action? GetHoldAction() => Held;

    public bool GetEnabled(int currentContextId) => _contextId == AnyContext || _contextId == currentContextId;

    public void UpdateContextId(int contextId) => _contextId = contextId;
}
