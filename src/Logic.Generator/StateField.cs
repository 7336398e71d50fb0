/*
 * Produces the C# text for one property of a state interface, in the journaled record, the sandbox
 * record and the client interfaces. The constructor reduces the property to a Kind, an item type
 * and a key prefix, and nearly all other members switch on these. In the journaled record, Read
 * fills the saved field, Bind connects it to its observable or live collection, the property
 * setter passes changes to a Set method, and PreSave brings maps back into the saved field before
 * Write. The sandbox record gets its values through Follow or Copy and releases them through
 * Dispose. The pieces refer to each other by the prefixes _, Interface_, LD_ and LL_, so a prefix
 * must change everywhere at once.
 */
using Microsoft.CodeAnalysis;

namespace Logic.Generator;

/// <summary>
/// Selects the generated shape of a field. Many switches name some kinds and leave the rest to a
/// default arm, so a new kind would silently take that arm: check each switch when adding one.
/// </summary>
internal enum StateFieldKind
{
    /// <summary>A number, bool, string, enum member or data object that is stored whole.</summary>
    Value,
    /// <summary>
    /// A single nested record, which can be replaced through its setter and may be null.
    /// </summary>
    Record,

    /// <summary>An array of records that never changes.</summary>
    Records,
    /// <summary>
    /// The Value and Record variants of a collection differ in whether the item type carries
    /// StateRecordAttribute. Record items need their own client and sandbox types, while value
    /// items are exposed as they are.
    /// </summary>
    ValueMap,
    RecordMap,
    ValueList,
    RecordList,
}

/// <summary>Generates every form of one state field: saved, journaled, client view and sandbox copy.</summary>
internal sealed class StateField
{
    private const string Classes = "global::RiziVuder.Client.Internal.State.";
    private const string Collections = "global::TurnBasedLogic.Core.Collections.";
    private const string ClientCollections = "global::TurnBasedLogic.Contracts.Collections.";

    /// <summary>The key type followed by a comma; empty if the field is not a map.</summary>
    private readonly string _key = "";

    /// <summary>The type of the value, or of a collection's values, as the rules see it.</summary>
    private readonly ITypeSymbol _item;

    public StateField(IPropertySymbol property)
    {
        Property = property;
        // Without an explicit id, the key is the property name with its first letter in lower
        // case: UnitCount is saved as unitCount. Renaming such a property therefore changes the
        // saved format.
        Key = property.MarkerText("SerializableIdAttribute") ?? char.ToLowerInvariant(property.Name[0]) + property.Name.Substring(1);
        // Null for an array, whose arms don't use it.
        var collection = property.Type as INamedTypeSymbol;
        _item = property.Type switch
        {
            IArrayTypeSymbol array => array.ElementType,
            { Name: "ILogicDictionary" } => collection!.TypeArguments[1],
            { Name: "ILogicList" } => collection!.TypeArguments[0],
            _ => property.Type,
        };
        // Tests the item, not the property type, so a list of records counts as holding records.
        var isRecord = _item.HasMarker("StateRecordAttribute");
        // An array becomes Records whatever it holds; Fault then rejects one whose items are not
        // records.
        Kind = property.Type switch
        {
            IArrayTypeSymbol => StateFieldKind.Records,
            { Name: "ILogicDictionary" } => isRecord ? StateFieldKind.RecordMap : StateFieldKind.ValueMap,
            { Name: "ILogicList" } => isRecord ? StateFieldKind.RecordList : StateFieldKind.ValueList,
            _ => isRecord ? StateFieldKind.Record : StateFieldKind.Value,
        };
        if (Kind is StateFieldKind.ValueMap or StateFieldKind.RecordMap)
        {
            // The trailing comma lets the key be placed directly before a value type: "int, " and
            // "long" make <int, long>. Fields that are not maps add nothing, so both cases share
            // one template.
            _key = collection!.TypeArguments[0].FullName() + ", ";
        }
    }

    public IPropertySymbol Property { get; }

    public StateFieldKind Kind { get; }

    public string Key { get; }

    public string Name => Property.Name;

    /// <summary>The error in the declaration, or null.</summary>
    public string? Fault => this switch
    {
        { Kind: StateFieldKind.Records } when !_item.HasMarker("StateRecordAttribute") => $"{Name} is an array, but arrays can only hold records",
        { Kind: StateFieldKind.Record, IsWritable: false } => $"{Name} holds a record and needs a setter",
        { Kind: not (StateFieldKind.Record or StateFieldKind.Value), IsWritable: true } => $"{Name} is a collection and must not have a setter",
        { Kind: StateFieldKind.Record or StateFieldKind.Value } when _item.IsReferenceType && _item.NullableAnnotation != NullableAnnotation.Annotated =>
            $"{Name} is null in a new state: its type must be nullable",
        _ when Read == "" => $"{Name} cannot be a {Property.Type.ToDisplayString()}: this type cannot be saved",
        _ => null,
    };

