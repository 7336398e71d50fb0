using System.Globalization;

namespace Bench;

/// <summary>Prints each figure with its goal. A missed goal is only reported; it fails nothing.</summary>
internal sealed class Figures(TextWriter output)
{
    public void AtMost(string name, double value, string unit, double goal) => Write(name, value, unit, "<=", goal);

    public void AtLeast(string name, double value, string unit, double goal) => Write(name, value, unit, ">=", goal);

    /// <summary>Prints a figure that has no goal.</summary>
    public void Note(string name, string value) => output.WriteLine($"{name}: {value}");

    private void Write(string name, double value, string unit, string relation, double goal) =>
        output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {value:0.###} {unit} (goal {relation} {goal:0.###})"));
}
