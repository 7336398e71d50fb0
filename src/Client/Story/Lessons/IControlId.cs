using System.Numerics;
using Engine.Objects;

namespace Client.Story;

/// <summary>Anything that a tutorial step can point at.</summary>
public interface IControlId
{
    /// <summary>The size of the frame around the control, in world units.</summary>
    Vector2 Size { get; }

    /// <summary>The control's centre in world space.</summary>
    Vector3 Position { get; }

    /// <summary>The framed object, if there is one. A rectangle is framed exactly, on whatever canvas; a destroyed object is skipped.</summary>
    Transform? Target => null;

    string Id { get; }

    /// <summary>Returns what a tap on the highlight does.</summary>
    Action? GetAction();

    /// <summary>Returns what holding the highlight does, such as explaining the control; null if that is the same as a tap.</summary>
    Action? GetHoldAction() => null;

    /// <summary>True for a control that is held instead of clicked: its action runs on the press, not on the release.</summary>
    bool ActsOnPress => false;

    int ArrowPositionIndex { get; }

    bool GetEnabled(int currentContextId);
}
