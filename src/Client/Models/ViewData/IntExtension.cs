using System.Globalization;

namespace Client.Models;

/// <summary>Numbers as the interface shows them.</summary>
public static class IntExtension
{
    private static readonly NumberFormatInfo Grouped = new() { NumberGroupSeparator = " ", NumberDecimalDigits = 0 };

    /// <summary>Groups the digits by three; from six digits on shows thousands, from nine on millions.</summary>
    /// <param name="postfix">Appends "K" or "M" to a shortened number.</param>
    public static string ToUIString(this int value, bool postfix)
    {
        var (divisor, suffix) = value.GetNumberDigit() switch
        {
            <= 5 => (1, ""),
            <= 8 => (1000, "K"),
            _ => (1_000_000, "M"),
        };
        return (value / divisor).ToString(value < 0 ? "D" : "N", Grouped) + (postfix ? suffix : "");
    }

    /// <summary>The number of decimal digits; 1 for every negative value.</summary>
    public static int GetNumberDigit(this int value) => value < 10 ? 1 : 1 + GetNumberDigit(value / 10);
}
