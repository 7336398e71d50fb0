using Concentus;

namespace Engine.Sound;

/// <summary>Decodes a take from any position. Frames are pairs of samples, left and right.</summary>
internal sealed class SoundReader(SoundTake take)
{
    private const int PacketFrames = SoundTake.PacketFrames;

    // The number of packets that a decoder must process after a seek before its output is correct.
    private const int Warmup = 4;

    private readonly IOpusDecoder _decoder = OpusCodecFactory.CreateDecoder(SoundClip.Rate, 2);
    private readonly float[] _packet = new float[PacketFrames * 2];
    private int _next;

    /// <summary>The index of the currently decoded packet.</summary>
    private int _current = -1;

    /// <summary>Copies frames from a position, wrapping around if looping and padding with silence otherwise.</summary>
    public void Read(long place, bool isLooping, Span<float> frames)
    {
        while (frames.Length > 0)
        {
            if (take.Frames == 0 || place < 0 || (place >= take.Frames && !isLooping))
            {
                var silent = place < 0 ? (int)Math.Min(frames.Length, -place * 2) : frames.Length;
                frames[..silent].Clear();
                frames = frames[silent..];
                place += silent / 2;
                continue;
            }

            var inTake = (int)(place % take.Frames);
            var (packet, offset) = Math.DivRem(inTake + take.Lead, PacketFrames);
            Decode(packet);
            var count = Math.Min(frames.Length, Math.Min(PacketFrames - offset, take.Frames - inTake) * 2);
            _packet.AsSpan(offset * 2, count).CopyTo(frames);
            frames = frames[count..];
            place += count / 2;
        }
    }

    private void Decode(int packet)
    {
        if (packet == _current)
        {
            return;
        }

        if (packet != _next)
        {
            _decoder.ResetState();
            _next = Math.Max(0, packet - Warmup);
        }

        for (; _next <= packet; _next++)
        {
            try
            {
                _decoder.Decode(take.Packets[_next], _packet, PacketFrames, false);
            }
            catch (Exception fault) when (fault is OpusException or ArgumentException or IndexOutOfRangeException)
            {
                // A corrupt packet becomes silence.
                Array.Clear(_packet);
            }
        }

        _current = packet;
    }
}
