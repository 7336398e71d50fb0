using System.Globalization;
using System.Numerics;
using Engine.Loop;
using Harness;

namespace Preview;

/// <summary>The words of the command line: options with two dashes and a value each, and the rest in its order.</summary>
internal sealed class PreviewArguments
{
    private readonly Dictionary<string, string> _options = [];
    private readonly List<string> _words = [];

    public PreviewArguments(IEnumerable<string> words)
    {
        string? option = null;
        foreach (var word in words)
        {
            if (option != null)
            {
                _options[option] = word;
                option = null;
            }
            else if (word.StartsWith("--"))
            {
                option = word[2..];
            }
            else
            {
                _words.Add(word);
            }
        }

        Fault = option != null ? $"--{option} needs a value" : _words.Count == 0 ? "Nothing says where to write the picture" : null;
    }

    public string? Fault { get; }

    /// <summary>All words but the file to write.</summary>
    public IReadOnlyList<string> Words => _words[..^1];

    public string Output => _words[^1];

    public string? this[string option] => _options.GetValueOrDefault(option);

    public float Number(string option, float otherwise) => this[option] is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : otherwise;

    /// <summary>The size of the view, in units.</summary>
    public Vector2 Size => ReadSize(this["size"] ?? "1920x1080");

    public float Scale => Number("scale", 1);

    public string Language => this["lang"] ?? "ru";

    public NamedPlayer Player => Enum.Parse<NamedPlayer>(this["player"] ?? "midgame", ignoreCase: true);

    /// <summary>Starts the real game for the chosen player. Its errors are printed and fail the preview, but the picture is still written.</summary>
    public OffscreenGame StartGame(bool downloadsBundles = false)
    {
        var options = new GameOptions(Player, Language) { Size = Size * Scale, PrepareDesign = Steps.FindDesignChange(Words) };
        var game = OffscreenGame.Start(downloadsBundles ? options with { DownloadsBundles = true } : options);
        game.Log.Expect("");
        EngineLog.ConsoleOutput = ConsoleOutput.Warnings;
        return game;
    }

    public static Vector2 ReadSize(string text)
    {
        var sides = text.Split('x');
        return new Vector2(int.Parse(sides[0], CultureInfo.InvariantCulture), int.Parse(sides[1], CultureInfo.InvariantCulture));
    }
}
