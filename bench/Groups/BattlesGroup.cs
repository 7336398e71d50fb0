/*
 * Measures how many ability commands the simulation carries out per second of CPU time, and how
 * much it allocates for each. One BattlePlayer plays a fixed number of battles to warm up and to
 * give a checksum, then goes on in blocks until the time is used up.
 */
using System.Diagnostics;
using Simulation;
using Simulation.Battles;

namespace Bench.Groups;

internal sealed class BattlesGroup : IGroup
{
    private const int WarmUpBattles = 10_000;
    private const double Seconds = 10;

    public string Name => "battles";

    public string Measures => "whole battles of the content by commands alone, without saving";

    public void Run(Figures figures)
    {
        var player = new BattlePlayer(DesignArchive.Read("en"), seed: 1, hasSandbox: false);
        for (var battle = 0; battle < WarmUpBattles; battle++)
        {
            player.Play();
        }

        // The same battles on every machine, however many it plays in the time.
        figures.Note($"checksum of {WarmUpBattles} battles", $"{player.Checksum:x16}");

        // CPU time rather than wall time, because other processes may share the processor.
        using var process = Process.GetCurrentProcess();
        // The turns and bytes hold the starting values until the loop is over, then the
        // differences. With 200,000 turns before and 900,000 after 10 seconds, the rate is 70,000.
        var (battles, turns, bytes, start) = (0, player.Turns, GC.GetAllocatedBytesForCurrentThread(), process.TotalProcessorTime);
        var seconds = 0.0;
        while (seconds < Seconds)
        {
            // Reading the process times is slow beside a battle, so it happens once in 100
            // battles. The overshoot does no harm, as the rates divide by the time really used.
            for (var end = battles + 100; battles < end; battles++)
            {
                player.Play();
            }

            process.Refresh();
            seconds = (process.TotalProcessorTime - start).TotalSeconds;
        }

        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        turns = player.Turns - turns;
        figures.AtLeast("ability commands", Math.Round(turns / seconds), "a second", 55_000);
        figures.AtLeast("ability commands, as we would like them", Math.Round(turns / seconds), "a second", 170_000);
        figures.Note("battles", $"{battles / seconds:0} a second");
        figures.Note("garbage of a command", $"{(double)bytes / turns:0} bytes");
    }
}
