using Microsoft.CodeAnalysis;

namespace Logic.Generator;

/// <summary>An accessor query as exposed by the views of its state area.</summary>
internal sealed class StateLookup(ISymbol member)
{
    private readonly IMethodSymbol? _method = member as IMethodSymbol;

    private ITypeSymbol Result => _method?.ReturnType ?? ((IPropertySymbol)member).Type;

    /// <summary>A state record is returned as its client view.</summary>
    private bool IsRecord => Result.HasMarker("StateRecordAttribute");

    private string Type => Result.FullName() + (IsRecord ? "Client?" : "");

    private string Head => _method == null ? member.Name + "Static" : $"{member.Name}({Parameters(parameter => $"{parameter.Type.FullName()} {parameter.Name}")})";

    public string Member => $"{Type} {Head}{(_method == null ? " { get; }" : ";")}";

    /// <summary>A sandbox record is not a client view, so the query returns null there.</summary>
    public string Forward(string view) =>
        $"{Type} {view}.{Head} => _accessor.{member.Name}{(_method == null ? "" : $"({Parameters(parameter => parameter.Name)})")}{(IsRecord ? $" as {Result.FullName()}Client" : "")};";

    private string Parameters(Func<IParameterSymbol, string> describe) => string.Join(", ", _method!.Parameters.Select(describe));
}
