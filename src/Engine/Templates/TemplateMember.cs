/*
 * Finds fields and properties by reflection and reads, replaces or extends their values. Find
 * looks up one member by its template name and All lists the members of a type; both walk from the
 * type up through its base types and keep their results in static caches shared by all users. An
 * instance holds only the member and its types, so the target is passed to each call of Get, Set
 * and Add.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Templates;

/// <summary>A field or property that templates can fill: <c>questionMode</c> means <c>_questionMode</c> or <c>QuestionMode</c>.</summary>
internal sealed class TemplateMember
{
    /// <summary>
    /// DeclaredOnly fits the walk in Line: each type gives only its own members, so inherited ones
    /// are not listed twice and private fields of base types are still reached.
    /// </summary>
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Failed lookups are stored as null and are not searched again.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type, string), TemplateMember?> Known = new();
    /// <summary>
    /// Derived types come before base types, and within a type fields come before properties.
    /// Callers that take the first match depend on this order.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, IReadOnlyList<TemplateMember>> Holders = new();

    private readonly MemberInfo _member;

    private TemplateMember(MemberInfo member)
    {
        _member = member;
        Type = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
        Item = ItemOf(Type);
    }

    public Type Type { get; }

    /// <summary>The element type of a collection; null for a single value.</summary>
    public Type? Item { get; }

    public static TemplateMember? Find(Type type, string name) => Known.GetOrAdd((type, name), static key => Search(key.Item1, key.Item2));

    /// <summary>The members that can take a whole component or record.</summary>
    public static IReadOnlyList<TemplateMember> All(Type type) => Holders.GetOrAdd(type, static type =>
    [
        .. Line(type).SelectMany(one => one.GetFields(Own).Where(field => !field.Name.StartsWith('<')).Cast<MemberInfo>().Concat(one.GetProperties(Own).Where(IsFillable)))
            .Select(member => new TemplateMember(member)),
    ]);

    public object? Get(object target) => _member is FieldInfo field ? field.GetValue(target) : ((PropertyInfo)_member).GetValue(target);

    public void Set(object target, object? value)
    {
        if (_member is FieldInfo field)
        {
            field.SetValue(target, value);
        }
        else if (_member is PropertyInfo { CanWrite: true } property)
        {
            // With this flag an exception from the setter arrives as itself and not inside a
            // TargetInvocationException.
            property.SetValue(target, value, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
        else if (Get(target) is IList list)
        {
            // A property without a setter keeps its list object and has the contents replaced, so
            // the value has to be a collection here.
            list.Clear();
            foreach (var item in (IEnumerable)value!)
            {
                list.Add(item);
            }
        }
    }

    /// <summary>Adds to a list or array.</summary>
    public void Add(object target, object? item)
    {
        // Arrays are lists of fixed size and go on to the code below.
        if (Get(target) is IList { IsFixedSize: false } list)
        {
            list.Add(item);
            return;
        }

        // Builds a new collection from the old items plus the new one: an array of two becomes an
        // array of three, and a null member gets one item. Item must not be null.
        var old = Get(target) as IList;
        Set(target, ToList(Type, Item!, [.. old?.Cast<object?>() ?? [], item]));
    }

    /// <summary>
    /// An array serves for T[] and the list interfaces; a List&lt;T&gt; is made only when the type
    /// does not accept an array.
    /// </summary>
    public static object ToList(Type type, Type item, IReadOnlyList<object?> values)
    {
        var array = Array.CreateInstance(item, values.Count);
        for (var index = 0; index < values.Count; index++)
        {
            array.SetValue(values[index], index);
        }

        return type.IsAssignableFrom(array.GetType()) ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(item), array)!;
    }

    /// <summary>
    /// Only these exact shapes count as collections, so a string or a dictionary is a single value.
    /// </summary>
    public static Type? ItemOf(Type type)
    {
        if (type.IsArray)
        {
            return type.GetElementType();
        }

        return type.IsGenericType && type.GetGenericTypeDefinition() is { } shape
            && (shape == typeof(List<>) || shape == typeof(IList<>) || shape == typeof(IReadOnlyList<>) || shape == typeof(IEnumerable<>))
            ? type.GetGenericArguments()[0]
            : null;
    }

    private static TemplateMember? Search(Type type, string name)
    {
        var capital = char.ToUpperInvariant(name[0]) + name[1..];
        foreach (var one in Line(type))
        {
            // Within one type the order is _name, Name as a property, Name as a field, then name.
            // A match in a derived type hides those of its base types.
            MemberInfo? member = one.GetField("_" + name, Own) ?? one.GetProperty(capital, Own) ?? one.GetField(capital, Own) ?? (MemberInfo?)one.GetField(name, Own);
            // A value type without a setter cannot be filled, so the search goes on in the base
            // type; a list without a setter is accepted because Set can refill it.
            if (member != null && member is not PropertyInfo { CanWrite: false, PropertyType.IsValueType: true })
            {
                return new TemplateMember(member);
            }
        }

        return null;
    }

    /// <summary>
    /// Indexers need arguments and are left out.
    /// </summary>
    private static bool IsFillable(PropertyInfo property) => property.GetIndexParameters().Length == 0 && (property.CanWrite || ItemOf(property.PropertyType) != null);

    /// <summary>
    /// Stops before Component, so templates cannot reach the members that it declares itself.
    /// </summary>
    private static IEnumerable<Type> Line(Type? type)
    {
        for (; type != null && type != typeof(object) && type != typeof(Objects.Component); type = type.BaseType)
        {
            yield return type;
        }
    }
}
