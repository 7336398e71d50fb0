/*
 * Measures the overhead of the rule engine around a small fixed set of writes, once as a client
 * command and once as a preview that is rolled back. `Run` builds a client state with one unit,
 * times commands on it, then lays an emulated state with its own journal over it and times
 * previews there. Both go through `Write` and `Measure`, so their figures rest on the same work.
 * `Host` supplies the surroundings that commands need and does nothing in its callbacks.
 */
using System.Diagnostics;
using RiziVuder.Client.Internal.State;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace Bench.Groups;

internal sealed class JournalGroup : IGroup
{
    private const double Seconds = 2;

    public string Name => "journal";

    public string Measures => "what a command and a preview cost besides their rules";

    public void Run(Figures figures)
    {
        var host = new Host();
        var factory = new Internal_IStateFactory();
        var state = new Internal_StateData();
        state.InitData(host.Changes, new InternalAccessors(new LogicData(isServer: false, isEmulate: false), factory));
        ((IStateAreas)state).UnitsState.Units.Add(factory.CreateUnit(1001));
        // Commands and previews hide a failing rule, so run it once directly.
        Write(state, 0);
        // Clears what the direct write left in the storage, so that the first measured command
        // starts without it.
        host.Changes.ApplyAndClear();
        var command = Measure(value => host.Commands.Run(state, value));
        figures.AtLeast("commands with ten writes, change strings and MD5", Math.Round(1 / command.Seconds), "a second", 150_000);

        var journal = new ChangeStorage(new LogicData(isServer: false, isEmulate: true), null);
        var sandbox = new Emulate_StateData();
        var sandboxFactory = new Emulate_IStateFactory(factory, journal);
        sandbox.InitData(state, new InternalAccessors(new LogicData(isServer: false, isEmulate: true), sandboxFactory), journal);
        Write(sandbox, 0);
        journal.BackState();
        var previews = new Previews();
        // The roll-back is part of the measured step: without it, the journal would carry the
        // changes of one preview into the next.
        var preview = Measure(value =>
        {
            previews.Run(sandbox, value);
            journal.BackState();
        });
        figures.AtMost("preview with ten writes and its roll-back", preview.Seconds * 1e6, "µs", 2);
        figures.AtMost("garbage of a preview", preview.Bytes, "bytes", 100);
    }

    /// <summary>
    /// Makes ten writes: four on the unit, one each for level and stage, and four scorers. The
    /// figures' names state this number. It needs a unit at index 0, which `Run` adds beforehand.
    /// </summary>
    private static void Write(IStateAreas state, int value)
    {
        var unit = state.UnitsState.Units[0];
        unit.CurrentHp = value / 3f;
        unit.Exp = value;
        unit.Reserve = value % 2 == 0;
        unit.Buffs[7] = value;
        state.PlayerState.Level = value;
        state.ExplorerState.StageId = value;
        for (var scorer = 1; scorer <= 4; scorer++)
        {
            state.ScorersState.Values[scorer] = value;
        }
    }

    /// <summary>
    /// Returns seconds and allocated bytes for a single run, averaged over about `Seconds` of
    /// running after 50,000 runs of warm-up. The count goes on from the warm-up, so `run` gets a
    /// new value each time.
    /// </summary>
    private static (double Seconds, double Bytes) Measure(Action<int> run)
    {
        var count = 0;
        for (; count < 50_000; count++)
        {
            run(count);
        }

        var start = count;
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var clock = Stopwatch.StartNew();
        while (clock.Elapsed.TotalSeconds < Seconds)
        {
            // Runs go in batches of 100, so that reading the clock hardly weighs on them. The last
            // batch may end after the limit, hence the division by the real time and count:
            // 300,000 runs in 2 seconds give 150,000 a second.
            for (var end = count + 100; count < end; count++)
            {
                run(count);
            }
        }

        var seconds = clock.Elapsed.TotalSeconds;
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        return (seconds / (count - start), (double)bytes / (count - start));
    }

    private sealed class Host : ICommandStorage
    {
        public Host()
        {
            // Has to be set before `Commands`, which takes it in its constructor.
            Changes = new(new LogicData(isServer: false, isEmulate: false), this);
            Commands = new(Changes, LogicInitData.Builder.CreateClient(this).Build());
        }

        public ChangeStorage Changes { get; }

        public Commands Commands { get; }

        public ILogicStorage Storage => null!;

        public long Now => 0;

        /// <summary>
        /// Drops the command, so the figure holds the work of building it but not of storing it.
        /// </summary>
        public void SaveCommand(CommandData data, string[]? stateChanges, bool hasStateChanges)
        {
        }

        public void ChangeServerState()
        {
        }

        public void PreCommand()
        {
        }
    }

    private sealed class Commands(ChangeStorage changes, LogicInitData data) : BaseClientCommands(changes, data)
    {
        public void Run(IStateAreas state, int value) => Run("Write", () => Write(state, value), value);
    }

    private sealed class Previews() : BaseEmulateCommands(LogicInitData.Builder.CreateEmulate(null!).Build())
    {
        /// <summary>
        /// The lambda captures both arguments, so each call allocates for it, and that counts in
        /// the garbage of a preview.
        /// </summary>
        public void Run(IStateAreas state, int value) => Run(() => Write(state, value));
    }
}
