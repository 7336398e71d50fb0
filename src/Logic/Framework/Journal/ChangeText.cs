using System.Globalization;

namespace TurnBasedLogic.Core;

/// <summary>Keys and values as change strings write them: the hash of the state needs the same text on every machine.</summary>
public static class ChangeText
{
    public static string Of<T>(T value) => value switch
    {
        null => "",
        float number => number.ToString("G7", CultureInfo.InvariantCulture),
        double number => number.ToString("G15", CultureInfo.InvariantCulture),
        int number => number.ToString(CultureInfo.InvariantCulture),
        long number => number.ToString(CultureInfo.InvariantCulture),
        _ => value.ToString() ?? "",
    };
}
