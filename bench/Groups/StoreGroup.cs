using System.Diagnostics;
using Engine.Storage;

namespace Bench.Groups;

internal sealed class StoreGroup : IGroup
{
    private const int Writes = 500;

    public string Name => "store";

    public string Measures => "how long a frame waits for the player's state to be stored";

    public void Run(Figures figures)
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        using (var store = PreferenceStore.TryOpen(folder)!)
        {
            var times = Enumerable.Range(0, Writes).Select(number => Write(store, number)).Skip(Writes / 10).Order().ToList();
            figures.AtMost("write of 100 KB, median", times[times.Count / 2], "ms", 1);
            figures.AtMost("write of 100 KB, 99 of 100", times[times.Count * 99 / 100], "ms", 1);
        }

        Directory.Delete(folder, recursive: true);
    }

    private static double Write(PreferenceStore store, int number)
    {
        var state = number + new string('x', 100_000);
        var start = Stopwatch.GetTimestamp();
        store.SetText("state", state);
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        // As often as the game does it at most: between frames.
        Thread.Sleep(4);
        return time;
    }
}
