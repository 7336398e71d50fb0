/*
 * Offers stateless helpers that keep point indices and walking distances in range, and samples a
 * built path into transformed points.
 */
using System.Numerics;
using static Bezier.SplineWalker;

namespace Bezier;

/// <summary>Index and distance arithmetic for splines.</summary>
public static class SplineUtils
{
    public static int ClampIndex(int idx, int len) => Math.Max(0, Math.Min(idx, len - 1));

    /// <summary>
    /// The remainder keeps the sign of idx, hence the added len: -1 of 4 becomes 3.
    /// </summary>
    public static int WrapIndex(int idx, int len) => ((idx % len) + len) % len;

    /// <summary>Folds a distance into the range from 0 to <paramref name="len"/>.</summary>
    public static float WrapPosition(SplineWrapMode wrapMode, float pos, float len)
    {
        // Rounding down also handles negative distances. With len 10, pos -3 is lap -1 with rest
        // 7: Repeat gives 7 and PingPong, on an odd lap, 3. The wrapping modes need a positive
        // len.
        var laps = MathF.Floor(pos / len);
        var rest = pos - (laps * len);
        return wrapMode switch
        {
            SplineWrapMode.Once => Math.Clamp(pos, 0, len),
            SplineWrapMode.Repeat or SplineWrapMode.Loop => rest,
            SplineWrapMode.PingPong => laps % 2 == 0 ? rest : len - rest,
            _ => pos,
        };
    }

    /// <summary>Samples the whole path lazily, <paramref name="subDivs"/> points per segment. Throws if the path is rebuilt meanwhile.</summary>
    public static IEnumerable<Vector3> GetSimpleSplineIterator(SplineEngineBase engine, Matrix4x4 transform, int subDivs)
    {
        // Taken when enumeration starts, not when the method is called.
        var stamp = engine.StateGuid;
        // The start is returned once and each segment begins at sample 1, so joints are not
        // repeated: 3 segments of 4 give 13 points. At least one segment must exist.
        yield return Project(engine.GetPosition(0, 0), transform);
        for (var segment = 0; segment < engine.SegmentsCount; segment++)
        {
            for (var sample = 1; sample <= subDivs; sample++)
            {
                if (engine.StateGuid != stamp)
                {
                    throw new InvalidOperationException("Spline changed during iteration");
                }

                yield return Project(engine.GetPosition(segment, (float)sample / subDivs), transform);
            }
        }
    }

    private static Vector3 Project(Vector3 point, Matrix4x4 transform)
    {
        // Dividing by W applies perspective; an affine matrix leaves W at 1.
        var projected = Vector4.Transform(point, transform);
        return projected.AsVector3() / projected.W;
    }
}
