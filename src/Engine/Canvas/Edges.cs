namespace Engine.Canvas;

/// <summary>Four distances in units.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom);

/// <summary>Alignment within the available space.</summary>
public enum Align
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Middle,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}

internal static class AlignExtension
{
    /// <summary>0 for left and top, 1 for right and bottom.</summary>
    public static float Part(this Align align, int axis) => (axis == 0 ? (int)align % 3 : (int)align / 3) / 2f;
}
