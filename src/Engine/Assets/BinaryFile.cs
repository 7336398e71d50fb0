using SkiaSharp;

namespace Engine.Assets;

internal static class BinaryFile
{
    public static void Write(this BinaryWriter file, params ReadOnlySpan<float> numbers)
    {
        foreach (var number in numbers)
        {
            file.Write(number);
        }
    }

    public static void Write(this BinaryWriter file, params ReadOnlySpan<int> numbers)
    {
        foreach (var number in numbers)
        {
            file.Write(number);
        }
    }

    /// <summary>Reads how many entries follow. A damaged number must not make the reader allocate gigabytes.</summary>
    /// <param name="bytesEach">The least that one entry takes in the file.</param>
    /// <exception cref="IOException">The rest of the file cannot hold so many.</exception>
    public static int ReadCount(this BinaryReader file, int bytesEach)
    {
        var count = file.ReadInt32();
        return count >= 0 && (long)count * bytesEach <= file.BaseStream.Length - file.BaseStream.Position
            ? count
            : throw new IOException($"the count {count} is more than the file can hold");
    }

    public static SKPoint ReadPoint(this BinaryReader file) => new(file.ReadSingle(), file.ReadSingle());

    public static SKRect ReadRect(this BinaryReader file) =>
        new(file.ReadSingle(), file.ReadSingle(), file.ReadSingle(), file.ReadSingle());
}
