namespace ContentBuilder;

/// <summary>A machine-wide cache of built files, shared by all clones and revisions of the project.</summary>
internal static class MadeFiles
{
    private static readonly TimeSpan Kept = TimeSpan.FromDays(10);

    private static readonly string Folder = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "lanternfolk-content");

    /// <summary>The mark is a hash of everything that affects the file, and is stored at the file's end.</summary>
    public static byte[] Get(byte[] mark, Func<byte[]> make)
    {
        var path = Path.Combine(Folder, Convert.ToHexString(mark));
        try
        {
            if (File.Exists(path) && File.ReadAllBytes(path) is { } made && made.AsSpan().EndsWith(mark))
            {
                File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
                return made;
            }
        }
        catch (Exception fault) when (IsOfDisk(fault))
        {
            // The file is rebuilt.
        }

        var data = make();
        try
        {
            Directory.CreateDirectory(Folder);
            var unfinished = $"{path}.{Guid.NewGuid():N}";
            File.WriteAllBytes(unfinished, data);
            File.Move(unfinished, path, overwrite: true);
        }
        catch (Exception fault) when (IsOfDisk(fault))
        {
            // The cache only saves time, so a failed write is harmless.
        }

        return data;
    }

    public static void ForgetOld()
    {
        if (!Directory.Exists(Folder))
        {
            return;
        }

        try
        {
            foreach (var file in new DirectoryInfo(Folder).EnumerateFiles().Where(file => DateTime.UtcNow - file.LastWriteTimeUtc > Kept))
            {
                file.Delete();
            }
        }
        catch (Exception fault) when (IsOfDisk(fault))
        {
            // Another build may be doing the same.
        }
    }

    private static bool IsOfDisk(Exception fault) => fault is IOException or UnauthorizedAccessException;
}
