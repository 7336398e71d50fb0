using System.Text.RegularExpressions;
using Client.Framework.Windows;

namespace Harness;

/// <summary>Counts what a play-through has reached: the windows that opened and the commands that changed the state.</summary>
public sealed partial class PlayTally
{
    private readonly SortedDictionary<string, int> _windows = [];
    private readonly SortedDictionary<string, int> _commands = [];
    private IProgressWindowData[] _open = [];
    private int _countedEntries;

    /// <summary>Openings by the name of the window's model.</summary>
    public IReadOnlyDictionary<string, int> Windows => _windows;

    public IReadOnlyDictionary<string, int> Commands => _commands;

    /// <summary>Counts what has happened since the last call.</summary>
    public void Update(OffscreenGame game)
    {
        var open = game.Services.Resolve<IGuiService>().Facade.LoadedWindows;
        Count(_windows, open.Except(_open).Select(window => window.Id.Name));
        _open = [.. open];

        var entries = game.Log.Entries;
        Count(_commands, entries.Skip(_countedEntries).Select(entry => CommandName().Match(entry.Text)).Where(name => name.Success).Select(name => name.Value));
        _countedEntries = entries.Count;
    }

    public override string ToString() => $"windows: {Describe(_windows)}\ncommands: {Describe(_commands)}";

    private static void Count(SortedDictionary<string, int> counts, IEnumerable<string> names)
    {
        foreach (var name in names)
        {
            counts[name] = counts.GetValueOrDefault(name) + 1;
        }
    }

    private static string Describe(SortedDictionary<string, int> counts) => string.Join(' ', counts.Select(one => $"{one.Key}={one.Value}"));

    [GeneratedRegex(@"(?<=Execute command = )\w+")]
    private static partial Regex CommandName();
}
