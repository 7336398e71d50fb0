/*
 * Pins down the exact change strings that each logic collection records, and how its Interface and
 * Source follow a write. A test binds a collection to a change storage with Init, then usually
 * passes its writes to AssertChanges, which runs them as one command and compares what was saved.
 * During the command the collection already holds the new values while Interface still shows the
 * old ones. Strings begin with the id given to Init, and records placed in a collection get an id
 * below it.
 */
using Base;
using RiziVuder.Data;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace Logic.Tests.Framework;

/// <summary>The server hashes the same change strings, so each one is a contract.</summary>
public class JournaledCollectionTests
{
    private readonly TestHost _host = new();

    [Fact]
    public void ValueMapWritesProduceChangeStrings()
    {
        var levels = new StructLogicDictionary<AbilityType, int>(saveChanges: true);
        // A stored key may be a name or a number: "2" is read as UpgradeAttack and appears under
        // that name in Source.
        levels.Init("root.new_abilities", _host.Changes, new Dictionary<string, int> { ["BaseAttack"] = 1, ["2"] = -4 });

        AssertChanges("""
            root.new_abilities.map.set.BaseAttack.2
            root.new_abilities.map.set.Ultimate.0
            root.new_abilities.map.remove.Passive
            root.new_abilities.map.remove.BaseAttack
            """,
            () =>
            {
                levels[AbilityType.BaseAttack] = 2;
                // Writing the value already present records nothing, so these two lines give one
                // string.
                levels[AbilityType.BaseAttack] = 2;
                // A missing key differs from a stored 0, so writing the default value is still
                // recorded.
                levels[AbilityType.Ultimate] = 0;
                // Removing a missing key returns false but does add a remove string.
                Assert.False(levels.Remove(AbilityType.Passive));
                Assert.True(levels.Remove(AbilityType.BaseAttack));
                // The view still shows the keys from before the command, while ToString on the
                // next line reads the changed map.
                Assert.Equal([AbilityType.BaseAttack, AbilityType.UpgradeAttack], levels.Interface.Keys);
                Assert.Equal("(UpgradeAttack:-4),(Ultimate:0)", levels.ToString());
            });
        Assert.Equal([AbilityType.UpgradeAttack, AbilityType.Ultimate], levels.Interface.Keys);
        Assert.Equal(["UpgradeAttack", "Ultimate"], levels.Source.Keys);

        var shown = levels.GetProperty(AbilityType.Ultimate);
        AssertChanges("root.new_abilities.map.clear", () =>
        {
            levels.Clear();
            // The map is already empty, so the second call adds no string.
            levels.Clear();
        });
        AssertChanges("root.new_abilities.map.set.Ultimate.3", () => levels[AbilityType.Ultimate] = 3);
        // A property fetched before the clear is cut off from the map and keeps 0; only one
        // fetched anew sees the 3.
        Assert.Equal(0, shown.Value);
        Assert.Equal(3, levels.GetProperty(AbilityType.Ultimate).Value);
    }

    [Fact]
    public void KeyObservableUpdatesBeforeTheMapView()
    {
        var map = new StructLogicDictionary<int, int>(saveChanges: true);
        map.Init("root.values", _host.Changes, new Dictionary<string, int> { ["1"] = 5 });
        var mirrorAtChange = new List<int>();
        // Runs on subscribing, when the view holds 5, then for the write of 6 while the view still
        // holds 5, then for the removal while it still holds 6. That gives 5, 5, 6.
        map.GetProperty(1).Subscribe(_ => mirrorAtChange.Add(map.Interface.GetValueOrDefault(1)));

        _host.Commands.Run(() => map[1] = 6);
        _host.Commands.Run(() => map.Remove(1));

        Assert.Equal([5, 5, 6], mirrorAtChange);
    }

    [Fact]
    public void MapEnumeratesInSlotOrder()
    {
        var map = new StructLogicDictionary<int, bool>(saveChanges: true);
        map.Init("root.m", _host.Changes, new Dictionary<string, bool> { ["1"] = true, ["2"] = true, ["3"] = true });

        // Frees the middle slot, which key 4 then takes, so the order is 1, 4, 3 rather than the
        // order of insertion.
        map.Remove(2);
        map[4] = false;
        Assert.Equal("(1:True),(4:False),(3:True)", map.ToString());

        // The slot freed last is reused first: 5 takes the place of 3, then 6 takes the place of
        // 1, giving 6, 4, 5.
        map.Remove(1);
        map.Remove(3);
        map[5] = true;
        map[6] = true;
        Assert.Equal([6, 4, 5], map.Select(entry => entry.Key));
    }

