using System.Text;
using SkiaSharp;

namespace Engine.Text;

/// <summary>
/// The tags that texts may hold: <c>&lt;color=#FFD98A&gt;</c>, <c>&lt;b&gt;</c>, <c>&lt;u&gt;</c>, <c>&lt;link=id&gt;</c>, each with its end,
/// and <c>&lt;sprite=picture&gt;</c>. Anything else between such brackets is text.
/// </summary>
internal static class Markup
{
    public const char Sprite = '￼';

    /// <summary>Returns the text without its tags and fills the list with its spans, each from a character up to the next span.</summary>
    public static string Read(string text, List<Span> spans)
    {
        spans.Clear();
        spans.Add(default);
        if (!text.Contains('<'))
        {
            return text;
        }

        var open = new Stack<Span>();
        var plain = new StringBuilder(text.Length);
        var at = 0;
        while (at < text.Length)
        {
            var end = text[at] == '<' ? text.IndexOf('>', at) : -1;
            if (end < 0 || !ReadTag(text.AsSpan(at + 1, end - at - 1), plain, spans, open))
            {
                plain.Append(text[at++]);
                continue;
            }

            at = end + 1;
        }

        return plain.ToString();
    }

    private static bool ReadTag(ReadOnlySpan<char> tag, StringBuilder plain, List<Span> spans, Stack<Span> open)
    {
        if (tag is "/color" or "/b" or "/u" or "/link")
        {
            if (!open.TryPop(out var outer))
            {
                return false;
            }

            Begin(outer, plain, spans);
            return true;
        }

        var current = spans[^1];
        var split = tag.IndexOf('=');
        var (name, value) = split < 0 ? (tag.ToString(), "") : (tag[..split].ToString(), tag[(split + 1)..].Trim('"').ToString());
        if (name == "sprite" && value.Length > 0)
        {
            Begin(current with { Sprite = value }, plain, spans);
            plain.Append(Sprite);
            Begin(current, plain, spans);
            return true;
        }

        Span? opened = name switch
        {
            "color" when ColorNames.TryRead(value, out var color) => current with { Color = color },
            "b" => current with { IsBold = true },
            "u" => current with { IsUnderlined = true },
            "link" when value.Length > 0 => current with { Link = value },
            _ => null,
        };
        if (opened is not { } span)
        {
            return false;
        }

        open.Push(current);
        Begin(span, plain, spans);
        return true;
    }

    private static void Begin(Span span, StringBuilder plain, List<Span> spans)
    {
        span = span with { Start = plain.Length };
        if (spans[^1].Start == plain.Length)
        {
            spans[^1] = span;
        }
        else
        {
            spans.Add(span);
        }
    }
}

internal readonly record struct Span(int Start, SKColor? Color, bool IsBold, bool IsUnderlined, string? Link, string? Sprite);
