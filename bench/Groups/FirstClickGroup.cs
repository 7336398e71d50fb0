using System.Diagnostics;

namespace Bench.Groups;

/// <summary>A click at once after the start, when nothing is prepared. It has to be the first one of its process.</summary>
internal sealed class FirstClickGroup : IGroup
{
    // The window with the longest frame.
    private const string Control = "travellers";

    public string Name => "first-click";

    public string Measures => "the longest frame of a window that is opened at once after the start";

    /// <summary>Runs the group in a process of its own, which prints its figure.</summary>
    public static void RunApart()
    {
        using var process = Process.Start(Workers.Self("first-click"))!;
        process.WaitForExit();
        if (process.ExitCode != 0)
        {
            throw new InvalidOperationException($"'first-click' ended with {process.ExitCode}");
        }
    }

    public void Run(Figures figures)
    {
        var (window, player, meter) = WindowsGroup.Start();
        using (window)
        using (player)
        {
            var longest = WindowsGroup.Click(player, meter, Control);
            figures.Note($"longest frame when a window opens at once after the start ({Control})", $"{longest.WholeMilliseconds:0.#} ms (own work {longest.OwnMilliseconds:0.#})");
        }
    }
}
