/*
 * Builds JSON text in one growing byte array, without a tree or a stack of open containers. Every
 * value starts with BeginValue, which reserves space and looks at the last byte written to decide
 * on a comma; the writing methods then store bytes straight into the array. Callers must pair the
 * Begin and End calls and put a Name before each value in an object. Written exposes the result,
 * and Clear starts the next document in the same array.
 */
using System.Buffers.Text;
using System.Globalization;
using System.Text;

namespace Base;

/// <summary>A class that writes its own fields to JSON.</summary>
public interface IJsonWritable
{
    /// <summary>Writes names and values; the caller writes the braces.</summary>
    void WriteMembers(JsonWriter writer);
}

/// <summary>
/// Writes JSON without whitespace into a reusable buffer. Non-ASCII characters are escaped, so one byte is one character. Duplicate names
/// are allowed.
/// </summary>
public sealed class JsonWriter
{
    // Far deeper than any saved or sent data; deeper nesting means a reference cycle.
    private const int MaxDepth = 100;
    /// <summary>
    /// A long takes up to 20 characters plus two quotes and a double up to 24, so the TryFormat
    /// calls, whose results are ignored, have enough room.
    /// </summary>
    private const int LongestNumber = 32;

    private byte[] _text = new byte[1024];
    private int _length;
    private int _depth;

    /// <summary>
    /// This is a view of the live buffer, so use or copy it before the next write or Clear.
    /// </summary>
    public ReadOnlySpan<byte> Written => _text.AsSpan(0, _length);

    /// <summary>
    /// Needed between documents, since leftover bytes would put a comma before the next value, and
    /// after a depth error, which leaves _depth raised.
    /// </summary>
    public void Clear() => (_length, _depth) = (0, 0);

    public override string ToString() => Encoding.Latin1.GetString(Written);

    public void BeginObject() => Begin('{');

    public void EndObject() => End('}');

    public void BeginArray() => Begin('[');

    public void EndArray() => End(']');

    public void Name(string name)
    {
        Write(name);
        Add((byte)':');
    }

    /// <summary>Writes a constant name, which must be ASCII that needs no escaping.</summary>
    public void Name(ReadOnlySpan<byte> plainName)
    {
        // The 3 covers two quotes and the colon.
        BeginValue(plainName.Length + 3);
        _text[_length++] = (byte)'"';
        plainName.CopyTo(_text.AsSpan(_length));
        _length += plainName.Length;
        _text[_length++] = (byte)'"';
        _text[_length++] = (byte)':';
    }

    public void WriteNull() => WritePlain("null"u8);

    public void Write(bool value) => WritePlain(value ? "true"u8 : "false"u8);

    public void Write(int value)
    {
        BeginValue(LongestNumber);
        Utf8Formatter.TryFormat(value, _text.AsSpan(_length), out var written);
        _length += written;
    }

    /// <summary>Quotes the number if a reader that stores numbers as doubles would lose precision.</summary>
    public void Write(long value)
    {
        // 9007199254740993 (2^53 + 1) comes back from double as 9007199254740992, so it is quoted.
        // long.MaxValue is excluded by hand because it rounds up to 2^63, which does not fit a
        // long, and the cast back could wrongly look exact.
        var isExact = value != long.MaxValue && (long)(double)value == value;
        BeginValue(LongestNumber);
        if (!isExact)
        {
            _text[_length++] = (byte)'"';
        }

        Utf8Formatter.TryFormat(value, _text.AsSpan(_length), out var written);
        _length += written;
        if (!isExact)
        {
            _text[_length++] = (byte)'"';
        }
    }

    /// <summary>Writes the shortest text that round-trips, or null for NaN and infinity.</summary>
    public void Write(double value)
    {
        if (!double.IsFinite(value))
        {
            WriteNull();
            return;
        }

        BeginValue(LongestNumber);
        value.TryFormat(_text.AsSpan(_length), out var written, default, CultureInfo.InvariantCulture);
        _length += written;
    }

    /// <inheritdoc cref="Write(double)"/>
    public void Write(float value)
    {
        if (!float.IsFinite(value))
        {
            WriteNull();
            return;
        }

        // Formatting as float keeps 0.1f as 0.1; through double it would become
        // 0.10000000149011612.
        BeginValue(LongestNumber);
        value.TryFormat(_text.AsSpan(_length), out var written, default, CultureInfo.InvariantCulture);
        _length += written;
    }

