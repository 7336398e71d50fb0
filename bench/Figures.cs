using System.Globalization;

namespace Bench;

/// <summary>Prints each figure with its goal. A missed goal is only reported; it fails nothing.</summary>
internal sealed class Figures(TextWriter output)
{
    public void AtMost(string name, double value, string unit, double goal) => Write(name, value, unit, "<=", goal);

    public void AtLeast(string name, double value, string unit, double goal) => Write(name, value, unit, ">=", goal);

    /// <summary>Prints a figure that has no goal.</summary>
    public void Note(string name, string value) => output.WriteLine($"{name}: {value}");

    /// <summary>Prints rows in aligned columns; the first column holds names.</summary>
    public void Table(IReadOnlyList<string[]> rows)
    {
        var widths = Enumerable.Range(0, rows[0].Length).Select(column => rows.Max(row => row[column].Length)).ToList();
        foreach (var row in rows)
        {
            output.WriteLine($"  {row[0].PadRight(widths[0])}{string.Concat(row.Skip(1).Select((cell, column) => $"  {cell.PadLeft(widths[column + 1])}"))}");
        }
    }

    private void Write(string name, double value, string unit, string relation, double goal) =>
        output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {value:0.###} {unit} (goal {relation} {goal:0.###})"));
}
