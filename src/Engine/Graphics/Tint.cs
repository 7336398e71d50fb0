using SkiaSharp;

namespace Engine.Graphics;

/// <summary>How a picture's own colours are changed before its tint.</summary>
public enum Shade
{
    None,

    /// <summary>Without colour: locked and dead things.</summary>
    Grey,

    /// <summary>Filled with the tint: flashes and silhouettes.</summary>
    Flat,

    /// <summary>A little lighter: what the pointer is on.</summary>
    Light,

    /// <summary>Washed out towards cream: a figure at the moment it is hit.</summary>
    Bright,
}

/// <summary>Provides the paint for a tinted picture. The paint is shared and valid until the next call.</summary>
public static class Tint
{
    private const float Red = 0.2126f, Green = 0.7152f, Blue = 0.0722f;

    private static readonly SKColorFilter Grey = SKColorFilter.CreateColorMatrix(
        [Red, Green, Blue, 0, 0, Red, Green, Blue, 0, 0, Red, Green, Blue, 0, 0, 0, 0, 0, 1, 0]);

    private static readonly SKColorFilter Light = SKColorFilter.CreateLighting(SKColors.White, new SKColor(20, 20, 20));

    private static readonly SKColorFilter Bright = SKColorFilter.CreateLighting(new SKColor(110, 110, 110), new SKColor(185, 170, 140));

    [ThreadStatic]
    private static Tints? _tints;

    /// <summary>White leaves the colours as they are; a weaker alpha makes the picture translucent.</summary>
    public static SKPaint For(SKColor color, Shade shade = Shade.None) => (_tints ??= new Tints()).For(color, shade);

    private static SKColorFilter? Make(SKColor color, Shade shade)
    {
        if (shade == Shade.Flat)
        {
            return SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn);
        }

        var tint = color == SKColors.White ? null : SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
        var change = shade switch { Shade.Grey => Grey, Shade.Light => Light, Shade.Bright => Bright, _ => null };
        return tint == null || change == null ? tint ?? change : SKColorFilter.CreateCompose(tint, change);
    }

    private sealed class Tints
    {
        // Animated colours would grow the cache without limit.
        private const int Most = 1000;

        private readonly SKPaint _paint = new();
        private readonly Dictionary<(SKColor Color, Shade Shade), SKColorFilter?> _filters = [];
        private (SKColor Color, Shade Shade) _filter = (SKColors.White, Shade.None);
        private byte _alpha = 255;

        public SKPaint For(SKColor color, Shade shade)
        {
            if (color.Alpha != _alpha)
            {
                _alpha = color.Alpha;
                _paint.Color = SKColors.White.WithAlpha(_alpha);
            }

            var filter = (color.WithAlpha(255), shade);
            if (filter != _filter)
            {
                _filter = filter;
                _paint.ColorFilter = Find(filter);
            }

            return _paint;
        }

        private SKColorFilter? Find((SKColor Color, Shade Shade) key)
        {
            if (_filters.TryGetValue(key, out var filter))
            {
                return filter;
            }

            if (_filters.Count >= Most)
            {
                _filters.Clear();
            }

            return _filters[key] = Make(key.Color, key.Shade);
        }
    }
}
