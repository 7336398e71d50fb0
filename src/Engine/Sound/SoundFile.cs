using Engine.Assets;

namespace Engine.Sound;

/// <summary>The file format of a built sound.</summary>
public static class SoundFile
{
    private const int Mark = 0x3153534C; // "LSS1"

    public static void Write(BinaryWriter file, SoundClip sound)
    {
        file.Write(Mark);
        file.Write(sound.IsLoop);
        file.Write(sound.Takes.Count);
        foreach (var take in sound.Takes)
        {
            file.Write(take.Frames);
            file.Write(take.Packets.Count);
            foreach (var packet in take.Packets)
            {
                file.Write((ushort)packet.Length);
                file.Write(packet);
            }
        }
    }

    /// <exception cref="IOException">The file is broken.</exception>
    public static SoundClip Read(BinaryReader file, string name)
    {
        if (file.ReadInt32() != Mark)
        {
            throw new IOException("not a sound file, or an unsupported version");
        }

        var isLoop = file.ReadBoolean();
        var takes = new SoundTake[file.ReadCount(bytesEach: 8)];
        for (var index = 0; index < takes.Length; index++)
        {
            var frames = file.ReadInt32();
            var packets = new byte[file.ReadCount(bytesEach: 2)][];
            for (var packet = 0; packet < packets.Length; packet++)
            {
                var length = file.ReadUInt16();
                packets[packet] = file.ReadBytes(length);
                if (packets[packet].Length < length)
                {
                    throw new EndOfStreamException("the file is truncated");
                }
            }

            takes[index] = new SoundTake(frames, packets);
        }

        return new SoundClip(name, isLoop, takes);
    }
}