    public void Write(string? value)
    {
        if (value == null)
        {
            WriteNull();
            return;
        }

        const int longestEscape = 6;
        BeginValue((value.Length * longestEscape) + 3);
        _text[_length++] = (byte)'"';
        foreach (var letter in value)
        {
            if (letter is >= ' ' and <= '~' and not '"' and not '\\' and not '<')
            {
                _text[_length++] = (byte)letter;
            }
            else
            {
                Escape(letter);
            }
        }

        _text[_length++] = (byte)'"';
    }

    /// <summary>Writes the member's name, or the number if the value has no name.</summary>
    public void WriteEnum<T>(T value)
        where T : struct, Enum
    {
        var name = value.ToString();
        // A value without a name prints as digits, so 7 is written as a number. A name such as
        // Level2 passes the digit test but fails to parse, and is written as text.
        if (char.IsAsciiDigit(name[^1]) && long.TryParse(name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
        {
            Write(number);
        }
        else
        {
            Write(name);
        }
    }

    public void WriteRecord(IJsonWritable? record)
    {
        if (record == null)
        {
            WriteNull();
            return;
        }

        BeginObject();
        record.WriteMembers(this);
        EndObject();
    }

    public void WriteMap<T>(SlotMap<string, T>? map, Action<JsonWriter, T> writeValue)
    {
        if (map == null)
        {
            WriteNull();
            return;
        }

        BeginObject();
        foreach (var (name, value) in map)
        {
            Name(name);
            // The callback must write exactly one value, as its name and colon are already in the
            // buffer.
            writeValue(this, value);
        }

        EndObject();
    }

    public void WriteList<T>(IReadOnlyList<T>? list, Action<JsonWriter, T> writeElement)
    {
        if (list == null)
        {
            WriteNull();
            return;
        }

        BeginArray();
        for (var index = 0; index < list.Count; index++)
        {
            writeElement(this, list[index]);
        }

        EndArray();
    }

    /// <summary>Writes any plain class, as <see cref="Json"/> does.</summary>
    public void WriteObject(object? value) => Json.Write(this, value);

    private void Begin(char bracket)
    {
        // Counted before the bracket is written: the 101st level throws, where a reference cycle
        // would otherwise recurse until the stack overflows.
        if (++_depth > MaxDepth)
        {
            throw new InvalidOperationException($"The objects to write are nested deeper than {MaxDepth} levels");
        }

        BeginValue(1);
        _text[_length++] = (byte)bracket;
    }

    private void End(char bracket)
    {
        _depth--;
        // A closing bracket bypasses BeginValue, which would put a comma before it.
        Add((byte)bracket);
    }

    private void WritePlain(ReadOnlySpan<byte> text)
    {
        BeginValue(text.Length);
        text.CopyTo(_text.AsSpan(_length));
        _length += text.Length;
    }

    /// <summary>The previous character determines whether a comma is needed.</summary>
    private void BeginValue(int room)
    {
        Reserve(room + 1);
        // In [1,2] the 1 follows a bracket and gets no comma, while the 2 follows a digit and gets
        // one. Brackets or colons inside strings cannot mislead this test, since a finished string
        // ends in a quote.
        if (_length > 0 && _text[_length - 1] is not ((byte)'{' or (byte)'[' or (byte)':'))
        {
            _text[_length++] = (byte)',';
        }
    }

    private void Add(byte letter)
    {
        Reserve(1);
        _text[_length++] = letter;
    }

    private void Reserve(int room)
    {
        if (_text.Length - _length < room)
        {
            Array.Resize(ref _text, Math.Max(_text.Length * 2, _length + room));
        }
    }

    private void Escape(char letter)
    {
        var shortForm = letter switch
        {
            '"' or '\\' => letter,
            '\b' => 'b',
            '\t' => 't',
            '\n' => 'n',
            '\f' => 'f',
            '\r' => 'r',
            _ => '\0',
        };
        _text[_length++] = (byte)'\\';
        if (shortForm != '\0')
        {
            _text[_length++] = (byte)shortForm;
            return;
        }

        _text[_length++] = (byte)'u';
        Utf8Formatter.TryFormat((ushort)letter, _text.AsSpan(_length), out var written, new('X', 4));
        _length += written;
    }
}
