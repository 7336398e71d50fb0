using System.Collections.Concurrent;
using SkiaSharp;

namespace Engine.Text;

/// <summary>Colours as authors write them: <c>#FFD98A</c>, with <c>#AARRGGBB</c> for translucent ones, or by name.</summary>
public static class ColorNames
{
    private static readonly ConcurrentDictionary<string, SKColor> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = SKColors.White,
        ["black"] = SKColors.Black,
        ["red"] = SKColors.Red,
        ["green"] = SKColors.Lime,
        ["blue"] = SKColors.Blue,
        ["yellow"] = SKColors.Yellow,
        ["clear"] = SKColors.Transparent,
    };

    /// <summary>Registers a colour name for use in texts and templates.</summary>
    public static void Add(string name, SKColor color) => Names[name] = color;

    public static bool TryRead(string text, out SKColor color) =>
        Names.TryGetValue(text, out color) || (text.StartsWith('#') && SKColor.TryParse(text, out color));
}
