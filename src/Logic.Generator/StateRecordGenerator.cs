using Microsoft.CodeAnalysis;

namespace Logic.Generator;

/// <summary>
/// Generates the classes of the player's state: for an interface <c>IUnitData</c> the journaled record <c>Internal_IUnitData</c>, its
/// copy in the sandbox <c>Emulate_IUnitData</c>, and the client's views of both, <c>IUnitDataClient</c> and <c>IUnitDataEmulate</c>.
/// </summary>
[Generator]
public sealed class StateRecordGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        Write(context, "StateDataAttribute", StateRecord.Write);
        Write(context, "StateRecordAttribute", StateRecord.Write);
        Write(context, "StateRootAttribute", StateRoot.Write);
    }

    private static void Write(IncrementalGeneratorInitializationContext context, string marker, Func<INamedTypeSymbol, RecordFile> write)
    {
        var files = context.SyntaxProvider.ForAttributeWithMetadataName(
            "TurnBasedLogic.Core." + marker, (_, _) => true, (marked, _) => write((INamedTypeSymbol)marked.TargetSymbol));
        context.RegisterSourceOutput(files, (output, file) => file.AddTo(output));
    }
}
