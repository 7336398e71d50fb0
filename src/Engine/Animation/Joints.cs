/*
 * Turns the poses of a puppet's parts into one matrix each, leading from drawn coordinates to
 * those of the whole puppet. Place follows the given order: an ordinary part hangs from its
 * parent's matrix, while a foot also sets the matrices of its leg and shin. Matrices already
 * written are read again for later parts, so the order must put each part after those it depends
 * on.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine.Animation;

/// <summary>Places the parts of a puppet. The rules are those of <c>docs/art/world.md</c>.</summary>
internal sealed class Joints(PuppetShape shape)
{
    /// <summary>
    /// Parts left out of an order keep their matrix from an earlier call, or all zeros if there was
    /// none.
    /// </summary>
    private readonly Matrix3x2[] _places = new Matrix3x2[shape.Parts.Count];

    public Matrix3x2 this[int part] => _places[part];

    /// <param name="poses">One for each part.</param>
    /// <param name="turns">Degrees by which each part is additionally rotated.</param>
    public void Place(int[] order, ReadOnlySpan<PartPose> poses, ReadOnlySpan<float> turns)
    {
        foreach (var index in order)
        {
            var part = shape.Parts[index];
            if (part.IsFoot)
            {
                PlaceFoot(index, part, poses[index]);
            }
            else
            {
                _places[index] = Hang(part, poses[index], turns[index]);
            }
        }
    }

    private Matrix3x2 Hang(PuppetPart part, in PartPose pose, float turn)
    {
        var pivot = Vector(part.Pivot);
        // Vectors multiply from the left, so these apply in reading order: scale and turn act
        // about the pivot, then the offset moves it.
        var place = Matrix3x2.CreateTranslation(-pivot)
            * Matrix3x2.CreateScale(pose.Wide, pose.Tall)
            * Matrix3x2.CreateRotation(Radians(pose.Turn + turn))
            * Matrix3x2.CreateTranslation(pivot + (new Vector2(pose.X, pose.Y) * shape.Size));
        if (part.Parent < 0)
        {
            return place;
        }

        var parent = _places[part.Parent];
        // Turns back a share of the parent's angle before the parent applies: with the parent at
        // 30 degrees and Steady 0.5, 15 remain.
        return part.Steady > 0
            ? place * Matrix3x2.CreateRotation(-MathF.Atan2(parent.M12, parent.M11) * part.Steady, pivot) * parent
            : place * parent;
    }

    /// <summary>The clip positions the foot; leg and shin bend at the knee, in the drawn direction, to reach it.</summary>
    private void PlaceFoot(int index, PuppetPart foot, in PartPose pose)
    {
        var (leg, shin) = (shape.Parts[foot.Leg], shape.Parts[foot.Shin]);
        var (hipDrawn, kneeDrawn, ankleDrawn) = (Vector(leg.Pivot), Vector(shin.Pivot), Vector(foot.Pivot));
        var hip = Vector2.Transform(hipDrawn, PlaceOf(leg.Parent));
        var ankle = Vector2.Transform(ankleDrawn + (new Vector2(pose.X, pose.Y) * shape.Size), PlaceOf(foot.Parent));

        var (upper, lower) = (Vector2.Distance(hipDrawn, kneeDrawn), Vector2.Distance(kneeDrawn, ankleDrawn));
        var way = ankle - hip;
        // Never quite straight, or the knee would snap.
        var longest = (upper + lower) * 0.999f;
        if (way.Length() > longest)
        {
            way = Vector2.Normalize(way) * longest;
            ankle = hip + way;
        }

        // Keeps the triangle solvable and the divisor above zero when the ankle is almost at the
        // hip.
        var reach = Math.Max(way.Length(), MathF.Abs(upper - lower) + 1);
        var bend = Cross(ankleDrawn - hipDrawn, kneeDrawn - hipDrawn) > 0 ? 1 : -1;
        // Law of cosines: lengths 30 and 40 with reach 50 give 0.6, about 53 degrees between the
        // leg and the line to the ankle.
        var atHip = MathF.Acos(Math.Clamp(((upper * upper) + (reach * reach) - (lower * lower)) / (2 * upper * reach), -1, 1));
        var legAngle = Angle(way) + (atHip * bend);
        var knee = hip + (upper * new Vector2(MathF.Cos(legAngle), MathF.Sin(legAngle)));

        _places[foot.Leg] = At(hipDrawn, legAngle - Angle(kneeDrawn - hipDrawn), hip);
        _places[foot.Shin] = At(kneeDrawn, Angle(ankle - knee) - Angle(ankleDrawn - kneeDrawn), knee);
        // The foot's turn is absolute, so it doesn't tilt with its parent or shin.
        _places[index] = At(ankleDrawn, Radians(pose.Turn), ankle);
    }

    private Matrix3x2 PlaceOf(int part) => part < 0 ? Matrix3x2.Identity : _places[part];

    private static Matrix3x2 At(Vector2 pivot, float radians, Vector2 place) =>
        Matrix3x2.CreateTranslation(-pivot) * Matrix3x2.CreateRotation(radians) * Matrix3x2.CreateTranslation(place);

    private static float Cross(Vector2 a, Vector2 b) => (a.X * b.Y) - (a.Y * b.X);

    public static float Angle(Vector2 way) => MathF.Atan2(way.Y, way.X);

    public static float Radians(float degrees) => degrees * MathF.PI / 180;

    public static Vector2 Vector(SKPoint point) => new(point.X, point.Y);
}
