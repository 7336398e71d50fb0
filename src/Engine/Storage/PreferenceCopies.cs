using Microsoft.Data.Sqlite;

namespace Engine.Storage;

/// <summary>
/// Two complete copies of the preferences, for the day on which their file cannot be read: the newest one, and the last one of an
/// earlier day, in case the newest already holds the damage.
/// </summary>
internal sealed class PreferenceCopies(string path)
{
    private readonly string _newest = Path.ChangeExtension(path, ".newest.db");
    private readonly string _earlier = Path.ChangeExtension(path, ".earlier.db");

    /// <summary>Returns the readable ones, the newest first.</summary>
    public IEnumerable<(DateTime TimeUtc, List<(string Key, object Value)> Values)> Read()
    {
        foreach (var copy in (string[])[_newest, _earlier])
        {
            if (TryRead(copy) is { Count: > 0 } values)
            {
                yield return (File.GetLastWriteTimeUtc(copy), values);
            }
        }
    }

    public void Renew(PreferenceFile file)
    {
        var beside = _newest + ".new";
        File.Delete(beside);
        file.CopyTo(beside);
        if (File.Exists(_newest) && File.GetLastWriteTime(_newest).Date < DateTime.Today)
        {
            File.Move(_newest, _earlier, overwrite: true);
        }

        File.Move(beside, _newest, overwrite: true);
    }

    public void Delete()
    {
        File.Delete(_newest);
        File.Delete(_earlier);
    }

    private static List<(string Key, object Value)>? TryRead(string copy)
    {
        try
        {
            return File.Exists(copy) ? PreferenceFile.ReadImmutable(copy) : null;
        }
        catch (SqliteException)
        {
            return null;
        }
    }
}