    private bool IsWritable => Property.SetMethod != null;

    /// <summary>
    /// True for the kinds that have a separate live object beside the saved field. An array of
    /// records has none: its property returns the saved field itself.
    /// </summary>
    private bool IsCollection => Kind is not (StateFieldKind.Value or StateFieldKind.Record or StateFieldKind.Records);

    /// <summary>
    /// Relies on the constructor setting _key for both map kinds and for no other.
    /// </summary>
    private bool IsMap => _key != "";

    private string Type => Property.Type.FullName();

    private string Item => _item.FullName();

    /// <summary>
    /// Removes the nullable annotation so that a suffix such as Client can follow the name, or the
    /// name can stand as a type argument.
    /// </summary>
    private string ItemName => _item.WithNullableAnnotation(NullableAnnotation.None).FullName();

    /// <summary>
    /// Name of the live collection's field. Meaningful only when IsCollection is true, since any
    /// field that is not a map gets the list prefix.
    /// </summary>
    private string Live => IsMap ? "LD_" + Name : "LL_" + Name;

    private string Client => ItemName + "Client";

    private string Emulate => ItemName + "Emulate";

    /// <summary>
    /// Uses the item's short name, because the generated class has its own namespace: IUnitData
    /// becomes Internal_IUnitData there.
    /// </summary>
    private string Journaled => $"{Classes}Internal_{_item.Name}";

    private string Sandbox => $"{Classes}Emulate_{_item.Name}";

    /// <summary>The type of one saved value.</summary>
    private string SavedItem => Kind is StateFieldKind.Value or StateFieldKind.ValueMap or StateFieldKind.ValueList ? Item : Journaled;

    /// <summary>
    /// Saved maps have string keys whatever key type the property declares:
    /// ILogicDictionary&lt;int, long&gt; is saved as SlotMap&lt;string, long&gt;. The live
    /// collection keeps the declared key type.
    /// </summary>
    public string SavedType => Kind switch
    {
        StateFieldKind.Value => Item,
        StateFieldKind.Record => Journaled + "?",
        StateFieldKind.Records => Journaled + "[]",
        StateFieldKind.ValueMap or StateFieldKind.RecordMap => $"global::Base.SlotMap<string, {SavedItem}>",
        _ => $"global::System.Collections.Generic.List<{SavedItem}>",
    };

    /// <summary>The initializer, for fields that don't start at their default value.</summary>
    public string SavedStart => Kind switch
    {
        StateFieldKind.Records => " = []",
        _ when IsCollection => " = new()",
        _ => "",
    };

    /// <summary>
    /// Collections are printed from the live object, because a map's saved field is only reassigned
    /// in PreSave.
    /// </summary>
    public string Text => Kind switch
    {
        StateFieldKind.Records => $"string.Concat<{Journaled}>(_{Name})",
        _ when IsCollection => $"{Live}.ToString()",
        _ => $"global::TurnBasedLogic.Core.ChangeText.Of(_{Name})",
    };

    /// <summary>Code that reads the next value of a saved state.</summary>
    public string Read => Kind switch
    {
        StateFieldKind.Value => ReadItem,
        StateFieldKind.Record => $"reader.ReadRecord<{Journaled}>()",
        StateFieldKind.Records => $"[.. reader.ReadFullList(static reader => reader.ReadRecord<{Journaled}>()!) ?? []]",
        _ when ReadItem == "" => "",
        _ when IsMap => $"reader.ReadMap(static reader => {ReadItem}) ?? new()",
        _ => $"reader.ReadFullList(static reader => {ReadItem}) ?? []",
    };

    /// <summary>Code that writes <paramref name="field"/> to a saved state.</summary>
    public string Write(string field) => Kind switch
    {
        StateFieldKind.Value => $"writer.{WriteItem}({field});",
        StateFieldKind.Record => $"writer.WriteRecord({field});",
        _ when IsMap => $"writer.WriteMap({field}, static (writer, value) => writer.{WriteItem}(value));",
        _ => $"writer.WriteList({field}, static (writer, value) => writer.{WriteItem}(value));",
    };

