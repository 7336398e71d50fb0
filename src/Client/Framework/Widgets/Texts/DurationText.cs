using Client.Framework.App;

namespace Client.Framework.Widgets;

/// <summary>Formats a duration in its two or three largest units, as <c>3 h 20 min</c>.</summary>
public static class DurationText
{
    /// <summary>Returns null and reports it if the text of the format is missing.</summary>
    /// <param name="findText">Returns the text of a label.</param>
    public static string? Format(double seconds, Func<string, string?> findText)
    {
        var span = TimeSpan.FromSeconds(Math.Max(0, seconds));
        (string Label, object[] Parts) time = span switch
        {
            { TotalDays: >= 1 } => ("timeout_d_h_m", [span.Days, span.Hours, span.Minutes]),
            { TotalHours: >= 1 } => ("timeout_h_m", [span.Hours, span.Minutes]),
            { TotalMinutes: >= 1 } => ("timeout_m_s", [span.Minutes, span.Seconds]),
            _ => ("timeout_s", [span.Seconds]),
        };
        if (findText(time.Label) is { } format)
        {
            return string.Format(format, time.Parts);
        }

        ErrorUtility.Error("No format time = " + time.Label, LogSystemType.Default);
        return null;
    }
}
