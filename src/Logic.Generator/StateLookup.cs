using Microsoft.CodeAnalysis;

namespace Logic.Generator;

/// <summary>A query of an accessor as the views of its area offer it.</summary>
internal sealed class StateLookup(ISymbol member)
{
    private readonly IMethodSymbol? _method = member as IMethodSymbol;

    private ITypeSymbol Result => _method?.ReturnType ?? ((IPropertySymbol)member).Type;

    /// <summary>A record of the state leaves as the client's view of it.</summary>
    private bool IsRecord => Result.HasMarker("StateRecordAttribute");

    private string Type => Result.FullName() + (IsRecord ? "Client?" : "");

    private string Head => _method == null ? member.Name + "Static" : $"{member.Name}({Parameters(parameter => $"{parameter.Type.FullName()} {parameter.Name}")})";

    public string Member => $"{Type} {Head}{(_method == null ? " { get; }" : ";")}";

    /// <summary>A record of the sandbox is no view of the client: there the answer is null.</summary>
    public string Forward(string view) =>
        $"{Type} {view}.{Head} => _accessor.{member.Name}{(_method == null ? "" : $"({Parameters(parameter => parameter.Name)})")}{(IsRecord ? $" as {Result.FullName()}Client" : "")};";

    private string Parameters(Func<IParameterSymbol, string> describe) => string.Join(", ", _method!.Parameters.Select(describe));
}