    [Fact]
    public void UnjournaledMapIsStillModified()
    {
        var map = new StructLogicDictionary<int, long>(saveChanges: false);
        map.Init("root.impact_scorers", _host.Changes, new Dictionary<string, long> { ["1"] = 1 });

        AssertChanges(null, () =>
        {
            // With saveChanges off a write reaches the map but leaves no string and never updates
            // the view, which still shows key 1 after the command.
            map[2] = 20;
            map.Remove(1);
        });

        Assert.Equal("(2:20)", map.ToString());
        Assert.Equal([1], map.Interface.Keys);
    }

    [Fact]
    public void StoredObjectsCompareByReference()
    {
        var objects = new ReferenceLogicDictionary<int, InteractiveObjectData>();
        objects.Init("root.o", _host.Changes, new Dictionary<string, InteractiveObjectData>());
        var door = new InteractiveObjectData { Availibility = AvailibilityType.VisibleAndEnable, MinimapVisability = true };
        const string Text = "root.o.map.set.1.availibility:VisibleAndEnable|backlight:False|minimap_visability:True|impassable:False|danger:False";

        AssertChanges($"{Text}\n{Text}", () =>
        {
            objects[1] = door;
            // The same object again is no change. The next line stores a new object with equal
            // content and is recorded, so the three writes give two strings.
            objects[1] = door;
            objects[1] = new() { Availibility = door.Availibility, MinimapVisability = true };
            Assert.ThrowsAny<ArgumentException>(() => objects[1] = null!);
        });
    }

    [Fact]
    public void ValueListWritesProduceChangeStrings()
    {
        var saved = new List<InfluenceTargetType> { InfluenceTargetType.Attack, InfluenceTargetType.Heal };
        var list = new ValueLogicList<InfluenceTargetType>();
        // The list keeps working on the instance it is given, which is why saved holds the results
        // at the end.
        list.Init("root.turn", _host.Changes, saved);

        AssertChanges("""
            root.turn.list.insert.2:AttackDistance
            root.turn.list.remove.-1
            root.turn.list.set.1:Attack
            root.turn.list.remove.0
            root.turn.list.insert.1:9
            """,
            () =>
            {
                list.Add(InfluenceTargetType.AttackDistance);
                Assert.Equal("Attack,Heal,AttackDistance", list.ToString());
                // The value is absent, so Remove returns false and records the index -1.
                Assert.False(list.Remove((InfluenceTargetType)7));
                list[1] = InfluenceTargetType.Attack;
                // The list now starts with two Attack entries; only the first goes, recorded as
                // index 0.
                Assert.True(list.Remove(InfluenceTargetType.Attack));
                // An enum value without a name is written as its number, 9.
                list.Insert(1, (InfluenceTargetType)9);
                // The list holds three items, so inserting at 4 and setting at 3 are both out of
                // range; neither leaves a string.
                Assert.Throws<ArgumentOutOfRangeException>(() => list.Insert(4, InfluenceTargetType.Heal));
                Assert.Throws<ArgumentOutOfRangeException>(() => list[3] = InfluenceTargetType.Heal);
            });

        Assert.Equal([InfluenceTargetType.Attack, (InfluenceTargetType)9, InfluenceTargetType.AttackDistance], saved);
        Assert.Equal(saved, list.Interface);
        AssertChanges("root.turn.list.clear", () =>
        {
            list.Clear();
            list.Clear();
        });
    }

    [Fact]
    public void RecordsInAMapTakeTheirIdFromTheirKey()
    {
        var notes = new InternalLogicDictionary<int, Note, INote, INoteClient>();
        notes.Init("root.notes", _host.Changes, new Dictionary<string, Note> { ["7"] = new() });
        var note = new Note { Size = 5 };
        // Writes made before the note belongs to a map leave no strings. They show up only in the
        // text of the first set, as 5(1:2).
        note.Marks[1] = 2;

        AssertChanges("""
            root.notes.map.set.8.5(1:2)
            root.notes.map.8.note.size.6
            root.notes.map.8.note.marks.map.set.1.3
            root.notes.map.set.8.6(1:3)
            root.notes.map.8.root.notes.map.8.note.size.7
            root.notes.map.remove.9
            """,
            () =>
            {
                notes[8] = note;
                notes[8].Size = 6;
                notes[8].Marks[1] = 3;
                // Unlike the map of stored objects, this one records the same object again. It
                // also binds the note a second time, which puts the prefix before its id once
                // more, as the string for size 7 shows.
                notes[8] = note;
                note.Size = 7;
                notes.Remove(9);
            });
        Assert.Same(note, notes.GetProperty(8).Value);
        Assert.Same(note, notes.Interface[8]);
        Assert.Null(notes.GetProperty(9).Value);
        Assert.Equal("(7:0),(8:7(1:3))", notes.ToString());

        AssertChanges("root.notes.map.clear", notes.Clear);
        Assert.Empty(notes.Interface);
        // Clearing empties the view, yet the property of key 8 still holds the note.
        Assert.Same(note, notes.GetProperty(8).Value);
    }

