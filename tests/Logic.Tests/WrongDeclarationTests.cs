/*
 * Feeds small wrong declarations to the three source generators and checks the errors they report.
 * Generate and Run compile the given texts in memory, name them 0.cs, 1.cs and so on by position,
 * and hand back the generators' diagnostics; Run also returns the resulting compilation. The tests
 * then compare the message and the place of the fault. Each run builds its own compilation, so the
 * tests share no state.
 */
using Logic.Generator;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using TurnBasedLogic.Core;

namespace Logic.Tests;

public class WrongDeclarationTests
{
    [Theory]
    [InlineData("int Size { get; }", "Size has no key")]
    [InlineData("""[SerializableId("size")] int Size { get; set; }""", "Size has a setter")]
    [InlineData("""[SerializableId("size")] double Size { get; }""", "Size cannot be a double")]
    [InlineData("""[SerializableId("size")] IReadOnlyDictionary<string, int> Size { get; }""", "Size cannot be a System.Collections.Generic.IReadOnlyDictionary<string, int>")]
    [InlineData("""[SerializableId("size")] string Size { get; }""", "Size is null when the content omits it")]
    [InlineData("""[SerializableId("title")] int Size { get; }""", "Size and Title share the key \"title\"")]
    [InlineData("void Grow();", "Grow is not a property")]
    public void InvalidDesignDeclarationIsAnErrorAtItsLine(string declaration, string problem)
    {
        // With two dollar signs only double braces interpolate, so the interface's own braces stay
        // literal. Single also fails when one bad declaration is reported twice.
        var fault = Assert.Single(Generate($$"""
            [StaticRecord]
            public interface IRoom
            {
                [SerializableId("title")] string? Title { get; }
                {{declaration}}
            }
            """));

        Assert.StartsWith(problem, fault.GetMessage());
        Assert.Equal(DiagnosticSeverity.Error, fault.Severity);
        // Line spans print zero-based numbers, so the declaration on the fifth line of the text
        // gives 4. The first nine characters end at the comma and leave out the column.
        Assert.Equal("0.cs: (4,", fault.Location.GetLineSpan().ToString()[..9]);
    }

    [Theory]
    [InlineData("string Title { get; set; }", "Title is null in a new state")]
    [InlineData("double Size { get; set; }", "Size cannot be a double")]
    [InlineData("IChest? Chest { get; }", "Chest holds a record and needs a setter")]
    [InlineData("ILogicDictionary<int, IChest> Chests { get; set; }", "Chests is a collection and must not have a setter")]
    [InlineData("ILogicList<System.DateTime> Times { get; }", "Times cannot be a")]
    [InlineData("int[] Sizes { get; }", "Sizes is an array, but arrays can only hold records")]
    [InlineData("void Grow();", "Grow is not a property")]
    public void InvalidStateDeclarationIsAnError(string declaration, string problem)
    {
        var fault = Assert.Single(Generate($$"""
            [StateRecord]
            public interface IChest
            {
                {{declaration}}
            }
            """));

        // Comparing only the start lets a row omit the tail of a message, as the one for
        // System.DateTime does.
        Assert.StartsWith(problem, fault.GetMessage());
        Assert.Equal("0.cs: (3,", fault.Location.GetLineSpan().ToString()[..9]);
    }

    [Fact]
    public void KindMustBeDeclaredInItsFamilysFile()
    {
        const string family = """[StaticRecord, BaseContainer("template_id")] public interface IEffect;""";

        // The same two declarations pass in one text and fail when split, so only the file makes
        // the difference.
        Assert.Empty(Generate(family + " public interface IHeal : IEffect;"));
        var fault = Assert.Single(Generate(family, "public interface IHeal : IEffect;"));
        // The second text has index 1, so the path 1.cs shows that the error points at the kind
        // and not at its family.
        Assert.Equal(("IHeal is a kind of IEffect and must be declared in the same file", "1.cs"), (fault.GetMessage(), fault.Location.GetLineSpan().Path));
    }

    [Theory]
    [InlineData("", "Exactly one module must implement Buy", 1)]
    [InlineData("[Command] public void Buy(int id) { } [Command] public void Buy(string id) { }", "ICommands has no command Buy with these arguments", 2)]
    [InlineData("[Command] public void Buy(int id) { } [Command] public void Sell() { }", "ICommands has no command Sell with these arguments", 2)]
    public void CommandsMustMatchTheirModuleMethods(string rules, string problem, int line)
    {
        var fault = Assert.Single(Generate($$"""
            public class Modules { public Shop Shop = new(); }
            [CommandSurface(typeof(Modules))] public interface ICommands { void Buy(int id); }
            public class Shop { {{rules}} }
            """));

        Assert.Equal((problem, $"0.cs: ({line},"), (fault.GetMessage(), fault.Location.GetLineSpan().ToString()[..9]));
    }

    [Fact]
    public void AClashingPropertyCausesNoFurtherErrors()
    {
        // User names the generated Internal_IRoom, so the compilation is free of errors only if
        // the generator still emits that type after reporting the clash.
        var (faults, compilation) = Run("""
            [StaticRecord]
            public interface IRoom
            {
                [SerializableId("title")] string? Title { get; }
                [SerializableId("title")] int Size { get; }
            }

            public class User { public RiziVuder.Client.Internal.Static.Internal_IRoom? Room; }
            """);

        Assert.Single(faults);
        Assert.DoesNotContain(compilation.GetDiagnostics(TestContext.Current.CancellationToken), fault => fault.Severity == DiagnosticSeverity.Error);
    }

    private static IEnumerable<Diagnostic> Generate(params string[] files) => Run(files).Faults;

    private static (IEnumerable<Diagnostic> Faults, Compilation Result) Run(params string[] files)
    {
        // Appended as the last text, so that the tested ones keep their indexes from 0 and their
        // line numbers.
        const string usings = "global using System.Collections.Generic; global using TurnBasedLogic.Core; global using TurnBasedLogic.Core.Collections;";
        // The runtime lists the paths of its assemblies in this one string. The library with the
        // attributes is added in case it is not among them, and Distinct drops it if it is.
        var libraries = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Append(typeof(StaticRecordAttribute).Assembly.Location)
            .Distinct()
            .Select(path => MetadataReference.CreateFromFile(path));
        // Nullable analysis must be on, since the generators treat string and string? differently.
        // A library needs no entry point.
        var compilation = CSharpCompilation.Create(
            "Wrong",
            files.Append(usings).Select((text, index) => CSharpSyntaxTree.ParseText(text, path: $"{index}.cs")),
            libraries,
            new(OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable));

        // The faults hold only what the generators report; the compiler's own errors have to be
        // asked from the result, which includes the generated sources.
        CSharpGeneratorDriver.Create(new DesignRecordGenerator(), new StateRecordGenerator(), new CommandGenerator()).RunGeneratorsAndUpdateCompilation(compilation, out var result, out var faults);
        return (faults, result);
    }
}
