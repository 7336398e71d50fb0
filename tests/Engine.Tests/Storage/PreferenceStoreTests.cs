/*
 * Checks that a PreferenceStore keeps its values across runs, kills, failed writes and damaged
 * files, and that a folder serves one store at a time. Each test works in its own temporary
 * folder, and closing a store and opening the next stands for a restart of the game. Run looks
 * into the database behind the store's back, Inflict damages its files, and KilledWriter supplies
 * a second process that is killed while it writes.
 */
using Engine.Storage;
using Microsoft.Data.Sqlite;

namespace Engine.Tests.Storage;

public sealed class PreferenceStoreTests : IDisposable
{
    /// <summary>
    /// The space, the Cyrillic letter, "#" and "%20" would break a path that is treated as a URI or
    /// pasted into one without escaping.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("store ж#%20").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ValuesPersistAcrossRuns()
    {
        using (var first = Open())
        {
            first.SetText("name", "Лес\n<1>");
            first.SetText("gone", "x");
            first.SetNumber("number", int.MinValue);
            first.Delete("gone");
            first.Delete("never there");
        }

        using var second = Open();
        Assert.Equal("Лес\n<1>", second.GetText("name"));
        Assert.Equal(int.MinValue, second.GetNumber("number"));
        // A deleted key, a number read as text and a text read as a number all give the default.
        Assert.Equal(("", "none", 7), (second.GetText("gone"), second.GetText("number", "none"), second.GetNumber("name", 7)));
        Assert.Equal((true, false), (second.Has("name"), second.Has("gone")));
    }

    [Fact]
    public void ASecondGameIsRefusedWhileTheFirstRuns()
    {
        using (Open())
        {
            // Null is the answer for a folder in use, not an exception.
            Assert.Null(PreferenceStore.TryOpen(_folder));
        }

        using var next = Open();
    }

    [Fact]
    public void OnWindowsAProgramThatReadsTheLockFileIsNotASecondGame()
    {
        Assert.SkipUnless(OperatingSystem.IsWindows(), "Elsewhere, only programs that lock the file themselves matter");
        var path = Path.Combine(_folder, "player.lock");
        File.WriteAllText(path, "");
        // OpenRead shares the file for reading only, so on Windows nobody can open it for writing
        // while this reader is there.
        using var earlyReader = File.OpenRead(path);

        using var store = Open();

        // This open would fail if the store held the file with write access, because the reader
        // does not agree to share it with a writer.
        using var lateReader = File.OpenRead(path);
        Assert.Equal((-1, -1), (earlyReader.ReadByte(), lateReader.ReadByte()));
        Assert.Null(PreferenceStore.TryOpen(_folder));
    }

    [Fact]
    public void OnWindowsAProgramThatReadsTheFileDuringTheStartDelaysOnlyTheSaving()
    {
        Assert.SkipUnless(OperatingSystem.IsWindows(), "Elsewhere, a file that is being read can be written");
        using (var first = Open())
        {
            first.SetText("a", "old");
        }

        // The reader blocks writing to the database on Windows. The store must still read the old
        // value and hold the new one in memory until Flush can save it.
        using (var reader = File.OpenRead(Path.Combine(_folder, "player.db")))
        using (var store = Open())
        {
            Assert.Equal("old", store.GetText("a"));
            store.SetText("a", "new");
            Assert.False(store.IsSaving);

            reader.Dispose();
            store.Flush();
            Assert.True(store.IsSaving);
        }

        using var next = Open();
        Assert.Equal("new", next.GetText("a"));
    }

    // Fifty times, in five folders side by side.
    [Fact]
    public void AKilledProcessLosesNothingThatItReportedAsStored() => Parallel.For(0, 5, folderNumber =>
    {
        // Each writer needs its own folder, since a store in use refuses a second one. The rounds
        // share it, so every writer continues from the number that the killed one left.
        var folder = Path.Combine(_folder, $"{folderNumber}");
        for (var round = 0; round < 10; round++)
        {
            var reported = KilledWriter.WriteAndKill(folder, reports: Random.Shared.Next(60));

            // Opening must succeed at once: the lock of a killed process may not outlive it.
            using var store = PreferenceStore.TryOpen(folder)!;
            var number = store.GetNumber("number");
            // The kill can fall between storing a number and printing it, so after a report of 7
            // the store may hold 8. The text is written before its number and can be one further
            // ahead.
            Assert.InRange(number, reported, reported + 1);
            var state = store.GetText("state");
            Assert.True(state == KilledWriter.State(number) || state == KilledWriter.State(number + 1), $"{reported} reported, {number} stored with '{state[..20]}'");
        }
    });

