using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Templates;

/// <summary>Finds the references that a template must fill: read-only fields and init-only properties that are not nullable.</summary>
internal static class RequiredFields
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, FieldInfo[]> ReadOnlyReferences = new();
    private static readonly ConcurrentDictionary<FieldInfo, bool> IsRequired = new();

    /// <summary>Returns the attribute names of the required fields that are still null.</summary>
    public static IEnumerable<string> FindUnfilled(object target) => ReadOnlyReferences.GetOrAdd(target.GetType(), FindReadOnlyReferences)
        .Where(field => field.GetValue(target) == null && IsRequired.GetOrAdd(field, IsNotNullable))
        .Select(AttributeName);

    private static FieldInfo[] FindReadOnlyReferences(Type type) => type.BaseType == null
        ? []
        : [.. type.GetFields(Own).Where(field => field.IsInitOnly && !field.FieldType.IsValueType), .. FindReadOnlyReferences(type.BaseType)];

    private static bool IsNotNullable(FieldInfo field) => new NullabilityInfoContext().Create(field).ReadState == NullabilityState.NotNull;

    // "_title" and the backing field "<Title>k__BackingField" are both filled by title="…".
    private static string AttributeName(FieldInfo field)
    {
        var name = field.Name.TrimStart('_', '<').Split('>')[0];
        return char.ToLowerInvariant(name[0]) + name[1..];
    }
}
