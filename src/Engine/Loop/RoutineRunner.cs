namespace Engine.Loop;

/// <summary>Keeps the waiting coroutines, in the order in which they began to wait.</summary>
internal sealed class RoutineRunner(GameTime time)
{
    private readonly List<(Routine Routine, int WaitNumber)> _inFrame = [];
    private readonly List<(Routine Routine, int WaitNumber)> _atItsEnd = [];

    public GameTime Time => time;

    public void Add(Routine routine, bool waitsForEndOfFrame) =>
        (waitsForEndOfFrame ? _atItsEnd : _inFrame).Add((routine, routine.WaitNumber));

    public void RunFrame() => Run(_inFrame);

    public void RunEndOfFrame() => Run(_atItsEnd);

    // Coroutines that start waiting during this pass are appended and checked in the next one.
    private static void Run(List<(Routine Routine, int WaitNumber)> waiting)
    {
        var count = waiting.Count;
        var kept = 0;
        for (var index = 0; index < count; index++)
        {
            var entry = waiting[index];
            if (entry.WaitNumber == entry.Routine.WaitNumber && !entry.Routine.TryStep())
            {
                waiting[kept++] = entry;
            }
        }

        waiting.RemoveRange(kept, count - kept);
    }
}