    /// <summary>
    /// Gives an empty string for a type that cannot be saved, which passes through Read to Fault.
    /// The string arm must precede the class arms, since a string is also a class. An interface is
    /// accepted only if its saved type is the journaled class, so one without StateRecordAttribute
    /// is rejected.
    /// </summary>
    private string ReadItem => _item switch
    {
        { SpecialType: SpecialType.System_Int32 } => "reader.ReadInt()",
        { SpecialType: SpecialType.System_Int64 } => "reader.ReadLong()",
        { SpecialType: SpecialType.System_Single } => "reader.ReadFloat()",
        { SpecialType: SpecialType.System_Boolean } => "reader.ReadBool()",
        { SpecialType: SpecialType.System_String } => "reader.ReadString()",
        { TypeKind: TypeKind.Enum } => $"reader.ReadEnum<{Item}>()",
        { TypeKind: TypeKind.Class } when Kind == StateFieldKind.Value => $"global::Base.Json.Read<{ItemName}>(reader)",
        { TypeKind: TypeKind.Class } => $"global::Base.Json.Read<{ItemName}>(reader)!",
        { TypeKind: TypeKind.Interface } when Journaled != SavedItem => "",
        { TypeKind: TypeKind.Interface } => $"reader.ReadRecord<{Journaled}>()!",
        _ => "",
    };

    /// <summary>
    /// Must choose the writer that matches ReadItem for the same type. Strings are excluded from
    /// the class arm so that they use plain Write, like numbers and bools.
    /// </summary>
    private string WriteItem => _item switch
    {
        { TypeKind: TypeKind.Enum } => "WriteEnum",
        { TypeKind: TypeKind.Interface } => "WriteRecord",
        { TypeKind: TypeKind.Class, SpecialType: not SpecialType.System_String } => "WriteObject",
        _ => "Write",
    };

    // Members of the client and sandbox interfaces.

    public IEnumerable<string> ClientMembers => ClientView.Select(member => member.Type + " " + member.Head + (IsMethod(member) ? ";" : " { get; }"));

    /// <summary>
    /// Only a value can be set through this interface, and only if the state property has a setter.
    /// Records and collections are exposed as get-only sandbox views.
    /// </summary>
    public string EmulateMember => Kind switch
    {
        StateFieldKind.Value => $"{Item} {Name} {{ get; {(IsWritable ? "set; " : "")}}}",
        _ => $"{EmulateType} {Name} {{ get; }}",
    };

    /// <summary>
    /// Not meant for values, which would fall into the list arm; EmulateMember and EmulateProperty
    /// handle them before asking.
    /// </summary>
    private string EmulateType => Kind switch
    {
        StateFieldKind.Record => Emulate + "?",
        StateFieldKind.Records => Emulate + "[]",
        StateFieldKind.ValueMap or StateFieldKind.RecordMap => $"{ClientCollections}IEmulateClientDictionary<{_key}{EmulateItem}>",
        _ => $"{ClientCollections}IEmulateClientList<{EmulateItem}>",
    };

    private string EmulateItem => Kind is StateFieldKind.RecordMap or StateFieldKind.RecordList ? Emulate : Item;

    private string ClientItem => Kind is StateFieldKind.RecordMap or StateFieldKind.RecordList ? Client : Item;

    /// <summary>
    /// The single source for both the client interface and its implementation: ClientMembers uses
    /// Type and Head, and ClientProperties adds Body. Keeping them together makes the declarations
    /// and implementations agree.
    /// </summary>
    private IEnumerable<(string Type, string Head, string Body)> ClientView
    {
        get
        {
            switch (Kind)
            {
                // A value without a setter has no observable, so the client gets the plain value.
                // This case must stay above the next one, which would otherwise refer to an
                // Interface_ field that is not generated.
                case StateFieldKind.Value when !IsWritable:
                    yield return (Item, Name, "_" + Name);
                    break;
                case StateFieldKind.Value or StateFieldKind.Record:
                    yield return ($"global::Base.IObservableValue<{ShownType}>", Name, $"Interface_{Name}");
                    break;
                case StateFieldKind.Records:
                    yield return (Client + "[]", Name, "_" + Name);
                    break;
                case StateFieldKind.ValueList or StateFieldKind.RecordList:
                    yield return ($"global::Base.IObservableList<{ClientItem}>", Name, Live + ".Interface");
                    break;
                default:
                    yield return ($"global::Base.IObservableDictionary<{_key}{ClientItem}>", Name, Live + ".Interface");
                    // A map has a second member, to observe one key. Trimming the comma and space
                    // from the key prefix turns "int, " into the parameter type, as in
                    // GetUnitsProperty(int key).
                    yield return ($"global::Base.IObservableValue<{ClientItem}?>", $"Get{Name}Property({_key.TrimEnd(' ', ',')} key)", Live + ".GetProperty(key)");
                    break;
            }
        }
    }

