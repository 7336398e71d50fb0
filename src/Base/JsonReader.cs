using System.Buffers;
using System.Globalization;
using System.Text;
using System.Text.Unicode;

namespace Base;

/// <summary>A class that reads its own fields from JSON.</summary>
public interface IJsonReadable
{
    /// <summary>Calls <see cref="JsonReader.NextMember"/> until it returns false and reads each member's value.</summary>
    void ReadMembers(JsonReader reader);
}

/// <summary>
/// A forward-only reader over the UTF-8 bytes of one JSON document. The caller requests the type it expects; any other
/// input throws a <see cref="JsonFormatException"/> with the line and path.
/// </summary>
/// <remarks>
/// <code>
/// while (reader.NextMember())
/// {
///     switch (Names.Find(reader.Name))
///     {
///         case 0: _level = reader.ReadInt(); break;
///         case 1: _target = reader.ReadRecord&lt;Target>(); break;
///         default: reader.Skip(); break;
///     }
/// }
/// </code>
/// </remarks>
public sealed class JsonReader
{
    private const int LongestExactFloat = 7;
    private const int LongestExactDouble = 15;

    private static readonly SearchValues<byte> EndsOfPlainText =
        SearchValues.Create([.. Enumerable.Range(0, 32).Select(code => (byte)code), (byte)'"', (byte)'\\']);

    private static readonly double[] PowersOfTen = [.. Enumerable.Range(0, LongestExactDouble + 1).Select(power => Math.Pow(10, power))];

    private readonly byte[] _text;
    private readonly int _end;
    private int _at;
    private int _nameStart;
    private int _nameEnd;
    private byte[]? _unescapedName;
    private bool _isFirst;
    private StringBuilder? _unescaped;
    private Stack<bool>? _skippedObjects;

    public JsonReader(byte[] utf8)
        : this(utf8, utf8.Length)
    {
    }

    /// <summary>Reads only the first <paramref name="length"/> bytes, for a buffer that is longer than its text.</summary>
    public JsonReader(byte[] utf8, int length)
    {
        _text = utf8;
        _end = length;
        _at = utf8.AsSpan(0, length).StartsWith("\uFEFF"u8) ? 3 : 0;
    }

    /// <summary>Reset this to the start of a value to read that value again.</summary>
    public int Position
    {
        get => _at;
        set => _at = value;
    }

    /// <summary>The name of the current member; valid only until the next call.</summary>
    public ReadOnlySpan<byte> Name => _unescapedName ?? _text.AsSpan(_nameStart, _nameEnd - _nameStart);

    public string NameText => Encoding.UTF8.GetString(Name);

    /// <summary>Consumes the next value if it is null.</summary>
    public bool ReadNull()
    {
        if (Peek() != 'n')
        {
            return false;
        }

        TakeWord("null"u8);
        return true;
    }

    public void BeginObject() => Begin('{', "an object");

    /// <summary>Advances to the next member's value; returns false at the end of the object.</summary>
    public bool NextMember()
    {
        if (!Next('}'))
        {
            return false;
        }

        TakeName();
        return true;
    }

    public void BeginArray() => Begin('[', "an array");

    /// <summary>Advances to the next element; returns false at the end of the array.</summary>
    public bool NextElement() => Next(']');

    public int ReadInt()
    {
        var start = _at;
        var value = ReadLong();
        if (value != (int)value)
        {
            throw ErrorAt(start, $"{value} does not fit into 32 bits");
        }

        return (int)value;
    }

    /// <summary>Also accepts a quoted number, which is how large numbers are written. Reads null as 0.</summary>
    public long ReadLong()
    {
        var first = Peek();
        var at = _at;
        var isNegative = first == '-';
        if (isNegative)
        {
            at++;
        }

        var firstDigit = at;
        var value = 0L;
        while (at < _end && (uint)(_text[at] - '0') <= 9)
        {
            value = (value * 10) + (_text[at] - '0');
            at++;
        }

        // Eighteen digits always fit in a long. Other forms take the slow path.
        var isPlain = at - firstDigit is > 0 and <= 18
            && (_text[firstDigit] != '0' || at == firstDigit + 1)
            && (at == _end || _text[at] is not ((byte)'.' or (byte)'e' or (byte)'E'));
        if (!isPlain)
        {
            return ReadRareLong(first);
        }

        _at = at;
        return isNegative ? -value : value;
    }

