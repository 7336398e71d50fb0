using System.Reflection;
using RiziVuder;
using TurnBasedLogic.Core;

namespace ContentBuilder.Design;

/// <summary>A field that a record may have, as the interface of the design data declares it.</summary>
/// <param name="Type">Of the value, or of a map's values.</param>
/// <param name="Property">Null for a field that no interface declares.</param>
public sealed record DesignFieldSchema(string Key, Type Type, bool IsMap, PropertyInfo? Property = null)
{
    /// <summary>What the field means, if its name doesn't say it.</summary>
    public string? Comment => Property == null ? null : DesignComments.Find(Property);

    public bool IsRecord => Type.GetCustomAttribute<StaticRecordAttribute>() != null;

    public static DesignFieldSchema Of(PropertyInfo property)
    {
        var key = property.GetCustomAttribute<SerializableIdAttribute>()!.Id;
        var type = property.PropertyType;
        return type.IsGenericType ? new(key, type.GenericTypeArguments[1], IsMap: true, property) : new(key, type, IsMap: false, property);
    }
}

/// <summary>The fields of one kind of record, derived from its interface.</summary>
public sealed class DesignSchema
{
    private static readonly Dictionary<Type, DesignSchema> Known = [];

    private readonly Dictionary<int, (Type View, Dictionary<string, DesignFieldSchema> Fields)> _kinds = [];
    private readonly Dictionary<string, DesignFieldSchema> _fields;

    private DesignSchema(Type type)
    {
        Type = type;
        _fields = Fields(type);
        if (type.GetCustomAttribute<BaseContainerAttribute>() == null)
        {
            return;
        }

        KindType = _fields["template_id"].Type;
        foreach (var view in type.Assembly.GetTypes().Where(other => other.IsInterface && other != type && other.IsAssignableTo(type)))
        {
            foreach (var kind in view.GetCustomAttribute<KindAttribute>()?.Kinds ?? [])
            {
                _kinds[Convert.ToInt32(kind)] = (view, Fields(view).Concat(_fields).ToDictionary());
            }
        }
    }

    /// <summary>The collections of the whole document.</summary>
    public static IReadOnlyDictionary<string, DesignFieldSchema> Root { get; } =
        typeof(IStaticData).GetProperties().SelectMany(section => Fields(section.PropertyType)).ToDictionary();

    public Type Type { get; }

    /// <summary>The enumeration of a script's kinds; absent for records of one kind.</summary>
    public Type? KindType { get; }

    public static DesignSchema Of(Type type) => Known.TryGetValue(type, out var known) ? known : Known[type] = new DesignSchema(type);

    /// <summary>Scripts show other fields for each kind; a kind without any is a comment or does its work without them.</summary>
    public IReadOnlyDictionary<string, DesignFieldSchema> FieldsOf(int kind) => _kinds.TryGetValue(kind, out var known) ? known.Fields : _fields;

    /// <summary>The interface that declares the fields of a kind alone; absent for a kind without any.</summary>
    public Type? ViewOf(int kind) => _kinds.TryGetValue(kind, out var known) ? known.View : null;

    /// <summary>Returns a field by its path in a record, such as <c>rarities.stars</c>, or null if a script is on the way.</summary>
    public static DesignFieldSchema? Find(string collection, string path)
    {
        var field = Root.GetValueOrDefault(collection);
        foreach (var name in path.Split('.'))
        {
            field = field is { IsRecord: true } ? Of(field.Type).FieldsOf(0).GetValueOrDefault(name) : null;
        }

        return field;
    }

    private static Dictionary<string, DesignFieldSchema> Fields(Type type) =>
        type.GetProperties().Select(DesignFieldSchema.Of).ToDictionary(field => field.Key);
}
