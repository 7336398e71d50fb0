using System.Reflection;
using RiziVuder;
using TurnBasedLogic.Core;

namespace ContentBuilder.Design;

/// <summary>A field that a record may have, as the interface of the design data declares it.</summary>
/// <param name="Type">Of the value, or of a map's values.</param>
public sealed record DesignFieldSchema(string Key, Type Type, bool IsMap)
{
    public bool IsRecord => Type.GetCustomAttribute<StaticRecordAttribute>() != null;

    public static DesignFieldSchema Of(PropertyInfo property)
    {
        var key = property.GetCustomAttribute<SerializableIdAttribute>()!.Id;
        var type = property.PropertyType;
        return type.IsGenericType ? new(key, type.GenericTypeArguments[1], IsMap: true) : new(key, type, IsMap: false);
    }
}

/// <summary>The fields of one kind of record, derived from its interface.</summary>
public sealed class DesignSchema
{
    private static readonly Dictionary<Type, DesignSchema> Known = [];

    private readonly Dictionary<int, Dictionary<string, DesignFieldSchema>> _kinds = [];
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
                _kinds[Convert.ToInt32(kind)] = Fields(view).Concat(_fields).ToDictionary();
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
    public IReadOnlyDictionary<string, DesignFieldSchema> FieldsOf(int kind) => _kinds.GetValueOrDefault(kind) ?? _fields;

    private static Dictionary<string, DesignFieldSchema> Fields(Type type) =>
        type.GetProperties().Select(DesignFieldSchema.Of).ToDictionary(field => field.Key);
}
