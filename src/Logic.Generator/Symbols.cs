using Microsoft.CodeAnalysis;

namespace Logic.Generator;

/// <summary>Symbol helpers shared by the generators.</summary>
internal static class Symbols
{
    public static string FullName(this ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat
        .AddMiscellaneousOptions(SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier));

    public static bool HasMarker(this ISymbol symbol, string attribute) =>
        symbol.GetAttributes().Any(marker => marker.AttributeClass?.Name == attribute);

    /// <summary>Returns an attribute's first argument if it is a string.</summary>
    public static string? MarkerText(this ISymbol symbol, string attribute) =>
        symbol.GetAttributes().FirstOrDefault(marker => marker.AttributeClass?.Name == attribute)?.ConstructorArguments.FirstOrDefault().Value as string;

    /// <summary>Joins lines of generated code, indenting all but the first by <paramref name="steps"/> levels.</summary>
    public static string Lines(this IEnumerable<string> lines, int steps) => string.Join("\n" + new string(' ', steps * 4), lines);
}
