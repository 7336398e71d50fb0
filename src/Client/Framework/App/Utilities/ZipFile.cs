/*
 * Unpacks password-protected zip archives held in memory, to a folder or entry by entry, and packs
 * a text into a new archive without a password. Both readers go through Open and dispose the
 * archive themselves.
 */
using System.Text;
using Engine.Loop;
using ICSharpCode.SharpZipLib.Zip;
using Archive = ICSharpCode.SharpZipLib.Zip.ZipFile;

namespace Systems.Utility;

/// <summary>
/// Within this namespace ZipFile means this class, so the library's class of that name is reached
/// through the alias Archive.
/// </summary>
public static class ZipFile
{
    /// <summary>Unpacks everything into the folder. Entries with paths outside it are skipped.</summary>
    public static void UnZip(string folder, byte[] data, string password)
    {
        // The separator at the end matters for the prefix check: without it, root /data/app would
        // also accept /data/app2/x.
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        using var archive = Open(data, password);
        foreach (ZipEntry entry in archive)
        {
            // Resolves any ".." first: with root /data/app/, the entry ../x becomes /data/x and is
            // skipped.
            var path = Path.GetFullPath(Path.Combine(root, entry.Name));
            if (!path.StartsWith(root, StringComparison.Ordinal))
            {
                EngineLog.Warning($"An archive points out of its folder: {entry.Name}");
                continue;
            }

            // Makes the parent folder for a file too, as an archive need not list its folders.
            Directory.CreateDirectory(entry.IsDirectory ? path : Path.GetDirectoryName(path)!);
            if (entry.IsFile)
            {
                using var content = archive.GetInputStream(entry);
                using var file = File.Create(path);
                content.CopyTo(file);
            }
        }
    }

    /// <summary>Reads one entry in memory. Throws if the entry is missing or the password is wrong.</summary>
    public static byte[] ReadEntry(byte[] data, string name, string password)
    {
        using var archive = Open(data, password);
        var entry = archive.GetEntry(name) ?? throw new ZipException($"The archive has no entry '{name}'");
        using var content = archive.GetInputStream(entry);
        // The size only sets the first capacity; ToArray returns just what was read.
        using var bytes = new MemoryStream((int)entry.Size);
        content.CopyTo(bytes);
        return bytes.ToArray();
    }

    /// <summary>An archive with the text as its single entry <c>content.txt</c>.</summary>
    public static byte[] ZipContents(string contents)
    {
        using var bytes = new MemoryStream();
        // The inner block ends before ToArray because closing the archive writes its central
        // directory. ToArray still works on the closed MemoryStream.
        using (var archive = new ZipOutputStream(bytes))
        {
            archive.PutNextEntry(new ZipEntry("content.txt"));
            archive.Write(Encoding.UTF8.GetBytes(contents));
            archive.CloseEntry();
        }

        return bytes.ToArray();
    }

    /// <summary>
    /// The stream reads from the array itself, so data must not change while the archive is open.
    /// </summary>
    private static Archive Open(byte[] data, string password) => new(new MemoryStream(data)) { Password = password };
}
