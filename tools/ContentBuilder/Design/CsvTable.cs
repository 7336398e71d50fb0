namespace ContentBuilder.Design;

/// <summary>Reads the small tables in <c>content/art/</c>: a header line, then rows without quoted cells.</summary>
internal static class CsvTable
{
    /// <summary>Returns the rows by their first cell. Cells that a row leaves out at its end are empty.</summary>
    public static Dictionary<string, string[]> Read(string text)
    {
        var lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.TrimEnd('\r').Split(',')).ToList();
        return lines.Skip(1).ToDictionary(cells => cells[0], cells => lines[0].Select((_, column) => cells.ElementAtOrDefault(column) ?? "").ToArray());
    }
}
