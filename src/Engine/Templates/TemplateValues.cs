using System.Globalization;
using System.Numerics;
using System.Reflection;
using Engine.Assets;
using Engine.Canvas;
using Engine.Text;
using SkiaSharp;

namespace Engine.Templates;

/// <summary>Reads the values of attributes that name nothing else in the template: numbers, colours, pictures.</summary>
internal sealed class TemplateValues
{
    private static readonly char[] Partings = [' ', ',', '\t', '\n', '\r'];

    private readonly IAssets _assets;
    private readonly Dictionary<Type, Func<string, object?>> _readers;
    private readonly Dictionary<(string Text, Type Type), object> _known = [];

    // Types without an asset loader, cached because detecting one throws an exception.
    private readonly HashSet<Type> _notAssets = [];

    public TemplateValues(IAssets assets)
    {
        _assets = assets;
        _readers = new Dictionary<Type, Func<string, object?>>
        {
            [typeof(string)] = text => text,
            [typeof(object)] = text => text,
            [typeof(bool)] = text => text switch { "yes" or "true" => true, "no" or "false" => false, _ => null },
            [typeof(int)] = text => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null,
            [typeof(Picture)] = text => assets.Has<Picture>(text) ? assets.Get<Picture>(text) : null,
            [typeof(Font)] = text => assets.Has<Font>(text) ? assets.Get<Font>(text) : null,
            [typeof(float)] = text => Number(text),
            [typeof(Vector2)] = text => Numbers(text) switch { [var all] => new Vector2(all), [var x, var y] => new Vector2(x, y), _ => null },
            [typeof(Vector3)] = text => Numbers(text) switch { [var x, var y] => new Vector3(x, y, 0), [var x, var y, var z] => new Vector3(x, y, z), _ => null },
            [typeof(SKSize)] = text => Numbers(text) is [var width, var height] ? new SKSize(width, height) : null,
            [typeof(SKPoint)] = text => Numbers(text) is [var x, var y] ? new SKPoint(x, y) : null,
            [typeof(SKColor)] = text => ColorNames.TryRead(text, out var color) ? color : null,
            [typeof(Edges)] = text => ReadEdges(text),
        };
    }

    /// <summary>Splits a text at spaces, or at commas where items contain spaces.</summary>
    public static string[] Items(string text) => text.Split(
        text.Contains(',') ? ',' : ' ',
        StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>Returns null and an error message when the text is not a valid value.</summary>
    public object? Read(string text, Type type, out string? fault)
    {
        fault = null;
        if (_known.TryGetValue((text, type), out var known))
        {
            return known;
        }

        var plainType = Nullable.GetUnderlyingType(type) ?? type;
        // The common types have readers of their own, which avoid reflection. A missing asset still gets its placeholder.
        var value = _readers.GetValueOrDefault(plainType)?.Invoke(text) ?? ReadOther(text, plainType, ref fault);
        if (value == null)
        {
            fault ??= $"'{text}' is not a valid {plainType.Name}";
        }
        else if (type.IsValueType)
        {
            _known[(text, type)] = value;
        }

        return value;
    }

    private object? ReadOther(string text, Type type, ref string? fault)
    {
        if (type.IsEnum)
        {
            // "top-left" reads better than "TopLeft".
            var name = text.Replace("-", "");
            if (!char.IsDigit(text[0]) && Enum.TryParse(type, name, ignoreCase: true, out var member))
            {
                return member;
            }

            fault = $"'{text}' is not a valid {type.Name}; expected one of {string.Join(", ", Enum.GetNames(type))}";
            return null;
        }

        if (type.GetMethod("Parse", BindingFlags.Static | BindingFlags.Public, [typeof(string), typeof(IFormatProvider)]) is { } parse)
        {
            try
            {
                return parse.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text, CultureInfo.InvariantCulture], null);
            }
            catch (Exception wrong) when (wrong is FormatException or OverflowException)
            {
                return null;
            }
        }

        return ReadAsset(text, type, ref fault);
    }

    private object? ReadAsset(string name, Type type, ref string? fault)
    {
        if (!type.IsClass || _notAssets.Contains(type))
        {
            return null;
        }

        try
        {
            if (!(bool)Call(nameof(IAssets.Has))!)
            {
                fault = $"unknown {type.Name} '{name}'";
            }

            // The placeholder shows where it is missing.
            return Call(nameof(IAssets.Get));
        }
        catch (InvalidOperationException)
        {
            _notAssets.Add(type);
            return null;
        }

        object? Call(string method) =>
            typeof(IAssets).GetMethod(method)!.MakeGenericMethod(type).Invoke(_assets, BindingFlags.DoNotWrapExceptions, null, [name], null);
    }

    internal static Edges? ReadEdges(string text) => Numbers(text) switch
    {
        [var all] => new Edges(all, all, all, all),
        [var sides, var ends] => new Edges(sides, ends, sides, ends),
        [var left, var top, var right, var bottom] => new Edges(left, top, right, bottom),
        _ => null,
    };

    private static object? Number(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;

    internal static float[]? Numbers(string text)
    {
        var parts = text.Split(Partings, StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        for (var index = 0; index < parts.Length; index++)
        {
            if (!float.TryParse(parts[index], CultureInfo.InvariantCulture, out numbers[index]))
            {
                return null;
            }
        }

        return numbers;
    }
}