    [Fact]
    public void BindingTheOwnerAgainBindsItsRecordsTwice()
    {
        var note = new Note();
        var notes = new InternalLogicDictionary<int, Note, INote, INoteClient>();
        notes.Init("a", _host.Changes, new Dictionary<string, Note> { ["1"] = note });
        Assert.Equal("a.map.1.note", note.DataId);

        // Init puts the new id before the old one, so the map becomes "b.a". The record is then
        // bound twice, and each time "b.a.map.1." goes in front of "a.map.1.note".
        notes.Init("b", _host.Changes, notes.Source);

        Assert.Equal("b.a.map.1.b.a.map.1.a.map.1.note", note.DataId);
    }

    [Fact]
    public void RecordsInAListKeepTheIdOfTheirInsertionIndex()
    {
        var units = new InternalLogicList<Note, INote, INoteClient>();
        units.Init("root.units", _host.Changes, [new(), new(), new()]);

        AssertChanges("""
            root.units.list.remove.1
            root.units.list.insert.2:4
            root.units.list.2.note.size.5
            root.units.list.2.note.size.6
            root.units.listclear
            """,
            () =>
            {
                // The third unit moves to index 1 but keeps the id 2 from its insertion. The unit
                // added next lands at index 2 and gets the id 2 as well, so both size changes
                // below are recorded under list.2.
                units.Remove(units[1]);
                units.Add(new Note { Size = 4 });
                units[2].Size = 5;
                units[1].Size = 6;
                // The expected string for clearing a list of records has no dot before "clear",
                // unlike that of a value list, and is compared exactly.
                units.Clear();
            });
        Assert.Empty(units.Interface);
    }

    [Fact]
    public void ListsInAMapShareOneId()
    {
        var map = new InternalInternalListDictionary<int, Note, INote, INoteClient>();
        map.Init("root.packs", _host.Changes, new Dictionary<string, Note[]> { ["1"] = [new()], ["2"] = [new()] });

        AssertChanges("""
            root.packs.list.insert.1:3
            root.packs.list.remove.0
            """,
            () =>
            {
                // The strings carry no map key: this insert into the list of key 1 and the removal
                // from that of key 2 both start with root.packs.list.
                map[1].Add(new Note { Size = 3 });
                map[2].Remove(map[2][0]);
            });

        Assert.Equal(2, map.GetProperty(1).Value!.Count);
        Assert.Null(map.GetProperty(3).Value);
        // Source follows the writes: one note added to the first pack makes 2, one removed from
        // the second leaves 0.
        Assert.Equal([2, 0], map.Source.Values.Select(notes => notes.Length));
    }

    [Fact]
    public void AServerKeepsNoViews()
    {
        // On a server the storage still collects change strings, but applying them updates no
        // view. The map's Interface stays empty even for its initial key, and the list's keeps
        // only its initial 1.
        var changes = new ChangeStorage(new LogicData(isServer: true, isEmulate: false), null);
        var map = new StructLogicDictionary<int, int>(saveChanges: true);
        var list = new ValueLogicList<int>();
        map.Init("m", changes, new Dictionary<string, int> { ["1"] = 1 });
        list.Init("l", changes, [1]);

        map[2] = 2;
        list.Add(2);
        Assert.Equal(["m.map.set.2.2", "l.list.insert.1:2"], changes.GetChangesDescription());
        changes.ApplyAndClear();

        Assert.Empty(map.Interface);
        Assert.Equal([1], list.Interface);
    }

    /// <summary>Runs a command and compares its change strings, one per line.</summary>
    private void AssertChanges(string? expected, Action command)
    {
        // Cleared first so that Single sees just this command and a test can call this method
        // repeatedly.
        _host.Saved.Clear();
        _host.Commands.Run(command);
        // Changes are joined by spaces, which become line breaks to match the expected text. A
        // command without recorded changes gives null, which is what a null expectation matches.
        Assert.Equal(expected, Assert.Single(_host.Saved).Changes?.Replace(' ', '\n'));
    }
}
