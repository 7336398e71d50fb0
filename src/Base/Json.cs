using System.Text;

namespace Base;

/// <summary>Reads and writes any plain class: its public fields, each under its name or that of <see cref="JsonNameAttribute"/>.</summary>
/// <remarks>
/// Fields may hold numbers, bools, strings, enums, arrays, lists, maps keyed by string, number or enum, other plain classes, and
/// <see cref="object"/>, which is read back as a number, bool, string, list or map.
/// </remarks>
public static class Json
{
    public static T? Read<T>(string text) => Read<T>(Encoding.UTF8.GetBytes(text));

    /// <summary>Parses the whole text, or throws a <see cref="JsonFormatException"/> that locates the error.</summary>
    public static T? Read<T>(byte[] utf8) => (T?)Read(utf8, typeof(T));

    public static object? Read(byte[] utf8, Type type)
    {
        var reader = new JsonReader(utf8);
        var value = Read(reader, type);
        reader.End();
        return value;
    }

    /// <summary>Reads the next value.</summary>
    public static T? Read<T>(JsonReader reader) => (T?)Read(reader, typeof(T));

    public static object? Read(JsonReader reader, Type type) => DeepCall.Run(reader, JsonType.Of(type).Read);

    public static string Write(object? value)
    {
        var writer = new JsonWriter();
        Write(writer, value);
        return writer.ToString();
    }

    public static void Write(JsonWriter writer, object? value)
    {
        if (value == null)
        {
            writer.WriteNull();
        }
        else
        {
            JsonType.Of(value.GetType()).Write(writer, value);
        }
    }
}

/// <summary>Sets a field's name in JSON.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class JsonNameAttribute(string name) : Attribute
{
    public string Name => name;
}