    /// <summary>Reads null as 0.</summary>
    public double ReadDouble()
    {
        var start = SkipBlanks();
        if (!TryTakeNumber(LongestExactDouble, out var digits, out var decimals, out var number))
        {
            return Rare(start, number, double.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && double.IsFinite(value), value);
        }

        // Both are exact, so the quotient is the nearest double.
        return digits / PowersOfTen[decimals];
    }

    /// <summary>Reads null as 0.</summary>
    public float ReadFloat()
    {
        var start = SkipBlanks();
        if (!TryTakeNumber(LongestExactFloat, out var digits, out var decimals, out var number))
        {
            return Rare(start, number, float.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value), value);
        }

        return (float)digits / (float)PowersOfTen[decimals];
    }

    /// <summary>Reads null as false.</summary>
    public bool ReadBool()
    {
        switch (Peek())
        {
            case 't':
                TakeWord("true"u8);
                return true;
            case 'f':
                TakeWord("false"u8);
                return false;
            case 'n':
                TakeWord("null"u8);
                return false;
            default:
                throw Expected("true or false");
        }
    }

    public string? ReadString()
    {
        if (ReadNull())
        {
            return null;
        }

        return Peek() == '"' ? TakeString() : throw Expected("a text");
    }

    /// <summary>Reads an enum member by name or number; reads null as 0.</summary>
    public T ReadEnum<T>()
        where T : struct, Enum
    {
        if (Peek() != '"')
        {
            return JsonEnum<T>.FromNumber(ReadInt());
        }

        var start = _at;
        TakeName(isMember: false);
        return JsonEnum<T>.TryParse(Name, out var value) ? value : throw ErrorAt(start, $"{typeof(T).Name} has no member \"{NameText}\"");
    }

    /// <summary>Reads an object into a new <typeparamref name="T"/>, or returns null for null. Objects may nest to any depth.</summary>
    public T? ReadRecord<T>()
        where T : class, IJsonReadable, new()
    {
        if (ReadNull())
        {
            return null;
        }

        BeginObject();
        var record = new T();
        DeepCall.Run((record, this), static call => call.record.ReadMembers(call.Item2));
        return record;
    }

    /// <summary>
    /// Reads an object as a map, or returns null for null. If a name appears twice, the later value wins. A null value counts as absent.
    /// </summary>
    public SlotMap<string, T>? ReadMap<T>(Func<JsonReader, T> readValue)
    {
        if (ReadNull())
        {
            return null;
        }

        var map = new SlotMap<string, T>();
        BeginObject();
        while (NextMember())
        {
            var name = NameText;
            if (!ReadNull())
            {
                map[name] = readValue(this);
            }
        }

        return map;
    }

    public List<T>? ReadList<T>(Func<JsonReader, T> readElement)
    {
        if (ReadNull())
        {
            return null;
        }

        var list = new List<T>();
        BeginArray();
        while (NextElement())
        {
            list.Add(readElement(this));
        }

        return list;
    }

    /// <summary>Like <see cref="ReadList"/>, but null elements count as absent.</summary>
    public List<T>? ReadFullList<T>(Func<JsonReader, T> readElement)
    {
        if (ReadNull())
        {
            return null;
        }

        var list = new List<T>();
        BeginArray();
        while (NextElement())
        {
            if (!ReadNull())
            {
                list.Add(readElement(this));
            }
        }

        return list;
    }

    /// <summary>Returns the first character of the next value: '{', '[', '"', 't', 'f', 'n' or the start of a number.</summary>
    public char Peek() => SkipBlanks() < _end ? (char)_text[_at] : '\0';

    /// <summary>Skips the next value of any type.</summary>
    public void Skip()
    {
        var objects = _skippedObjects ??= new();
        while (true)
        {
            var next = Peek();
            if (next is '{' or '[')
            {
                Begin(next, "a value");
                objects.Push(next == '{');
            }
            else
            {
                SkipPlain(next);
            }

            while (true)
            {
                if (objects.Count == 0)
                {
                    return;
                }

                if (objects.Peek() ? NextMember() : NextElement())
                {
                    break;
                }

                objects.Pop();
            }
        }
    }

    /// <summary>Throws if anything follows the document's root value.</summary>
    public void End()
    {
        if (SkipBlanks() < _end)
        {
            throw Expected("the end");
        }
    }

    /// <summary>Creates an exception located at the next value.</summary>
    public JsonFormatException Error(string problem) => ErrorAt(_at, problem);

    private JsonFormatException ErrorAt(int position, string problem) => JsonFormatException.At(_text.AsSpan(0, _end), position, problem);

    private JsonFormatException Expected(string what)
    {
        if (SkipBlanks() == _end)
        {
            return Error($"expected {what}, found the end of the text");
        }

        var rest = _text.AsSpan(_at, Math.Min(_end - _at, 20));
        var length = rest.IndexOfAny(",}]\r\n"u8);
        return Error($"expected {what}, found {Encoding.UTF8.GetString(length > 0 ? rest[..length] : rest)}");
    }

    private int SkipBlanks()
    {
        var at = _at;
        while (at < _end && _text[at] is (byte)' ' or (byte)'\n' or (byte)'\r' or (byte)'\t')
        {
            at++;
        }

        return _at = at;
    }

    private void Begin(char bracket, string what)
    {
        if (Peek() != bracket)
        {
            throw Expected(what);
        }

        _at++;
        _isFirst = true;
    }

    private bool Next(char closing)
    {
        var next = Peek();
        var isFirst = _isFirst;
        _isFirst = false;
        if (next == closing)
        {
            _at++;
            return false;
        }

        if (isFirst)
        {
            return true;
        }

        if (next != ',')
        {
            throw Expected($"a comma or {closing}");
        }

        _at++;
        return true;
    }

    private void TakeWord(ReadOnlySpan<byte> word)
    {
        if (!_text.AsSpan(_at, _end - _at).StartsWith(word))
        {
            throw Expected(Encoding.UTF8.GetString(word));
        }

        _at += word.Length;
    }

    private void TakeName(bool isMember = true)
    {
        if (Peek() != '"')
        {
            throw Expected("a name in quotes");
        }

        var start = _at + 1;
        var at = start;
        while (at < _end && _text[at] is not (byte)'"' and not (byte)'\\' and >= 32)
        {
            at++;
        }

        if (at < _end && _text[at] == '"')
        {
            (_nameStart, _nameEnd, _unescapedName) = (start, at, null);
            _at = at + 1;
        }
        else
        {
            _unescapedName = Encoding.UTF8.GetBytes(TakeString());
        }

        if (!isMember)
        {
            return;
        }

        if (Peek() != ':')
        {
            throw Expected("a colon");
        }

        _at++;
    }

    private string TakeString()
    {
        var start = _at + 1;
        var length = _text.AsSpan(start, _end - start).IndexOfAny(EndsOfPlainText);
        if (length < 0 || _text[start + length] != '"')
        {
            return TakeEscapedString();
        }

        var plain = _text.AsSpan(start, length);
        var text = Encoding.UTF8.GetString(plain);
        // The replacement character comes either from invalid UTF-8 or from the text itself.
        if (text.Contains('\uFFFD') && !Utf8.IsValid(plain))
        {
            throw Error("the text is not valid UTF-8");
        }

        _at = start + length + 1;
        return text;
    }

    private string TakeEscapedString()
    {
        var text = (_unescaped ??= new()).Clear();
        var at = _at + 1;
        while (true)
        {
            var length = _text.AsSpan(at, _end - at).IndexOfAny(EndsOfPlainText);
            if (length < 0)
            {
                throw Error("the string has no closing quote");
            }

            var plain = _text.AsSpan(at, length);
            if (!Utf8.IsValid(plain))
            {
                throw Error("the text is not valid UTF-8");
            }

            text.Append(Encoding.UTF8.GetString(plain));
            at += length;
            if (_text[at] == '"')
            {
                _at = at + 1;
                return text.ToString();
            }

            if (_text[at] != '\\')
            {
                throw ErrorAt(at, "unescaped control character or line break in a string");
            }

            text.Append(Unescape(ref at));
        }
    }

    private char Unescape(ref int at)
    {
        var letter = at + 1 < _end ? _text[at + 1] : 0;
        at += 2;
        switch (letter)
        {
            case '"' or '\\' or '/':
                return (char)letter;
            case 'b':
                return '\b';
            case 'f':
                return '\f';
            case 'n':
                return '\n';
            case 'r':
                return '\r';
            case 't':
                return '\t';
            case 'u' when at + 4 <= _end && ushort.TryParse(_text.AsSpan(at, 4), NumberStyles.AllowHexSpecifier, null, out var code):
                at += 4;
                return (char)code;
            default:
                throw ErrorAt(at - 2, "invalid escape sequence");
        }
    }

    /// <summary>Reads a short plain number as digits and a decimal count; otherwise returns false and the number's text.</summary>
    private bool TryTakeNumber(int longest, out long digits, out int decimals, out ReadOnlySpan<byte> number)
    {
        digits = 0;
        number = default;
        var at = _at;
        var isNegative = at < _end && _text[at] == '-';
        if (isNegative)
        {
            at++;
        }

        var start = at;
        var point = -1;
        for (; at < _end; at++)
        {
            var letter = _text[at];
            if ((uint)(letter - '0') <= 9)
            {
                digits = (digits * 10) + (letter - '0');
            }
            else if (letter == '.' && point < 0)
            {
                point = at;
            }
            else
            {
                break;
            }
        }

        var whole = (point < 0 ? at : point) - start;
        decimals = point < 0 ? 0 : at - point - 1;
        var isShort = whole > 0 && (whole == 1 || _text[start] != '0') && decimals != 0 == point >= 0 && whole + decimals <= longest
            && (at == _end || _text[at] is not ((byte)'e' or (byte)'E' or (byte)'.'))
            // Negative zero is a distinct value.
            && !(isNegative && digits == 0);
        if (!isShort)
        {
            number = TakeRareNumber();
            return false;
        }

        _at = at;
        digits = isNegative ? -digits : digits;
        return true;
    }

    private long ReadRareLong(char first)
    {
        var start = _at;
        var number = TakeRareNumber();
        if (first == 'n')
        {
            return 0;
        }

        if (long.TryParse(number, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value))
        {
            return value;
        }

        var isWhole = decimal.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out var wide)
            && decimal.IsInteger(wide) && wide is >= long.MinValue and <= long.MaxValue;
        return isWhole ? (long)wide : throw ErrorAt(start, $"expected a whole number, found {Encoding.UTF8.GetString(number)}");
    }

    private T Rare<T>(int start, ReadOnlySpan<byte> number, bool isNumber, T value)
        where T : struct
    {
        if (number.IsEmpty && _text[start] == 'n')
        {
            return default;
        }

        return isNumber ? value : throw ErrorAt(start, $"expected a number, found {Encoding.UTF8.GetString(number)}");
    }

    /// <summary>Returns the text of a plain or quoted number; empty for null.</summary>
    private ReadOnlySpan<byte> TakeRareNumber()
    {
        switch (Peek())
        {
            case 'n':
                TakeWord("null"u8);
                return default;
            case '"':
                TakeName(isMember: false);
                return Name;
            default:
                var start = _at;
                TakeNumber();
                return _text.AsSpan(start, _at - start);
        }
    }

    private void TakeNumber()
    {
        var at = _at;
        if (at < _end && _text[at] == '-')
        {
            at++;
        }

        var whole = at;
        var isNumber = TakeDigits(ref at) && (_text[whole] != '0' || at == whole + 1);
        if (at < _end && _text[at] == '.')
        {
            at++;
            isNumber &= TakeDigits(ref at);
        }

        if (at < _end && _text[at] is (byte)'e' or (byte)'E')
        {
            at++;
            if (at < _end && _text[at] is (byte)'+' or (byte)'-')
            {
                at++;
            }

            isNumber &= TakeDigits(ref at);
        }

        if (!isNumber)
        {
            throw Expected("a number");
        }

        _at = at;
    }

    private bool TakeDigits(ref int at)
    {
        var start = at;
        while (at < _end && (uint)(_text[at] - '0') <= 9)
        {
            at++;
        }

        return at > start;
    }

    private void SkipPlain(char next)
    {
        switch (next)
        {
            case '"':
                TakeName(isMember: false);
                break;
            case 't' or 'f' or 'n':
                ReadBool();
                break;
            default:
                TakeNumber();
                break;
        }
    }
}
