using Microsoft.Data.Sqlite;

namespace Engine.Storage;

/// <summary>
/// The database under a <see cref="PreferenceStore"/>. Writing only passes data to the operating system; another thread waits for the
/// disk.
/// </summary>
internal sealed class PreferenceFile : IDisposable
{
    private const int SyncMilliseconds = 1000;

    private readonly SqliteConnection _writer;
    private readonly SqliteConnection _syncer;
    private readonly SqliteCommand _write;
    private readonly SqliteCommand _delete;
    private readonly Timer _timer;
    private readonly Action<SqliteException> _onFault;
    private int _isSyncPlanned;
    private volatile bool _hasSyncFailed;

    /// <summary>Errors on the sync thread go to <paramref name="onFault"/>, all others to the caller.</summary>
    public PreferenceFile(string path, Action<SqliteException> onFault)
    {
        _onFault = onFault;
        _writer = Connect(path);
        _syncer = Connect(path);
        try
        {
            // Copying the log into the file waits for the disk, so the writer never does it.
            Run(_writer, "PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL; PRAGMA wal_autocheckpoint=0");
            Check(_writer);
            Run(_writer, "CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value NOT NULL)");
        }
        catch
        {
            Close();
            throw;
        }

        _write = Prepare("INSERT INTO preferences VALUES ($key, $value) ON CONFLICT (key) DO UPDATE SET value = excluded.value", "$key", "$value");
        _delete = Prepare("DELETE FROM preferences WHERE key = $key", "$key");
        _timer = new Timer(_ => SyncInBackground());
    }

    /// <summary>Whether the last attempt to reach the disk has failed.</summary>
    public bool HasSyncFailed => _hasSyncFailed;

    /// <summary>Reads a read-only file without the write-ahead log or shared memory; returns an empty list if there is no file.</summary>
    public static List<(string Key, object Value)> ReadUnwritable(string path)
    {
        try
        {
            return ReadImmutable(path);
        }
        catch (SqliteException)
        {
            return [];
        }
    }

    /// <summary>Reads a file that nobody writes to, without creating anything beside it.</summary>
    public static List<(string Key, object Value)> ReadImmutable(string path)
    {
        using var connection = Connect($"file:{Uri.EscapeDataString(path)}?immutable=1", SqliteOpenMode.ReadOnly);
        connection.Open();
        Check(connection);
        return ReadAll(connection);
    }

    public List<(string Key, object Value)> ReadAll() => ReadAll(_writer);

    /// <summary>Writes all of the values or none; null deletes the key.</summary>
    public void Write(IEnumerable<(string Key, object? Value)> values)
    {
        using (var transaction = _writer.BeginTransaction())
        {
            foreach (var (key, value) in values)
            {
                Write(transaction, key, value);
            }

            transaction.Commit();
        }

        if (Interlocked.Exchange(ref _isSyncPlanned, 1) == 0)
        {
            _timer.Change(SyncMilliseconds, Timeout.Infinite);
        }
    }

    /// <summary>Waits until the disk has everything.</summary>
    public void Sync()
    {
        lock (_syncer)
        {
            Interlocked.Exchange(ref _isSyncPlanned, 0);
            try
            {
                Run(_syncer, "PRAGMA wal_checkpoint(PASSIVE)");
                _hasSyncFailed = false;
            }
            catch
            {
                _hasSyncFailed = true;
                throw;
            }
        }
    }

    /// <summary>Writes a complete copy, even while values are being written. May run on any thread.</summary>
    public void CopyTo(string path)
    {
        lock (_syncer)
        {
            using var copy = Connect(path);
            _syncer.Open();
            _syncer.BackupDatabase(copy);
        }
    }

    public void Dispose()
    {
        using var ended = new ManualResetEvent(false);
        _timer.Dispose(ended);
        ended.WaitOne();
        Close();
    }

    private static SqliteConnection Connect(string path, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate) =>
        new(new SqliteConnectionStringBuilder { DataSource = path, Mode = mode, Pooling = false }.ToString());

    private static List<(string Key, object Value)> ReadAll(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        command.CommandText = "SELECT key, value FROM preferences";
        using var rows = command.ExecuteReader();
        var all = new List<(string Key, object Value)>();
        while (rows.Read())
        {
            all.Add((rows.GetString(0), rows.GetValue(1)));
        }

        return all;
    }

    private static void Run(SqliteConnection connection, string sql)
    {
        if (connection.State == System.Data.ConnectionState.Closed)
        {
            connection.Open();
        }

        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    private static void Check(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        command.CommandText = "PRAGMA quick_check(1)";
        if (command.ExecuteScalar() is not "ok")
        {
            throw new SqliteException("database disk image is malformed", PreferenceStore.Corrupt);
        }
    }

    private void Write(SqliteTransaction transaction, string key, object? value)
    {
        var command = value == null ? _delete : _write;
        command.Transaction = transaction;
        command.Parameters[0].Value = key;
        if (value != null)
        {
            command.Parameters[1].Value = value;
        }

        command.ExecuteNonQuery();
    }

    private SqliteCommand Prepare(string sql, params string[] parameters)
    {
        var command = _writer.CreateCommand();
        command.CommandText = sql;
        foreach (var name in parameters)
        {
            command.Parameters.Add(new SqliteParameter { ParameterName = name });
        }

        return command;
    }

    private void SyncInBackground()
    {
        try
        {
            Sync();
        }
        catch (SqliteException fault)
        {
            _onFault(fault);
        }
    }

    private void Close()
    {
        _syncer.Dispose();
        _writer.Dispose();
    }
}
