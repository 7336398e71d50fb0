/*
 * Gathers the expanded collections and writes them as one JSON object in UTF-8. Add stores a
 * collection under its name; Write then walks the node trees recursively and picks the JSON form
 * by the type of each node's value. Texts stay TextKey placeholders until then, so the same
 * document can be written once per language by passing another findText.
 */
using System.Text.Encodings.Web;
using System.Text.Json;
using Base;

namespace ContentBuilder.Design;

/// <summary>All collections in their full form, still without the texts of a language.</summary>
public sealed class DesignDocument
{
    // The game parses unescaped characters faster than escaped ones.
    private static readonly JsonWriterOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly SlotMap<string, SlotMap<string, DesignNode>> _collections = new();

    /// <summary>
    /// A second call with the same name replaces the first collection.
    /// </summary>
    public void Add(string name, SlotMap<string, DesignNode> members) => _collections[name] = members;

    /// <param name="findText">Returns the text of a key such as <c>units.1901.ui_title</c>.</param>
    public byte[] Write(Func<string, string> findText)
    {
        using var text = new MemoryStream();
        // The writer buffers its output, so it must be disposed before the stream is read, or the
        // end of the JSON would be missing.
        using (var writer = new Utf8JsonWriter(text, Plain))
        {
            writer.WriteStartObject();
            foreach (var (name, members) in _collections)
            {
                writer.WritePropertyName(name);
                Write(writer, members, findText);
            }

            writer.WriteEndObject();
        }

        return text.ToArray();
    }

    private static void Write(Utf8JsonWriter writer, object? value, Func<string, string> findText)
    {
        switch (value)
        {
            case SlotMap<string, DesignNode> members:
                writer.WriteStartObject();
                foreach (var (name, member) in members)
                {
                    writer.WritePropertyName(name);
                    Write(writer, member.Value, findText);
                }

                writer.WriteEndObject();
                break;
            case TextKey text:
                writer.WriteStringValue(findText(text.Key));
                break;
            case string text:
                writer.WriteStringValue(text);
                break;
            // Numbers must be stored as double; an int would match no case and be written as null.
            case double number:
                writer.WriteNumberValue(number);
                break;
            case bool flag:
                writer.WriteBooleanValue(flag);
                break;
            default:
                writer.WriteNullValue();
                break;
        }
    }
}
