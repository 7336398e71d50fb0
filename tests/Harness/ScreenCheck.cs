using System.Text.RegularExpressions;
using Engine.Canvas;

namespace Harness;

/// <summary>Finds layout faults in the current frame: unformatted or overflowing texts, and buttons off the screen.</summary>
public static partial class ScreenCheck
{
    public static IEnumerable<string> FindFaults(TestPlayer player)
    {
        var sight = player.Sight;
        foreach (var label in sight.Labels)
        {
            if (FaultOf(label) is { } fault)
            {
                yield return $"'{Sight.PlainText(label)}' {fault} ({Sight.PathOf(label.Object)})";
            }
        }

        // Masked controls belong to scroll views, which may hold them outside the screen.
        var screen = new Box(default, player.ScreenSize);
        foreach (var one in sight.Objects.Where(one => one.Get<Selectable>() != null && one.GetInParents<Mask>() == null))
        {
            if (sight.IsVisible(one) && !screen.Contains(sight.CenterOf(one)))
            {
                yield return $"{Sight.PathOf(one)} is off screen";
            }
        }
    }

    private static string? FaultOf(TextLabel label)
    {
        if (Placeholder().IsMatch(label.Text))
        {
            return "has a raw placeholder";
        }

        if (!label.Wraps)
        {
            return label.Measure(0).Min > label.Rect.Width + 1 ? "is too wide even at its smallest size" : null;
        }

        // A single line may be taller than its rectangle; most of a further line may not.
        var line = label.FontSize * label.LineHeight;
        return label.PreferredHeight > Math.Max(label.Rect.Height, line) + (line * 0.75f) ? "has more lines than fit" : null;
    }

    [GeneratedRegex(@"\{\d+[:}]")]
    private static partial Regex Placeholder();
}
