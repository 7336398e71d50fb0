/*
 * Builds an .mp4 file in memory out of nested boxes, each with its length and a four-letter name
 * in front. `Write` lays out the samples with `Interleave`, has `Movie` describe them in two
 * tracks, and appends the samples themselves. `Places` carries the layout between these steps:
 * where each group of samples starts, and the samples in file order. The group sizes used by
 * `Interleave` and those that `Movie` passes to `Track` must agree, or players would look for
 * samples in the wrong place.
 */
using System.Buffers.Binary;
using System.Text;
using Engine.Sound;

namespace ContentBuilder.Film;

/// <summary>Writes moving pictures (Motion JPEG) and their sound (Opus) into an .mp4 file that any player can show.</summary>
internal static class Mp4Writer
{
    private const int Milliseconds = 1000;
    private const int JpegObject = 0x6C;

    public static byte[] Write(int width, int height, int picturesPerSecond, IReadOnlyList<byte[]> pictures, SoundTake sound)
    {
        var head = Box("ftyp", Text("isom"), Number32(0x200), Text("isomiso2mp41"));
        // The offset tables precede the data, but their values do not change the header's length.
        var places = Interleave(pictures, sound.Packets, picturesPerSecond, 0);
        // This first pass, with offsets counted from 0, only serves to learn the length of the
        // tables.
        var tables = Movie(width, height, picturesPerSecond, pictures, sound, places);
        // The 8 is the header of the `mdat` box. The head has 28 bytes, so with tables of 1000
        // bytes the first picture starts at 28 + 1000 + 8 = 1036.
        places = Interleave(pictures, sound.Packets, picturesPerSecond, head.Length + tables.Length + 8);
        tables = Movie(width, height, picturesPerSecond, pictures, sound, places);
        return [.. head, .. tables, .. Box("mdat", [.. places.Data])];
    }

    /// <summary>A second of pictures, a second of sound, and so on.</summary>
    private static Places Interleave(IReadOnlyList<byte[]> pictures, IReadOnlyList<byte[]> packets, int picturesPerSecond, int start)
    {
        var places = new Places([], [], []);
        var pictureGroups = pictures.Chunk(picturesPerSecond).ToList();
        // The same 50 is passed to `Track` for the sound; change both together.
        var packetGroups = packets.Chunk(50).ToList();
        for (var second = 0; second < Math.Max(pictureGroups.Count, packetGroups.Count); second++)
        {
            Add(places.Pictures, pictureGroups);
            Add(places.Packets, packetGroups);

            void Add(List<int> starts, List<byte[][]> groups)
            {
                if (second < groups.Count)
                {
                    // The offset is the length of all samples placed so far, so it must be taken
                    // before the group is added. When one track is shorter, its groups simply run
                    // out and the other goes on alone.
                    starts.Add(start + places.Data.Sum(one => one.Length));
                    places.Data.AddRange(groups[second]);
                }
            }
        }

        return places;
    }

    private static byte[] Movie(int width, int height, int picturesPerSecond, IReadOnlyList<byte[]> pictures, SoundTake sound, Places places)
    {
        var length = pictures.Count * Milliseconds / picturesPerSecond;
        // The product is computed as a long because it would exceed an int beyond 2,147,483
        // frames.
        var soundLength = (int)(sound.Frames * (long)Milliseconds / SoundClip.Rate);
        // The movie and edit durations are in milliseconds, but each track has its own clock: one
        // tick per picture, and one per sound frame, of which a packet lasts `PacketFrames`.
        return Box("moov",
            Box("mvhd", Number32(0, 0, 0, Milliseconds, Math.Max(length, soundLength), 0x10000), Number16(0x100, 0), Number32(0, 0), Matrix, new byte[24], Number32(3)),
            Track(1, length, 0, width, height, 0, picturesPerSecond, pictures.Count, "vide",
                Box("vmhd", Number32(1), Number16(0, 0, 0, 0)),
                PictureEntry(width, height),
                pictures, 1, picturesPerSecond, places.Pictures),
            Track(2, soundLength, sound.Lead, 0, 0, 0x100, SoundClip.Rate, sound.Packets.Count * SoundTake.PacketFrames, "soun",
                Box("smhd", Number32(0), Number16(0, 0)),
                SoundEntry(sound.Lead),
                sound.Packets, SoundTake.PacketFrames, 50, places.Packets));
    }