    // A trigger refuses every write, as a full disk does.
    [Fact]
    public void AFailedWriteIsRetried()
    {
        using (var store = Open())
        {
            store.SetText("a", "old");
            Run("CREATE TRIGGER full BEFORE INSERT ON preferences BEGIN SELECT RAISE(FAIL, 'disk full'); END");
            store.SetText("a", "new");
            store.Delete("b");
            store.Flush();
            // The store answers with the new value from memory although the database, checked
            // next, still has the old one.
            Assert.Equal(("new", false), (store.GetText("a"), store.IsSaving));
            Assert.Equal("old", Run("SELECT value FROM preferences"));

            Run("DROP TRIGGER full");
            // The next successful write must also bring the earlier, refused value of "a" to the
            // disk.
            store.SetNumber("c", 3);
            Assert.True(store.IsSaving);
            Assert.Equal("new", Run("SELECT value FROM preferences WHERE key = 'a'"));
        }

        using var next = Open();
        Assert.Equal(("new", 3), (next.GetText("a"), next.GetNumber("c")));
    }

    /// <summary>
    /// Header and Middle overwrite bytes, Emptied leaves a file of length zero, and NoRows a valid
    /// database without values.
    /// </summary>
    public enum Damage
    {
        Header,
        Middle,
        Emptied,
        NoRows,
        Deleted,
    }

    public static MatrixTheoryData<Damage, string> Damages => new(Enum.GetValues<Damage>(), ["today", "yesterday", ""]);

    // The second argument is the day of the newest readable copy.
    [Theory]
    [MemberData(nameof(Damages))]
    public async Task ADamagedFileIsSetAsideAndTheNewestReadableCopyTaken(Damage damage, string copied)
    {
        var (newest, earlier) = (Path.Combine(_folder, "player.newest.db"), Path.Combine(_folder, "player.earlier.db"));
        using (var store = Open())
        {
            store.SetNumber("size", 1);
            // The long text makes the file large enough to cover bytes 5000 to 8999, which Middle
            // overwrites.
            store.SetText("a", "yesterday" + new string('x', 20_000));
            await store.KeepCopy();
            // Half a day more, because the day on which the clocks go forward is too short.
            File.SetLastWriteTime(newest, DateTime.Now.AddDays(-1.5));
            store.SetText("a", "today" + new string('x', 20_000));
            // The existing copy now looks a day and a half old, so it becomes the earlier one. The
            // second call on the same day must not push it out.
            await store.KeepCopy();
            await store.KeepCopy();
            // Never copied, so this value is lost with the main file; the best that can come back
            // is "today".
            store.SetText("a", "later");
        }

        Inflict(damage, Path.Combine(_folder, "player.db"));
        // To make an older copy the expected one, the newer copies are damaged as well, from the
        // newest backwards.
        if (copied != "today")
        {
            Inflict(Damage.Middle, newest);
        }

        if (copied == "")
        {
            Inflict(Damage.Header, earlier);
        }

        // Without any copy, nothing stored means a new player.
        var isNew = damage is Damage.Deleted or Damage.NoRows && copied == "";
        using (var store = Open())
        {
            Assert.Equal((copied, copied == "" ? 0 : 1), (store.GetText("a").TrimEnd('x'), store.GetNumber("size")));
            Assert.Equal(isNew, store.Loss == null);
            // The backdated copy is 1.5 days old, which Days cuts to 1. Without a copy or a loss,
            // the null carries through to the result.
            Assert.Equal(copied switch { "today" => 0, "yesterday" => 1, _ => null }, (DateTime.UtcNow - store.Loss?.CopyTimeUtc)?.Days);
            Assert.Equal(!isNew, File.Exists(Path.Combine(_folder, "player.db.damaged")));
            store.SetText("a", "again");
        }

        using var next = Open();
        // The loss is reported only in the run that found it, and what was stored after the
        // recovery persists.
        Assert.Equal(("again", null), (next.GetText("a"), next.Loss));
    }

    [Fact]
    public void AFolderThatCannotBeUsedGivesAStoreForThisRun()
    {
        // A file stands where the folder should be, so none can be created. The store then works
        // in memory, as null is the answer for a folder in use.
        File.WriteAllText(Path.Combine(_folder, "file"), "");

        using var store = PreferenceStore.TryOpen(Path.Combine(_folder, "file"))!;
        store.SetText("a", "b");

        Assert.Equal("b", store.GetText("a"));
    }

    private static void Inflict(Damage damage, string path)
    {
        switch (damage)
        {
            case Damage.Deleted:
                File.Delete(path);
                return;
            case Damage.NoRows:
                Run(path, "DELETE FROM preferences");
                return;
        }

        using var file = File.Open(path, damage == Damage.Emptied ? FileMode.Truncate : FileMode.Open);
        if (damage != Damage.Emptied)
        {
            // The first 100 bytes are the header of an SQLite file; without it the file is not
            // recognised as a database.
            file.Position = damage == Damage.Middle ? 5000 : 0;
            file.Write(Enumerable.Repeat((byte)0xA5, damage == Damage.Middle ? 4000 : 100).ToArray());
        }
    }

    private PreferenceStore Open()
    {
        var store = PreferenceStore.TryOpen(_folder);
        Assert.NotNull(store);
        return store;
    }

    private object? Run(string sql) => Run(Path.Combine(_folder, "player.db"), sql);

    private static object? Run(string path, string sql)
    {
        // Without pooling, disposing the connection really closes the file; a pooled one would
        // keep it open while the tests damage or delete it.
        using var connection = new SqliteConnection($"Data Source={path};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }
}
