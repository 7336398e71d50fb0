using System.Globalization;

namespace TurnBasedLogic.Core;

/// <summary>Formats keys and values for change strings. The state's hash requires the same text on every machine.</summary>
public static class ChangeText
{
    public static string Of<T>(T value) => value switch
    {
        null => "",
        float number when IsCount(number) => Of((int)number),
        float number => number.ToString("G7", CultureInfo.InvariantCulture),
        double number when IsCount(number) => Of((int)number),
        double number => number.ToString("G15", CultureInfo.InvariantCulture),
        int number => number.ToString(CultureInfo.InvariantCulture),
        long number => number.ToString(CultureInfo.InvariantCulture),
        _ => value.ToString() ?? "",
    };

    // Values such as health are usually integers, which format much faster.
    private static bool IsCount(double number) => !double.IsNegative(number) && number < 10_000_000 && number == (int)number;
}
