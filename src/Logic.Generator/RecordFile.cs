using Microsoft.CodeAnalysis;

namespace Logic.Generator;

/// <summary>The output for one declaration: a file or its errors. Compared by value, so unrelated edits don't regenerate it.</summary>
internal sealed class RecordFile(string name, string text, IReadOnlyList<RecordFault> faults, bool compilesWithFaults = false) : IEquatable<RecordFile>
{
    private readonly string _name = name;
    private readonly string _text = text;
    private readonly IReadOnlyList<RecordFault> _faults = faults;

    public void AddTo(SourceProductionContext output)
    {
        foreach (var fault in _faults)
        {
            output.ReportDiagnostic(fault.ToDiagnostic());
        }

        // Omitting the file causes an error at every use of its classes, which hides the real error.
        if (_faults.Count == 0 || compilesWithFaults)
        {
            output.AddSource(_name + ".g.cs", _text);
        }
    }

    public bool Equals(RecordFile? other) =>
        other != null && _name == other._name && _text == other._text && _faults.SequenceEqual(other._faults);

    public override bool Equals(object? other) => Equals(other as RecordFile);

    public override int GetHashCode() => _text.GetHashCode();
}
