/*
 * Turns one property of a design interface into the pieces of C# text from which its record and
 * its view are assembled. The constructor classifies the property once, as a plain value, a
 * record, or an int-keyed map of either, and the other members build their strings from that
 * result. In the generated code, Read fills the record's field, Build wraps a non-null record or
 * map in a view object, and Getter returns that object or reads the record through _defaultValue.
 * An unsupported type leaves the type and read strings empty, which Fault turns into a message.
 */
using Microsoft.CodeAnalysis;

namespace Logic.Generator;

/// <summary>One field of a design record: how the record stores and reads it, and how the view exposes it.</summary>
internal sealed class DesignField
{
    private const string Records = "global::RiziVuder.Client.Internal.Static.";
    private const string Variants = "global::TurnBasedLogic.Core.StaticVariants.";
    private const string Collections = "global::TurnBasedLogic.Core.Collections.";

    /// <summary>
    /// Describes the property itself, while _isRecord, _value and _valueType describe the map's
    /// values when there is a map. Both flags are true for a map of records.
    /// </summary>
    private readonly bool _isMap;
    private readonly bool _isRecord;
    private readonly ITypeSymbol _value;
    /// <summary>
    /// Type of one value in the record, with "?" where it can be null. Empty marks an unsupported
    /// type, and Fault tests for exactly that.
    /// </summary>
    private readonly string _valueType;
    private readonly string _readValue;

    public DesignField(IPropertySymbol property)
    {
        Property = property;
        Key = property.MarkerText("SerializableIdAttribute");
        // Only int keys count as a map. A dictionary keyed by string gives null here, so the whole
        // dictionary becomes _value, matches no supported type below and ends up as a fault.
        var map = property.Type is INamedTypeSymbol { Name: "IReadOnlyDictionary" } type && type.TypeArguments[0].SpecialType == SpecialType.System_Int32 ? type : null;
        _isMap = map != null;
        _value = map?.TypeArguments[1] ?? property.Type;
        // Must be set before the switch below, whose record arm tests it.
        _isRecord = _value.HasMarker("StaticRecordAttribute");
        (_valueType, _readValue) = _value switch
        {
            { SpecialType: SpecialType.System_Int32 } => ("int", "reader.ReadInt()"),
            { SpecialType: SpecialType.System_Single } => ("float", "reader.ReadFloat()"),
            { SpecialType: SpecialType.System_Boolean } => ("bool", "reader.ReadBool()"),
            { SpecialType: SpecialType.System_String } => ("string?", "reader.ReadString()"),
            { TypeKind: TypeKind.Enum } => (_value.FullName(), $"reader.ReadEnum<{_value.FullName()}>()"),
            _ when _isRecord => ($"{Records}S_Internal_{_value.Name}?", $"reader.ReadRecord<{Records}S_Internal_{_value.Name}>()"),
            _ => ("", ""),
        };
    }

    public IPropertySymbol Property { get; }

    public string Name => Property.Name;

    public string? Key { get; }

    /// <summary>The error in the declaration, or null.</summary>
    public string? Fault => this switch
    {
        { Key: null } => $"{Name} has no key: it needs [SerializableId(\"...\")]",
        { Property.SetMethod: not null } => $"{Name} has a setter, but design data is read-only",
        { _valueType: "" } => $"{Name} cannot be a {Property.Type.ToDisplayString()}: a field holds an int, a float, a bool, a string, "
            + "an enumeration, another record, or an IReadOnlyDictionary from int to one of these",
        _ when !_isMap && Property.Type.IsReferenceType && Property.NullableAnnotation != NullableAnnotation.Annotated =>
            $"{Name} is null when the content omits it: its type must be nullable",
        _ => null,
    };

    /// <summary>True if the view stores the field; all other fields are read from the record.</summary>
    public bool IsBuilt => _isMap || _isRecord;

    /// <summary>
    /// A map is nullable because content may omit it. For example, a map to float gives
    /// StaticMap&lt;int, float&gt;?, while a plain float stays float.
    /// </summary>
    public string RecordType => _isMap ? $"{MapType}?" : _valueType;

    public string RecordField => $"public {RecordType} _{Name};";

    /// <summary>
    /// For a map, the single-value reader becomes a static lambda that StaticMap calls. Its
    /// parameter must be named reader, because _readValue refers to that name.
    /// </summary>
    public string Read => _isMap ? $"{MapType}.Read(reader, static reader => {_readValue})" : _readValue;

    /// <summary>
    /// Only meaningful when IsBuilt is true: the last arm assumes a record and names its view
    /// class. A map starts as Empty, so the getter returns a collection even when the content has
    /// none.
    /// </summary>
    public string ViewField => this switch
    {
        { _isMap: true } => $"private {ViewMapType} _{Name} = {ViewMapType}.Empty;",
        _ => $"private {Records}Internal_{_value.Name}? _{Name};",
    };

    /// <summary>
    /// Expects a record named value in the surrounding generated method. When its field is null,
    /// the view keeps its starting value: Empty for a map, null for a record.
    /// </summary>
    public string Build => $"if (value._{Name} != null) {{ (_{Name} = new()).InitSingle(value._{Name}); }}";

    public string Getter => $"public {Property.Type.FullName()} {Name} => {(IsBuilt ? "" : "_defaultValue.")}_{Name};";

    /// <summary>Code that registers the field's nested records under <c>path</c>; null if it has none.</summary>
    public string? MapVariants => !_isRecord ? null
        : _isMap ? $"{Variants}MapEntries(_{Name}, {ChildPath}, storage);"
        : $"_{Name}?.Map({ChildPath}, storage);";

    /// <summary>The field's value in the record merged with <c>variant</c>.</summary>
    public string MergeVariants => (_isRecord, _isMap) switch
    {
        (true, true) => $"{Variants}MergeEntries(_{Name}, {ChildPath}, storage)",
        (true, false) => $"(_{Name} ?? {Variants}Find<{_valueType.TrimEnd('?')}>(storage, {ChildPath} + \".{DesignRecord.Segment(_value.Name)}\"))?.Merge({ChildPath}, storage)",
        (false, true) => $"_{Name}",
        _ => $"{Variants}Pick(variant._{Name}, _{Name})",
    };

    /// <summary>
    /// An expression for the generated code, not a finished path: with the key "hp" it yields path
    /// + ".hp", so the method it is placed in needs a path variable.
    /// </summary>
    private string ChildPath => $"path + \".{Key}\"";

    private string MapType => $"{Collections}StaticMap<int, {_valueType}>";

    /// <summary>
    /// Records need both the view class, which the dictionary holds, and the interface through
    /// which callers see it. Plain values need just their own type.
    /// </summary>
    private string ViewMapType => _isRecord
        ? $"{Collections}ReferenceStaticDictionary<int, {Records}Internal_{_value.Name}, {_value.FullName()}>"
        : $"{Collections}ValueStaticDictionary<int, {_valueType}>";

    /// <summary>
    /// Compares the key and the full type but not the property name, so differently named
    /// properties can match.
    /// </summary>
    public bool IsSameAs(DesignField other) => Key == other.Key && Property.Type.FullName() == other.Property.Type.FullName();

    /// <summary>Code that fills this field and an earlier one from the key they share.</summary>
    public string? ReadWith(DesignField first) => (first._valueType, _valueType) switch
    {
        // A fractional value applies only to the float field.
        ("int", "float") => $"_{Name} = {Read}; _{first.Name} = _{Name} == (int)_{Name} ? (int)_{Name} : 0;",
        var (one, other) when one == other && _isMap == first._isMap => $"_{first.Name} = _{Name} = {Read};",
        _ => null,
    };
}
