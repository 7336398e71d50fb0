using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Logic.Generator;

/// <summary>
/// Generates the classes of the design data: for an interface <c>IUnit</c> the record <c>S_Internal_IUnit</c>, which fills itself from
/// JSON, and the read-only view <c>Internal_IUnit</c> over it.
/// </summary>
[Generator]
public sealed class DesignRecordGenerator : IIncrementalGenerator
{
    private const string Markers = "TurnBasedLogic.Core.";

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        Write(context, "StaticRecordAttribute", DesignRecord.Write);
        Write(context, "StaticDataAttribute", DesignRecord.Write);
        Write(context, "StaticRootAttribute", DesignRoot.Write);

        var strayKinds = context.SyntaxProvider
            .CreateSyntaxProvider((node, _) => node is InterfaceDeclarationSyntax { BaseList: not null }, (node, _) => FindStrayKind(node))
            .Where(fault => fault != null);
        context.RegisterSourceOutput(strayKinds, (output, fault) => output.ReportDiagnostic(fault!.Value.ToDiagnostic()));
    }

    private static void Write(IncrementalGeneratorInitializationContext context, string marker, Func<INamedTypeSymbol, SemanticModel, RecordFile> write)
    {
        var files = context.SyntaxProvider.ForAttributeWithMetadataName(
            Markers + marker, (_, _) => true, (marked, _) => write((INamedTypeSymbol)marked.TargetSymbol, marked.SemanticModel));
        context.RegisterSourceOutput(files, (output, file) => file.AddTo(output));
    }

    /// <summary>A kind declared in another file would be missing from its record, and reading it would fail at run time.</summary>
    private static RecordFault? FindStrayKind(GeneratorSyntaxContext node)
    {
        var kind = (INamedTypeSymbol)node.SemanticModel.GetDeclaredSymbol(node.Node)!;
        var family = kind.Interfaces.FirstOrDefault(type => type.HasMarker("BaseContainerAttribute"));
        return family == null || family.DeclaringSyntaxReferences.Any(place => place.SyntaxTree == node.Node.SyntaxTree)
            ? null
            : RecordFault.At(kind, $"{kind.Name} is a kind of {family.Name} and must be declared in the same file");
    }
}
