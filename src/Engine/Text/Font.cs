using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Buffer = HarfBuzzSharp.Buffer;
using Shape = HarfBuzzSharp.Font;

namespace Engine.Text;

/// <summary>One weight of a typeface. It shapes words with kerning, once for all sizes.</summary>
public sealed class Font : IDisposable
{
    // Limits the cache: counters and clocks produce new words endlessly, while a window needs a few hundred.
    private const int MostWords = 4096;

    private static readonly Feature[] EvenDigits = [new Feature(new Tag('t', 'n', 'u', 'm'), 1), new Feature(new Tag('k', 'e', 'r', 'n'), 0)];

    private readonly Shape _shape;
    private readonly Buffer _buffer = new();
    private readonly Dictionary<string, Word> _words = [];
    private readonly Dictionary<string, Word> _evenWords = [];
    private readonly Dictionary<float, SKFont> _sizes = [];
    private readonly float _unitsPerEm;

    public Font(string name, SKTypeface typeface)
    {
        Name = name;
        Typeface = typeface;
        _unitsPerEm = typeface.UnitsPerEm;

        using var data = typeface.OpenStream(out var index).ToHarfBuzzBlob();
        using var face = new Face(data, index);
        _shape = new Shape(face);
        _shape.SetScale(typeface.UnitsPerEm, typeface.UnitsPerEm);
        _shape.SetFunctionsOpenType();

        using var measure = new SKFont(typeface, 1) { LinearMetrics = true };
        (Ascent, Descent) = (-measure.Metrics.Ascent, measure.Metrics.Descent);
        CapitalHeight = measure.Metrics.CapHeight;
    }

    public string Name { get; }

    public SKTypeface Typeface { get; }

    /// <summary>Above and below the base line, as fractions of the size.</summary>
    internal float Ascent { get; }

    internal float Descent { get; }

    internal float CapitalHeight { get; }

    internal SKFont At(float size)
    {
        if (!_sizes.TryGetValue(size, out var font))
        {
            font = new SKFont(Typeface, size) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };
            _sizes.Add(size, font);
        }

        return font;
    }

    /// <param name="text">One word.</param>
    /// <param name="hasEvenDigits">All digits are equally wide, so that a clock stands still.</param>
    internal Word Measure(ReadOnlySpan<char> text, bool hasEvenDigits)
    {
        var words = hasEvenDigits ? _evenWords : _words;
        if (words.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out var word))
        {
            return word;
        }

        if (words.Count >= MostWords)
        {
            words.Clear();
        }

        word = ShapeWord(text, hasEvenDigits ? EvenDigits : []);
        words.Add(text.ToString(), word);
        return word;
    }

    private Word ShapeWord(ReadOnlySpan<char> text, Feature[] features)
    {
        _buffer.ClearContents();
        _buffer.AddUtf16(text);
        _buffer.GuessSegmentProperties();
        _shape.Shape(_buffer, features);

        var infos = _buffer.GetGlyphInfoSpan();
        var positions = _buffer.GetGlyphPositionSpan();
        var glyphs = new Glyph[infos.Length];
        var x = 0f;
        for (var i = 0; i < glyphs.Length; i++)
        {
            glyphs[i] = new Glyph((ushort)infos[i].Codepoint, (int)infos[i].Cluster, x + (positions[i].XOffset / _unitsPerEm), -positions[i].YOffset / _unitsPerEm);
            x += positions[i].XAdvance / _unitsPerEm;
        }

        return new Word(glyphs, x);
    }

    public void Dispose()
    {
        foreach (var font in _sizes.Values)
        {
            font.Dispose();
        }

        _buffer.Dispose();
        _shape.Dispose();
        Typeface.Dispose();
    }
}

/// <summary>A shaped word. All lengths are fractions of the font's size.</summary>
internal sealed record Word(Glyph[] Glyphs, float Width)
{
    /// <summary>Returns the offset at which the character with this index starts.</summary>
    public float Start(int character)
    {
        foreach (var glyph in Glyphs)
        {
            if (glyph.Character >= character)
            {
                return glyph.X;
            }
        }

        return Width;
    }
}

internal readonly record struct Glyph(ushort Id, int Character, float X, float Y);