    private string ShownType => Kind == StateFieldKind.Record ? Client + "?" : Item;

    /// <summary>
    /// A head with a parameter list ends in a parenthesis and is declared with a semicolon; other
    /// heads become get-only properties.
    /// </summary>
    private static bool IsMethod((string Type, string Head, string Body) member) => member.Head.EndsWith(")", StringComparison.Ordinal);

    // The journaled record.

    public IEnumerable<string> JournaledFields
    {
        get
        {
            // Uses the same condition as the Bind arms that create the observable. The field
            // starts as null! and must not be used before Bind has run.
            if (IsWritable)
            {
                yield return $"public global::Base.ObservableValue<{ShownType}> Interface_{Name} = null!;";
            }

            yield return $"public {SavedType} _{Name}{SavedStart};";
            if (IsCollection)
            {
                // The live collection exists beside the saved field: Bind passes the saved field
                // to its Init, and PreSave copies a map's source back.
                yield return $"public readonly {JournaledCollection} {Live} = new({(IsStructMap ? SavesChanges : "")});";
            }
        }
    }

    /// <summary>
    /// The struct dictionary is the only collection constructed with the saveChanges argument; the
    /// others get an empty argument list.
    /// </summary>
    private bool IsStructMap => Kind == StateFieldKind.ValueMap && _item.IsValueType;

    private string SavesChanges => Property.HasMarker("SavedChangesAttribute") ? "saveChanges: false" : "saveChanges: true";

    /// <summary>
    /// Value maps use different classes for value and reference types. Record collections name
    /// three types: the stored class, the state interface and the client interface.
    /// </summary>
    private string JournaledCollection => Collections + Kind switch
    {
        StateFieldKind.ValueMap => $"{(_item.IsValueType ? "Struct" : "Reference")}LogicDictionary<{_key}{Item}>",
        StateFieldKind.RecordMap => $"InternalLogicDictionary<{_key}{Journaled}, {Item}, {Client}>",
        StateFieldKind.ValueList => $"ValueLogicList<{Item}>",
        _ => $"InternalLogicList<{Journaled}, {Item}, {Client}>",
    };

    /// <summary>
    /// The collection arm comes first because collections have no setter and would otherwise return
    /// the saved field instead of the live one. The setter's static lambda captures nothing: it
    /// receives the record and the value as arguments and updates the observable from them.
    /// </summary>
    public string JournaledProperty => Kind switch
    {
        _ when IsCollection => $"public {Type} {Name} => {Live};",
        _ when !IsWritable => $"public {Type} {Name} => _{Name};",
        _ => $"public {Type} {Name} {{ get => _{Name}; set => {Setter}(this, ref _{Name}, {SetValue}, \"{Key}\", static (record, value) => record.Interface_{Name}.{Show}); }}",
    };

    private bool IsForced => Property.HasMarker("ForceEventStateAttribute");

    /// <summary>
    /// A record uses SetRecord even when the property is marked as forced. The marker then still
    /// has an effect through Show, which publishes the value instead of assigning it.
    /// </summary>
    private string Setter => Kind == StateFieldKind.Record ? "SetRecord" : IsForced ? "SetAlways" : "Set";

    /// <summary>
    /// The property has the interface type but the field has the generated class, so a cast is
    /// needed. Null passes through it, while an object of another class throws.
    /// </summary>
    private string SetValue => Kind == StateFieldKind.Record ? $"({Journaled}?)value" : "value";

    private string Show => IsForced ? "Publish(value)" : "Value = value";

    /// <summary>
    /// Explicit implementations, because the client member has the same name as the state property
    /// but usually another type.
    /// </summary>
    public IEnumerable<string> ClientProperties(string view) => ClientView.Select(member => $"{member.Type} {view}.{member.Head} => {member.Body};");

    /// <summary>
    /// Code that runs for this field when its record is attached to a new location in the state. A record that is stored again keeps its
    /// observers: they get the values written meanwhile when the journal is applied.
    /// </summary>
    public IEnumerable<string> Bind => Kind switch
    {
        StateFieldKind.Value => IsWritable ? [$"Interface_{Name} ??= new(_{Name});"] : [],
        StateFieldKind.Record => [$"_{Name}?.InitData(DataId, storage);", $"Interface_{Name} ??= new(_{Name});"],
        StateFieldKind.Records => [$"foreach (var record in _{Name}) {{ record?.InitData(DataId + \".value\", storage); }}"],
        _ => [$"{Live}.Init(DataId + \".{Key}\", storage, _{Name});"],
    };

