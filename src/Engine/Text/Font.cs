using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Engine.Text;

/// <summary>One weight of a typeface, shaped with kerning.</summary>
public sealed class Font(string name, SKTypeface typeface) : IDisposable
{
    public string Name { get; } = name;

    public SKTypeface Typeface { get; } = typeface;

    internal SKShaper Shaper { get; } = new(typeface);

    public void Dispose()
    {
        Shaper.Dispose();
        Typeface.Dispose();
    }
}
