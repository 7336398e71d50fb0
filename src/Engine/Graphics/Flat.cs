using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Reduces world transforms to the 2D part that is drawn.</summary>
internal static class Flat
{
    /// <summary>Pictures and texts count y downwards, the world upwards.</summary>
    public static readonly Matrix3x2 Upright = Matrix3x2.CreateScale(1, -1);

    public static Matrix3x2 Of(in Matrix4x4 world) => new(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42);

    public static SKMatrix ToSkia(in Matrix3x2 matrix) => new(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0, 0, 1);

    public static Matrix3x2 FromSkia(in SKMatrix matrix) => new(matrix.ScaleX, matrix.SkewY, matrix.SkewX, matrix.ScaleY, matrix.TransX, matrix.TransY);
}
