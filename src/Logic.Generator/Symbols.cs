using Microsoft.CodeAnalysis;

namespace Logic.Generator;

/// <summary>What the generators ask of a declaration.</summary>
internal static class Symbols
{
    public static string FullName(this ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat
        .AddMiscellaneousOptions(SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier));

    public static bool HasMarker(this ISymbol symbol, string attribute) =>
        symbol.GetAttributes().Any(marker => marker.AttributeClass?.Name == attribute);

    /// <summary>The first argument of an attribute, if that is a text.</summary>
    public static string? MarkerText(this ISymbol symbol, string attribute) =>
        symbol.GetAttributes().FirstOrDefault(marker => marker.AttributeClass?.Name == attribute)?.ConstructorArguments.FirstOrDefault().Value as string;

    /// <summary>Lines of generated code, all but the first set in by that many steps.</summary>
    public static string Lines(this IEnumerable<string> lines, int steps) => string.Join("\n" + new string(' ', steps * 4), lines);
}
