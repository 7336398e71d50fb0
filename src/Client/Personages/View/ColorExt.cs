using SkiaSharp;

namespace Client.Personages;

internal static class ColorExt
{
    /// <summary>Returns the same colour with an alpha from 0 to 1.</summary>
    public static SKColor WithOpacity(this SKColor color, float alpha) => color.WithAlpha((byte)MathF.Round(Math.Clamp(alpha, 0, 1) * byte.MaxValue));
}
