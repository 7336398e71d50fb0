namespace Engine.Storage;

public static class SafeFile
{
    /// <summary>Writes beside the file and then swaps, so that a killed process leaves the old content or the new, never half of it.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        var beside = path + ".new";
        using (var file = File.Create(beside))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }

        File.Move(beside, path, overwrite: true);
    }
}
