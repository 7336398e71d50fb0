using System.Buffers.Binary;
using Engine.Sound;

namespace Engine.Video;

/// <summary>An .mp4 file with Motion JPEG pictures and Opus sound. The pictures stay in the file until they are shown.</summary>
public sealed class VideoFile : IDisposable
{
    private readonly FileStream _file;
    private readonly List<Track> _tracks = [];
    private readonly Track _pictures;

    /// <exception cref="IOException">The file is missing or broken.</exception>
    public VideoFile(string path)
    {
        _file = File.OpenRead(path);
        try
        {
            ReadBoxes(0, _file.Length, new Track());
            _pictures = _tracks.Find(track => track.Codec == "mp4v") ?? throw new IOException("the file has no video track");
            Sound = _tracks.Find(track => track.Codec == "Opus") is { } sound ? ReadSound(sound) : null;
        }
        catch (Exception fault)
        {
            _file.Dispose();
            // A corrupt table can cause any exception.
            throw fault is IOException ? fault : new IOException($"the file is corrupt: {fault.Message}");
        }
    }

    public SoundTake? Sound { get; }

    public int Pictures => _pictures.Samples.Count;

    public double Seconds => Pictures * SecondsPerPicture;

    public double SecondsPerPicture => _pictures.SampleLength / (double)_pictures.Scale;

    /// <summary>Returns one encoded frame.</summary>
    public byte[] ReadPicture(int index) => Read(_pictures.Samples[index]);

    public void Dispose() => _file.Dispose();

    private byte[] Read((long Start, int Length) sample)
    {
        var data = new byte[sample.Length];
        if (RandomAccess.Read(_file.SafeFileHandle, data, sample.Start) < data.Length)
        {
            throw new EndOfStreamException("the file is truncated");
        }

        return data;
    }

    private SoundTake ReadSound(Track track)
    {
        var packets = track.Samples.Select(Read).ToList();
        return new SoundTake((packets.Count * SoundTake.PacketFrames) - track.Lead, packets, track.Lead);
    }

    private void ReadBoxes(long start, long end, Track track)
    {
        while (start + 8 <= end)
        {
            var head = Read((start, 8));
            var length = (long)BinaryPrimitives.ReadUInt32BigEndian(head);
            var name = System.Text.Encoding.ASCII.GetString(head, 4, 4);
            if (length < 8 || start + length > end)
            {
                throw new IOException($"the box '{name}' is corrupt");
            }

            switch (name)
            {
                case "trak":
                    var inner = new Track();
                    ReadBoxes(start + 8, start + length, inner);
                    inner.Settle();
                    _tracks.Add(inner);
                    break;
                case "moov" or "mdia" or "minf" or "stbl":
                    ReadBoxes(start + 8, start + length, track);
                    break;
                case "mdhd" or "stsd" or "stts" or "stsc" or "stsz" or "stco":
                    track.Take(name, Read((start + 8, (int)length - 8)));
                    break;
            }

            start += length;
        }
    }

    /// <summary>The tables that tell where the samples of a track lie.</summary>
    private sealed class Track
    {
        private int[] _groups = [];
        private int[] _sizes = [];
        private int[] _starts = [];

        public string Codec { get; private set; } = "";

        public int Scale { get; private set; } = 1;

        public int SampleLength { get; private set; } = 1;

        public int Lead { get; private set; }

        public List<(long Start, int Length)> Samples { get; } = [];

        public void Take(string name, byte[] data)
        {
            switch (name)
            {
                case "mdhd":
                    Scale = Number(data, 12);
                    break;
                case "stsd":
                    Codec = System.Text.Encoding.ASCII.GetString(data, 12, 4);
                    var opus = data.AsSpan().IndexOf("dOps"u8);
                    Lead = opus < 0 ? 0 : BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(opus + 6));
                    break;
                case "stts":
                    SampleLength = Number(data, 12);
                    break;
                case "stsc":
                    _groups = Numbers(data, 8);
                    break;
                case "stsz":
                    _sizes = Number(data, 4) is > 0 and var same ? [.. Enumerable.Repeat(same, Number(data, 8))] : Numbers(data, 12);
                    break;
                case "stco":
                    _starts = Numbers(data, 8);
                    break;
            }
        }

        /// <summary>Samples are stored in chunks; each table entry gives a first chunk and the samples per chunk from there on.</summary>
        public void Settle()
        {
            var sample = 0;
            for (var group = 0; group < _starts.Length; group++)
            {
                var row = 0;
                while (row + 3 < _groups.Length && _groups[row + 3] <= group + 1)
                {
                    row += 3;
                }

                long place = (uint)_starts[group];
                for (var count = _groups[row + 1]; count > 0 && sample < _sizes.Length; count--)
                {
                    Samples.Add((place, _sizes[sample]));
                    place += _sizes[sample++];
                }
            }
        }

        private static int Number(byte[] data, int place) => BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(place));

        private static int[] Numbers(byte[] data, int place)
        {
            var numbers = new int[(data.Length - place) / 4];
            for (var index = 0; index < numbers.Length; index++)
            {
                numbers[index] = Number(data, place + (index * 4));
            }

            return numbers;
        }
    }
}
