/*
 * Checks that sandbox collections mirror live ones, accept trial writes and can be rolled back.
 * Live collections record through _host.Changes; their sandbox twins are initialised from the live
 * Interface and keep undo steps in SandboxChanges, which BackState runs. Write applies the same
 * seeded operations to either set, and Describe turns a whole set into text for comparison.
 */
using TurnBasedLogic.Contracts.Collections;
using TurnBasedLogic.Core.Collections;

namespace Logic.Tests.Framework;

public class SandboxTests
{
    private readonly TestHost _host = new();
    private readonly StructLogicDictionary<int, int> _scorers = new(saveChanges: true);
    private readonly ValueLogicList<int> _turns = new();
    private readonly InternalLogicDictionary<int, Note, INote, INoteClient> _notes = new();
    private readonly InternalLogicList<Note, INote, INoteClient> _units = new();

    private readonly ValueEmulateDictionary<int, int> _sandboxScorers = new();
    private readonly ValueEmulateList<int> _sandboxTurns = new();
    private readonly InternalEmulateDictionary<int, SandboxNote, INote, INoteEmulate> _sandboxNotes = new();
    private readonly InternalEmulateList<SandboxNote, INote, INoteEmulate> _sandboxUnits = new();

    public SandboxTests()
    {
        _scorers.Init("s", _host.Changes, new Dictionary<string, int> { ["1"] = 10, ["2"] = 20 });
        _turns.Init("t", _host.Changes, [1, 2, 3]);
        _notes.Init("n", _host.Changes, new Dictionary<string, Note> { ["1"] = new() { Size = 1 } });
        _units.Init("u", _host.Changes, [new() { Size = 5 }, new()]);

        // The live collections must be initialised first, since the twins take their content from
        // Interface and follow later changes through it.
        _sandboxScorers.Init(_scorers.Interface, _host.SandboxChanges);
        _sandboxTurns.Init(_turns.Interface, _host.SandboxChanges);
        _sandboxNotes.Init(_notes.Interface, _host.SandboxChanges);
        _sandboxUnits.Init(_units.Interface, _host.SandboxChanges);
    }

    [Fact]
    public void LiveChangesAreFollowedAndSurviveRollback()
    {
        var previous = Describe(_sandboxScorers, _sandboxTurns, _sandboxNotes, _sandboxUnits);

        _host.Commands.Run(() => Write(_scorers, _turns, _notes, _units, seed: 1, steps: 100));
        // No sandbox write is pending, so the rollback must leave the mirrored changes alone.
        _host.SandboxChanges.BackState();

        var live = Describe(_scorers, _turns, _notes, _units);
        // Without this, the test would also pass if the 100 steps had changed nothing.
        Assert.NotEqual(previous, live);
        Assert.Equal(live, Describe(_sandboxScorers, _sandboxTurns, _sandboxNotes, _sandboxUnits));
    }

    [Fact]
    public void WritesMatchTheLiveStateAndRollBackCompletely()
    {
        // Live state carries over between seeds, so later rounds start from varied content. The
        // sandbox run comes first and is rolled back; the same seed applied to the live set from
        // the same start must then reach the previewed state.
        for (var seed = 0; seed < 50; seed++)
        {
            var live = Describe(_scorers, _turns, _notes, _units);

            _host.Sandbox.Run(() => Write(_sandboxScorers, _sandboxTurns, _sandboxNotes, _sandboxUnits, seed, steps: 30));
            var preview = Describe(_sandboxScorers, _sandboxTurns, _sandboxNotes, _sandboxUnits);
            _host.SandboxChanges.BackState();

            Assert.Empty(_host.SandboxLog.Lines);
            Assert.Equal(live, Describe(_scorers, _turns, _notes, _units));
            Assert.Equal(live, Describe(_sandboxScorers, _sandboxTurns, _sandboxNotes, _sandboxUnits));
            _host.Commands.Run(() => Write(_scorers, _turns, _notes, _units, seed, steps: 30));
            Assert.Equal(preview, Describe(_scorers, _turns, _notes, _units));
        }
    }

    [Fact]
    public void StoresACopyOfARecord()
    {
        var note = new Note { Size = 7 };
        _sandboxNotes[2] = note;
        _sandboxUnits.Add(note);
        // Changing the source after storing must not show through: both stored sizes stay 7. Index
        // 2 is the new unit, after the two from the constructor.
        note.Size = 8;

        Assert.Equal(7, _sandboxNotes[2].Size);
        Assert.Equal(7, _sandboxUnits[2].Size);
        IEmulateClientDictionary<int, INoteEmulate> client = _sandboxNotes;
        // Assigning one entry to another key copies as well, so the two keys do not share a
        // record.
        client[3] = client[2];
        Assert.NotSame(client[2], client[3]);
        Assert.Equal((7, 3), (client[3].Size, client.Count));

        _host.SandboxChanges.BackState();
        Assert.Equal([1], _sandboxNotes.Keys);
        Assert.Equal(2, _sandboxUnits.Count);
    }

