using System.Text;

namespace Base;

/// <summary>Thrown when a text is not valid JSON or does not have the expected structure.</summary>
public sealed class JsonFormatException : FormatException
{
    private JsonFormatException(int line, string path, string problem)
        : base($"line {line}: {(path.Length == 0 ? "" : path + ": ")}{problem}") => (Line, Path, Problem) = (line, path, problem);

    public int Line { get; }

    /// <summary>The path to the value, such as <c>offers[3].price</c>.</summary>
    public string Path { get; }

    public string Problem { get; }

    /// <summary>Computes the line and path only on failure: tracking them while reading would slow down every document.</summary>
    internal static JsonFormatException At(ReadOnlySpan<byte> text, int position, string problem)
    {
        var read = text[..Math.Min(position, text.Length)];
        return new(read.Count((byte)'\n') + 1, PathAtEnd(read), problem);
    }

    private static string PathAtEnd(ReadOnlySpan<byte> text)
    {
        // An object's path segment is the last name read; an array's is the number of commas.
        var steps = new List<(string? Name, int Index)>();
        var isName = false;
        for (var at = 0; at < text.Length; at++)
        {
            switch (text[at])
            {
                case (byte)'{':
                    steps.Add(("", 0));
                    isName = true;
                    break;
                case (byte)'[':
                    steps.Add((null, 0));
                    isName = false;
                    break;
                case (byte)'}' or (byte)']' when steps.Count > 0:
                    steps.RemoveAt(steps.Count - 1);
                    isName = false;
                    break;
                case (byte)',' when steps.Count > 0:
                    isName = steps[^1].Name != null;
                    steps[^1] = (steps[^1].Name, steps[^1].Index + 1);
                    break;
                case (byte)'"':
                    var start = at + 1;
                    for (at = start; at < text.Length && text[at] != '"'; at++)
                    {
                        at += text[at] == '\\' ? 1 : 0;
                    }

                    if (isName)
                    {
                        steps[^1] = (Encoding.UTF8.GetString(text[start..Math.Min(at, text.Length)]), 0);
                        isName = false;
                    }

                    break;
            }
        }

        var path = new StringBuilder();
        foreach (var (name, index) in steps)
        {
            path.Append(name == null ? $"[{index}]" : path.Length > 0 && name.Length > 0 ? "." + name : name);
        }

        return path.ToString();
    }
}