    private static byte[] Track(
        int id, int milliseconds, int lead, int width, int height, int volume, int scale, int length, string kind, byte[] mediaHead, byte[] entry,
        IReadOnlyList<byte[]> samples, int sampleLength, int samplesPerGroup, List<int> starts)
    {
        var lastGroup = samples.Count % samplesPerGroup;
        // Each entry gives the first group it applies to, the samples per group and the sample
        // description. 60 pictures in groups of 25 give (1, 25, 1) and (3, 10, 1). With 50
        // pictures, or with a single short group, one entry is enough; a second would name the
        // same group again in the latter case.
        var groups = lastGroup == 0 || starts.Count == 1
            ? Number32(1, 1, Math.Min(samplesPerGroup, samples.Count), 1)
            : Number32(2, 1, samplesPerGroup, 1, starts.Count, lastGroup, 1);
        // The edit list starts the track at `lead`, so players skip the frames that the sound
        // encoder put in front. Width and height are 16.16 fixed-point numbers, hence the shifts.
        return Box("trak",
            Box("tkhd", Number32(3, 0, 0, id, 0, milliseconds, 0, 0), Number16(0, 0, volume, 0), Matrix, Number32(width << 16, height << 16)),
            Box("edts", Box("elst", Number32(0, 1, milliseconds, lead, 0x10000))),
            Box("mdia",
                Box("mdhd", Number32(0, 0, 0, scale, length), Number16(0x55C4, 0)),
                Box("hdlr", Number32(0, 0), Text(kind), Number32(0, 0, 0), Text("Lanternfolk\0")),
                Box("minf",
                    mediaHead,
                    Box("dinf", Box("dref", Number32(0, 1), Box("url ", Number32(1)))),
                    Box("stbl",
                        Box("stsd", Number32(0, 1), entry),
                        Box("stts", Number32(0, 1, samples.Count, sampleLength)),
                        Box("stsc", Number32(0), groups),
                        Box("stsz", Number32(0, 0, samples.Count), Number32([.. samples.Select(sample => sample.Length)])),
                        Box("stco", Number32(0, starts.Count), Number32([.. starts]))))));
    }

    private static byte[] PictureEntry(int width, int height) => Box("mp4v",
        new byte[6], Number16(1), new byte[16], Number16(width, height), Number32(0x480000, 0x480000, 0), Number16(1), new byte[32], Number16(24, 0xFFFF),
        Box("esds", Number32(0), Descriptor(3, Number16(1), [0], Descriptor(4, [JpegObject, 0x11, 0, 0, 0], Number32(0, 0)), Descriptor(6, [2]))));

    /// <summary>
    /// A rate above 32767 makes the shifted int negative, but its four bytes are the same as those
    /// of the unsigned number that the format expects.
    /// </summary>
    private static byte[] SoundEntry(int lead) => Box("Opus",
        new byte[6], Number16(1), new byte[8], Number16(2, 16, 0, 0), Number32(SoundClip.Rate << 16),
        Box("dOps", [0, 2], Number16(lead), Number32(SoundClip.Rate), Number16(0), [0]));

    /// <summary>
    /// The identity matrix: the first two ones are 16.16 fixed-point numbers, the last is 2.30.
    /// </summary>
    private static byte[] Matrix => Number32(0x10000, 0, 0, 0, 0x10000, 0, 0, 0, 0x40000000);

    /// <summary>
    /// The length includes the 8 bytes of the header itself. The name must have exactly four ASCII
    /// characters.
    /// </summary>
    private static byte[] Box(string name, params byte[][] parts) => [.. Number32(8 + parts.Sum(part => part.Length)), .. Text(name), .. parts.SelectMany(part => part)];

    /// <summary>
    /// The length is a single byte, of which the format uses seven bits, so the contents must stay
    /// below 128 bytes. The outermost descriptor in use holds 2 + 1 + 15 + 3 = 21.
    /// </summary>
    private static byte[] Descriptor(byte tag, params byte[][] parts) => [tag, (byte)parts.Sum(part => part.Length), .. parts.SelectMany(part => part)];

    private static byte[] Text(string text) => Encoding.ASCII.GetBytes(text);

    private static byte[] Number32(params int[] numbers)
    {
        var bytes = new byte[numbers.Length * 4];
        for (var index = 0; index < numbers.Length; index++)
        {
            BinaryPrimitives.WriteInt32BigEndian(bytes.AsSpan(index * 4), numbers[index]);
        }

        return bytes;
    }

    /// <summary>
    /// The cast keeps the low 16 bits, so that 0xFFFF can be passed as an int.
    /// </summary>
    private static byte[] Number16(params int[] numbers)
    {
        var bytes = new byte[numbers.Length * 2];
        for (var index = 0; index < numbers.Length; index++)
        {
            BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(index * 2), (ushort)numbers[index]);
        }

        return bytes;
    }

    private sealed record Places(List<int> Pictures, List<int> Packets, List<byte[]> Data);
}
