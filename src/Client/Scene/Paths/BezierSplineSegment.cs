/*
 * Holds the fixed geometry of one cubic and evaluates its position and first two derivatives by
 * curve parameter. Since equal parameter steps do not cover equal distances, the constructor also
 * samples pairs of parameter and length fraction, which ParameterAt searches and interpolates.
 */
using System.Numerics;

namespace Bezier;

public sealed partial class BezierSplineEngine
{
    /// <summary>One cubic between two control points, with its distance table.</summary>
    public sealed class BezierSplineSegment : SplineSegmentBase
    {
        private const float Step = 1f / StepsCount;

        private readonly SplineReparametrizationType _reparametrization;

        /// <summary>
        /// The order matters: measuring needs the end points, controls and segment type, and the
        /// tables need Length. Simple spaces the parameters evenly and measures the length
        /// fractions; RungeKutta spaces the fractions evenly and solves for the parameters.
        /// </summary>
        internal BezierSplineSegment(BezierSplinePoint start, BezierSplinePoint end, SplineReparametrizationType reparametrization)
        {
            _reparametrization = reparametrization;
            StartPosition = start.Position;
            EndPosition = end.Position;
            StartControl = start.Position + start.NextControl;
            EndControl = end.Position + end.PrevControl;
            // A corner next to any other point type still gives a curve, since the other end may
            // have a handle.
            var isLinear = start.PointType == SplinePointType.Corner && end.PointType == SplinePointType.Corner;
            SegmentType = isLinear ? SplineSegmentType.Linear : SplineSegmentType.Curve;
            // The length of a curve is the sum of 16 chords, so it never exceeds the true arc
            // length by more than rounding.
            Length = isLinear ? Vector3.Distance(StartPosition, EndPosition) : ChordLength(StepsCount);
            (Params, Precomps) = reparametrization switch
            {
                SplineReparametrizationType.Simple => (Table(sample => sample * Step), Table(sample => ChordLength(sample) / Length)),
                SplineReparametrizationType.RungeKutta => (Table(sample => Integrate(sample * Step * Length)), Table(sample => sample * Step)),
                _ => ((float[]?)null, (float[]?)null),
            };
        }

        public Vector3 StartPosition { get; }

        public Vector3 EndPosition { get; }

        public Vector3 StartControl { get; }

        public Vector3 EndControl { get; }

        public SplineSegmentType SegmentType { get; }

        /// <summary>The curve parameter of each sample; null without reparametrization.</summary>
        public float[]? Params { get; }

        /// <summary>The fraction of the length at each sample; null without reparametrization.</summary>
        public float[]? Precomps { get; }

        private bool IsLinear => SegmentType == SplineSegmentType.Linear;

        internal Vector3 PositionAt(float t)
        {
            // The weights sum to 1; at t = 0.5 they are 1/8, 3/8, 3/8 and 1/8. Only the linear
            // case clamps t.
            var a = 1 - t;
            return IsLinear
                ? Vector3.Lerp(StartPosition, EndPosition, Math.Clamp(t, 0, 1))
                : Blend(a * a * a, 3 * a * a * t, 3 * a * t * t, t * t * t);
        }

        internal Vector3 TangentAt(float t)
        {
            // Not normalised: the length is the speed per unit of t, which Integrate relies on.
            var a = 1 - t;
            return IsLinear ? EndPosition - StartPosition : Blend(-3 * a * a, (3 * a * a) - (6 * a * t), (6 * a * t) - (3 * t * t), 3 * t * t);
        }

        internal Vector3 NormalAt(float t) => IsLinear ? Vector3.Zero : 6 * Blend(1 - t, (3 * t) - 2, 1 - (3 * t), t);

        /// <summary>Converts a distance along the segment to a curve parameter.</summary>
        internal float ParameterAt(float distance)
        {
            var share = Length > 0 ? distance / Length : 0;
            if (Params == null || Precomps == null)
            {
                return share;
            }

            // Returning here for both ends keeps index + 1 inside the table.
            if (share is <= 0 or >= 1)
            {
                return Math.Clamp(share, 0, 1);
            }

            // The samples of a Runge-Kutta table are evenly spaced, so its search starts at the answer.
            var index = _reparametrization == SplineReparametrizationType.RungeKutta ? (int)(share * StepsCount) : 0;
            // The last entry is 1 and share is below it, so the search stops by index 15.
            while (share >= Precomps[index + 1])
            {
                index++;
            }

            // In a Runge-Kutta table, share 0.3 starts at index 4 (0.25) and lies 0.8 of the way
            // to index 5 (0.3125).
            var between = (share - Precomps[index]) / (Precomps[index + 1] - Precomps[index]);
            return float.Lerp(Params[index], Params[index + 1], Math.Clamp(between, 0, 1));
        }

        /// <summary>
        /// Gives 17 entries; the ends are fixed at 0 and 1, so approximation errors cannot shift
        /// them.
        /// </summary>
        private static float[] Table(Func<int, float> valueAt) => [0, .. Enumerable.Range(1, StepsCount - 1).Select(valueAt), 1];

        private Vector3 Blend(float start, float startControl, float endControl, float end) =>
            (start * StartPosition) + (startControl * StartControl) + (endControl * EndControl) + (end * EndPosition);

        private float ChordLength(int chords) =>
            Enumerable.Range(0, chords).Sum(chord => Vector3.Distance(PositionAt(chord * Step), PositionAt((chord + 1) * Step)));

        // Fourth-order Runge-Kutta over dt/ds = 1 / |B'(t)|.
        private float Integrate(float distance)
        {
            // On a straight segment of length 8, distance 4 gives h = 0.25 and 16 steps of
            // 0.03125, so t = 0.5.
            var h = distance / StepsCount;
            var t = 0f;
            // Stops where the speed is zero, as the step would divide by it.
            for (var step = 0; step < StepsCount && Speed(t) != 0; step++)
            {
                var k1 = h / Speed(t);
                var k2 = h / Speed(t + (0.5f * k1));
                var k3 = h / Speed(t + (0.5f * k2));
                var k4 = h / Speed(t + k3);
                t += (k1 + (2 * k2) + (2 * k3) + k4) / 6;
            }

            return t;

            float Speed(float at) => TangentAt(at).Length();
        }
    }
}
