/*
 * Maps a .NET type to a pair of delegates that read and write its values as JSON. Of looks the
 * type up in a shared table; on a miss, Describe picks a builder by the kind of type, and Call
 * closes that generic builder over the types involved. Nested values go back through Json.Read and
 * Json.Write while data is processed, not while the pair is built, so a class that refers to
 * itself does not send Describe into endless recursion.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Base;

/// <summary>Reads and writes values of one type; built once by reflection.</summary>
internal sealed record JsonType(Func<JsonReader, object?> Read, Action<JsonWriter, object> Write)
{
    /// <summary>
    /// Seeded with the types that have a direct reader and writer call; others are added on first
    /// use. A bare object has no content to write, so it becomes {}.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, JsonType> Known = new()
    {
        [typeof(int)] = new(reader => reader.ReadInt(), (writer, value) => writer.Write((int)value)),
        [typeof(long)] = new(reader => reader.ReadLong(), (writer, value) => writer.Write((long)value)),
        [typeof(float)] = new(reader => reader.ReadFloat(), (writer, value) => writer.Write((float)value)),
        [typeof(double)] = new(reader => reader.ReadDouble(), (writer, value) => writer.Write((double)value)),
        [typeof(bool)] = new(reader => reader.ReadBool(), (writer, value) => writer.Write((bool)value)),
        [typeof(string)] = new(reader => reader.ReadString(), (writer, value) => writer.Write((string)value)),
        [typeof(object)] = new(ReadAny, (writer, _) =>
        {
            writer.BeginObject();
            writer.EndObject();
        }),
    };

    /// <summary>
    /// Describe runs before GetOrAdd is entered, so two threads that miss together may each build a
    /// pair; the one stored first is returned to both.
    /// </summary>
    public static JsonType Of(Type type) => Known.TryGetValue(type, out var known) ? known : Known.GetOrAdd(type, Describe(type));

    private static JsonType Describe(Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner)
        {
            return new(reader => reader.ReadNull() ? null : Of(inner).Read(reader), (writer, value) => Of(inner).Write(writer, value));
        }

        if (type.IsEnum)
        {
            return Call(nameof(OfEnum), type);
        }

        if (type.IsArray)
        {
            return Call(nameof(OfArray), type.GetElementType()!);
        }

        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            return Call(nameof(OfList), type.GetGenericArguments());
        }

        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
        {
            return Call(nameof(OfDictionary), type.GetGenericArguments());
        }

        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(SlotMap<,>))
        {
            return Call(nameof(OfSlotMap), type.GetGenericArguments());
        }

        // Primitives without an entry in Known, such as byte or char, are rejected here.
        // Interfaces count as abstract too.
        return type.IsPrimitive || type.IsAbstract || type.IsPointer
            ? throw new NotSupportedException($"{type} cannot be serialized as JSON")
            : OfFields(type);
    }

    /// <summary>
    /// The type arguments are known at run time, hence the reflection. Builder names must stay
    /// unique in this class, since GetMethod throws when two overloads match.
    /// </summary>
    private static JsonType Call(string method, params Type[] types) =>
        (JsonType)typeof(JsonType).GetMethod(method, BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(types).Invoke(null, null)!;

    private static JsonType OfEnum<T>()
        where T : struct, Enum => new(reader => reader.ReadEnum<T>(), (writer, value) => writer.WriteEnum((T)value));

    private static JsonType OfArray<T>() => new(reader => reader.ReadList(ReadValue<T>)?.ToArray(), WriteList);

    private static JsonType OfList<T>() => new(reader => reader.ReadList(ReadValue<T>), WriteList);

    /// <summary>
    /// Setting through the indexer lets a repeated key replace the earlier one: {"a":1,"a":2} gives
    /// a = 2, where Add would throw.
    /// </summary>
    private static JsonType OfDictionary<TKey, TValue>()
        where TKey : notnull => new(
            reader => ReadMap<Dictionary<TKey, TValue>, TKey, TValue>(reader, new(), (map, key, value) => map[key] = value),
            (writer, value) => WriteMap(writer, (Dictionary<TKey, TValue>)value));

    private static JsonType OfSlotMap<TKey, TValue>()
        where TKey : notnull => new(
            reader => ReadMap<SlotMap<TKey, TValue>, TKey, TValue>(reader, new(), (map, key, value) => map[key] = value),
            (writer, value) => WriteMap(writer, (SlotMap<TKey, TValue>)value));

    private static T ReadValue<T>(JsonReader reader) => (T)Json.Read(reader, typeof(T))!;

    private static void WriteList(JsonWriter writer, object list)
    {
        writer.BeginArray();
        foreach (var element in (IEnumerable)list)
        {
            Json.Write(writer, element);
        }

        writer.EndArray();
    }

    private static TMap? ReadMap<TMap, TKey, TValue>(JsonReader reader, TMap map, Action<TMap, TKey, TValue> add)
        where TMap : class
    {
        if (reader.ReadNull())
        {
            return null;
        }

        reader.BeginObject();
        while (reader.NextMember())
        {
            // The key must be taken before the value, because a nested object moves the same
            // reader on to its own member names.
            var key = ReadKey<TKey>(reader);
            add(map, key, ReadValue<TValue>(reader));
        }

        return map;
    }

    private static void WriteMap<TKey, TValue>(JsonWriter writer, IEnumerable<KeyValuePair<TKey, TValue>> map)
    {
        writer.BeginObject();
        foreach (var (key, value) in map)
        {
            // Invariant text matches the parsing in ReadKey under any culture, so a key of 1.5 is
            // never written as 1,5.
            writer.Name(Convert.ToString(key, CultureInfo.InvariantCulture)!);
            Json.Write(writer, value);
        }

        writer.EndObject();
    }

    /// <summary>
    /// Turns the current member name into a key. "abc" for an int raises FormatException, "300" for
    /// a byte OverflowException, and an unknown enum name ArgumentException; all three become the
    /// reader's error. A key type with no conversion from string raises InvalidCastException, which
    /// passes through.
    /// </summary>
    private static T ReadKey<T>(JsonReader reader)
    {
        var text = reader.NameText;
        try
        {
            return (T)(typeof(T).IsEnum ? Enum.Parse(typeof(T), text) : Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture));
        }
        catch (Exception error) when (error is FormatException or OverflowException or ArgumentException)
        {
            throw reader.Error($"the key is not a valid {typeof(T).Name}");
        }
    }

    private static object? ReadAny(JsonReader reader)
    {
        switch (reader.Peek())
        {
            case '{':
                return ReadMap<Dictionary<string, object?>, string, object?>(reader, new(), (map, key, value) => map[key] = value);
            case '[':
                return reader.ReadList(ReadValue<object?>);
            case '"':
                return reader.ReadString();
            case 't' or 'f':
                return reader.ReadBool();
            case 'n':
                reader.ReadNull();
                return null;
            default:
                return ReadAnyNumber(reader);
        }
    }

    private static object ReadAnyNumber(JsonReader reader)
    {
        var start = reader.Position;
        var number = reader.ReadDouble();
        // Compared as a double, long.MaxValue rounds up to 2^63, so numbers of that size or larger
        // stay doubles. This includes long.MinValue, whose magnitude is exactly 2^63. A fraction
        // such as 2.5 stays a double too.
        if (number != Math.Floor(number) || Math.Abs(number) >= long.MaxValue)
        {
            return number;
        }

        // Read it again: a double would lose the last digits of a large number.
        reader.Position = start;
        var whole = reader.ReadLong();
        // The result is the smaller type that fits: 7 comes back as int, 3000000000 as long.
        // Without the cast to object, both branches would be widened to long.
        return whole == (int)whole ? (int)whole : (object)whole;
    }

    private static JsonType OfFields(Type type)
    {
        var fields = type.GetFields(BindingFlags.Public | BindingFlags.Instance);
        // The keys run parallel to the fields, and the index from names.Find is used on the
        // fields, so the order must stay the same in all three.
        var keys = Array.ConvertAll(fields, field => field.GetCustomAttribute<JsonNameAttribute>()?.Name ?? field.Name);
        var names = new JsonNames(keys);
        return new(
            reader =>
            {
                if (reader.ReadNull())
                {
                    // A struct cannot be null, so it gets its zeroed form without running a
                    // constructor.
                    return type.IsValueType ? RuntimeHelpers.GetUninitializedObject(type) : null;
                }

                // The value is held boxed, so SetValue changes this instance even for a struct. A
                // class needs a public parameterless constructor, and fields absent from the JSON
                // keep what it set.
                var value = Activator.CreateInstance(type)!;
                reader.BeginObject();
                if (value is IJsonReadable readable)
                {
                    readable.ReadMembers(reader);
                    return value;
                }

                while (reader.NextMember())
                {
                    var index = names.Find(reader.Name);
                    if (index < 0)
                    {
                        // The value of an unknown member must be passed over, or NextMember would
                        // start in front of it.
                        reader.Skip();
                    }
                    else
                    {
                        fields[index].SetValue(value, Json.Read(reader, fields[index].FieldType));
                    }
                }

                return value;
            },
            (writer, value) =>
            {
                writer.BeginObject();
                if (value is IJsonWritable writable)
                {
                    writable.WriteMembers(writer);
                }
                else
                {
                    for (var index = 0; index < fields.Length; index++)
                    {
                        writer.Name(keys[index]);
                        Json.Write(writer, fields[index].GetValue(value));
                    }
                }

                writer.EndObject();
            });
    }
}