    [Fact]
    public void ALiveChangeUnderAPendingWriteIsLostToTheRollback()
    {
        // This write saves 10 for undo. The live 12 then replaces the pending 11, but BackState
        // restores the saved 10, so the twin reads 10 while the live value is 12.
        _sandboxScorers[1] = 11;
        _host.Commands.Run(() => _scorers[1] = 12);
        Assert.Equal(12, _sandboxScorers[1]);

        _host.SandboxChanges.BackState();

        Assert.Equal(10, _sandboxScorers[1]);
    }

    [Fact]
    public void StopsFollowingAfterDispose()
    {
        _sandboxScorers.Dispose();
        _sandboxTurns.Dispose();

        _host.Commands.Run(() =>
        {
            _scorers[1] = 12;
            _turns.Clear();
        });

        // Both twins keep the values they had when disposed.
        Assert.Equal(10, _sandboxScorers[1]);
        Assert.Equal("1,2,3", _sandboxTurns.ToString());
    }

    [Fact]
    public void FailingUndoIsNotRetried()
    {
        var undone = new List<int>();
        _host.SandboxChanges.AddBackAction(() => undone.Add(1));
        _host.SandboxChanges.AddBackAction(() => throw new ArgumentException("undo"));
        _host.SandboxChanges.AddBackAction(() => undone.Add(3));

        // Undo runs newest first: 3 is added, then the throw ends the pass. The throwing action is
        // already dropped, so the second call goes on to add 1.
        Assert.Throws<ArgumentException>(_host.SandboxChanges.BackState);
        _host.SandboxChanges.BackState();

        Assert.Equal([3, 1], undone);
    }

    /// <summary>Makes the same random writes in either context.</summary>
    private static void Write(ILogicDictionary<int, int> scorers, ILogicList<int> turns, ILogicDictionary<int, INote> notes, ILogicList<INote> units, int seed, int steps)
    {
        // Two numbers are drawn per step whatever the state, so equal seeds and equal starting
        // content give the same operations. A case whose guard fails does nothing, which also
        // keeps key % Count from dividing by zero.
        var random = new Random(seed);
        for (var step = 0; step < steps; step++)
        {
            var key = random.Next(8);
            switch (random.Next(14))
            {
                case 0: scorers[key] = step; break;
                case 1: scorers.Remove(key); break;
                case 2 when key == 0: scorers.Clear(); break;
                // Values are unique: undoing an add may reorder equal ones.
                case 3: turns.Add((100 * seed) + step + 10); break;
                case 4 when turns.Count > 0: turns.Remove(turns[key % turns.Count]); break;
                case 5 when turns.Count > 0: turns[key % turns.Count] = (100 * seed) + step + 10; break;
                case 6 when key == 0: turns.Clear(); break;
                case 7: notes[key] = Create(step); break;
                case 8: notes.Remove(key); break;
                // This case and the next change a stored record in place, so nested writes have to
                // be mirrored and undone as well.
                case 9 when notes.TryGetValue(key, out var note): note.Size = step; break;
                case 10 when notes.TryGetValue(key, out var note): note.Marks[step % 3] = step; break;
                case 11: units.Add(Create(step)); break;
                case 12 when units.Count > 0: units.Remove(units[key % units.Count]); break;
                case 13 when units.Count > 0: units[key % units.Count].Marks.Clear(); break;
            }
        }
    }

    private static Note Create(int size)
    {
        // The mark's key is size % 3, so size 7 gives Marks[1] = 7.
        var note = new Note { Size = size };
        note.Marks[size % 3] = size;
        return note;
    }

    /// <summary>
    /// Entries are written in enumeration order, so equal content in a different order counts as a
    /// difference.
    /// </summary>
    private static string Describe(ILogicDictionary<int, int> scorers, ILogicList<int> turns, ILogicDictionary<int, INote> notes, ILogicList<INote> units) =>
        string.Join('\n', string.Join(' ', scorers), string.Join(' ', turns), string.Join(' ', notes.Select(note => $"{note.Key}:{Describe(note.Value)}")), string.Join(' ', units.Select(Describe)));

    private static string Describe(INote note) => $"{note.Size}({string.Join(' ', note.Marks)})";
}