    /// <summary>
    /// For a map of records, the source is fetched first, so that the loop prepares the records
    /// that are about to be written. Plain values, arrays and lists of values need no step here.
    /// </summary>
    public IEnumerable<string> PreSave => Kind switch
    {
        StateFieldKind.Record => [$"_{Name}?.PreSave();"],
        StateFieldKind.ValueMap => [$"_{Name} = {Live}.Source;"],
        StateFieldKind.RecordMap => [$"_{Name} = {Live}.Source;", $"foreach (var (_, record) in _{Name}) {{ record.PreSave(); }}"],
        StateFieldKind.RecordList => [$"foreach (var record in _{Name}) {{ record.PreSave(); }}"],
        _ => [],
    };

    // The sandbox record.

    public string SandboxField => Kind switch
    {
        StateFieldKind.Value => $"private {Item} _{Name};",
        StateFieldKind.Record => $"private {Sandbox}? _{Name};",
        StateFieldKind.Records => $"private {Sandbox}[] _{Name} = [];",
        _ => $"public readonly {SandboxCollection} {Live} = new();",
    };

    /// <summary>
    /// The sandbox counterpart of JournaledCollection, with the same four cases; here one class
    /// serves value maps of both value and reference types.
    /// </summary>
    private string SandboxCollection => Collections + Kind switch
    {
        StateFieldKind.ValueMap => $"ValueEmulateDictionary<{_key}{Item}>",
        StateFieldKind.RecordMap => $"InternalEmulateDictionary<{_key}{Sandbox}, {Item}, {Emulate}>",
        StateFieldKind.ValueList => $"ValueEmulateList<{Item}>",
        _ => $"InternalEmulateList<{Sandbox}, {Item}, {Emulate}>",
    };

    /// <summary>
    /// The setter also passes a lambda that puts an old value back into the field, where the
    /// journaled setter passes one that updates the observable.
    /// </summary>
    public string SandboxProperty => Kind switch
    {
        _ when IsCollection => $"public {Type} {Name} => {Live};",
        _ when !IsWritable => $"public {Type} {Name} => _{Name};",
        _ => $"public {Type} {Name} {{ get => _{Name}; set => Set(this, ref _{Name}, {(Kind == StateFieldKind.Record ? $"value as {Sandbox}" : "value")}, "
            + $"static (record, old) => record._{Name} = old); }}",
    };

    /// <summary>
    /// Values need no explicit implementation: SandboxProperty already has the type and name that
    /// EmulateMember declares. Other kinds differ in type, so they need a second property over the
    /// same field.
    /// </summary>
    public IEnumerable<string> EmulateProperty(string view) =>
        Kind == StateFieldKind.Value ? [] : [$"{EmulateType} {view}.{Name} => {(IsCollection ? Live : "_" + Name)};"];

    /// <summary>Code that copies a live record's values and subscribes to their changes.</summary>
    public string Follow => Kind switch
    {
        StateFieldKind.Value when !IsWritable => $"_{Name} = data.{Name};",
        StateFieldKind.Value => $"Follow(data.{Name}, value => _{Name} = value);",
        StateFieldKind.Record => $"Follow(data.{Name}, value => {{ _{Name}?.Dispose(); {Create("value")} }});",
        _ => Copy,
    };

    /// <summary>Code that copies a new record's values once.</summary>
    public string Copy => Kind switch
    {
        StateFieldKind.Value => $"_{Name} = data.{Name};",
        StateFieldKind.Record => Create($"data.{Name}"),
        StateFieldKind.Records => $"_{Name} = CopyAll(data.{Name}, record => {{ var copy = new {Sandbox}(); copy.InitData(record, storage); return copy; }});",
        _ => $"{Live}.Init(data.{Name}, storage);",
    };

    /// <summary>
    /// Releases nested copies, and the live collection for maps and lists. Plain values hold
    /// nothing to release, and null records are skipped.
    /// </summary>
    public IEnumerable<string> Dispose => Kind switch
    {
        StateFieldKind.Value => [],
        StateFieldKind.Record => [$"_{Name}?.Dispose();"],
        StateFieldKind.Records => [$"foreach (var record in _{Name}) {{ record?.Dispose(); }}"],
        _ => [$"{Live}.Dispose();"],
    };

    /// <summary>
    /// Clears the field first, so a null source leaves it null instead of keeping the previous
    /// copy. It does not dispose that copy; Follow does so before this code runs.
    /// </summary>
    private string Create(string source) => $"_{Name} = null; if ({source} is {{ }} live) {{ (_{Name} = new()).InitData(live, storage); }}";
}
