using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Logic.Generator;

/// <summary>An error in a declaration. Holds only values, so results can be compared between compiler runs.</summary>
internal readonly record struct RecordFault(string Path, TextSpan Span, LinePositionSpan Lines, string Problem)
{
    private static readonly DiagnosticDescriptor Descriptor =
        new("RECORD", "Invalid record declaration", "{0}", "Records", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public static RecordFault At(ISymbol symbol, string problem)
    {
        var place = symbol.Locations[0];
        return new(place.SourceTree?.FilePath ?? "", place.SourceSpan, place.GetLineSpan().Span, problem);
    }

    public Diagnostic ToDiagnostic() => Diagnostic.Create(Descriptor, Location.Create(Path, Span, Lines), Problem);
}
