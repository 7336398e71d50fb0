/*
 * Sets or shifts one coordinate of a position and writes the others back as read. Both public
 * methods give Move a function from the old coordinate to the new one.
 */
using Engine.Objects;

namespace Client.Models;

/// <summary>
/// The numbers index the position vector in Move, so they must stay 0, 1 and 2.
/// </summary>
public enum TransformCoordinate { X = 0, Y = 1, Z = 2 }

/// <summary>Whether a position is measured in the world or relative to the parent.</summary>
public enum Space { World = 0, Self = 1 }

/// <summary>Moves a transform along one axis.</summary>
public static class TransformExtension
{
    public static void SetPosition(this Transform transform, float value, TransformCoordinate coordinate, Space space) =>
        Move(transform, coordinate, space, _ => value);

    public static void ChangePosition(this Transform transform, float value, TransformCoordinate coordinate, Space space) =>
        Move(transform, coordinate, space, current => current + value);

    private static void Move(Transform transform, TransformCoordinate coordinate, Space space, Func<float, float> change)
    {
        // An undefined value, such as a cast 3, leaves the transform untouched instead of reaching
        // the indexer.
        if (!Enum.IsDefined(coordinate) || !Enum.IsDefined(space))
        {
            return;
        }

        var position = space == Space.World ? transform.Position : transform.LocalPosition;
        position[(int)coordinate] = change(position[(int)coordinate]);
        if (space == Space.World)
        {
            transform.Position = position;
        }
        else
        {
            transform.LocalPosition = position;
        }
    }
}
