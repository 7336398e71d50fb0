using System.Buffers;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Turns a picture into its blurred silhouette. It blurs the opacity alone, which is many times faster than an image filter.</summary>
/// <remarks>Optimised at once: its loops would take a whole frame while the runtime still counts what they do.</remarks>
internal static class AlphaBlur
{
    /// <param name="bitmap">Four bytes per pixel, with a transparent margin at least <paramref name="passes"/> pixels wide.</param>
    /// <param name="passes">Each pass averages three pixels across and three down.</param>
    /// <param name="strength">Multiplies the blurred opacity.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Apply(SKBitmap bitmap, int passes, int strength, SKColor color)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var buffer = ArrayPool<ushort>.Shared.Rent(pixels.Length * 2);
        var alpha = buffer.AsSpan(0, pixels.Length);
        var across = buffer.AsSpan(pixels.Length, pixels.Length);
        for (var index = 0; index < pixels.Length; index++)
        {
            alpha[index] = (ushort)(pixels[index] >> 24);
        }

        for (var pass = 0; pass < passes; pass++)
        {
            Average(alpha, across, 1);
            Average(across, alpha, bitmap.Width);
        }

        Span<uint> shades = stackalloc uint[256];
        FillShades(shades, strength, color, bitmap.ColorType);
        for (var index = 0; index < pixels.Length; index++)
        {
            pixels[index] = shades[alpha[index]];
        }

        ArrayPool<ushort>.Shared.Return(buffer);
    }

    // The rows are treated as one long row; the transparent margin keeps them from bleeding into each other.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Average(ReadOnlySpan<ushort> from, Span<ushort> to, int step)
    {
        const ushort Third = 85;
        to.Clear();
        var index = step;
        for (; index + step + Vector<ushort>.Count <= from.Length; index += Vector<ushort>.Count)
        {
            var sum = new Vector<ushort>(from[(index - step)..]) + new Vector<ushort>(from[index..]) + new Vector<ushort>(from[(index + step)..]);
            ((sum * Third) >> 8).CopyTo(to[index..]);
        }

        for (; index + step < from.Length; index++)
        {
            to[index] = (ushort)((from[index - step] + from[index] + from[index + step]) * Third >> 8);
        }
    }

    private static void FillShades(Span<uint> shades, int strength, SKColor color, SKColorType format)
    {
        var (high, low) = format == SKColorType.Bgra8888 ? (color.Red, color.Blue) : (color.Blue, color.Red);
        for (var opacity = 0; opacity < shades.Length; opacity++)
        {
            var alpha = (uint)Math.Min(255, opacity * strength * color.Alpha / 255);
            shades[opacity] = (alpha << 24) | (high * alpha / 255 << 16) | (color.Green * alpha / 255 << 8) | (low * alpha / 255);
        }
    }
}
