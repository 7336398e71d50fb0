/*
 * Cuts a mix into equal stereo packets, encodes them in order with one encoder, and returns them
 * with the mix's own length, which leaves out the padding.
 */
using Concentus;
using Concentus.Enums;
using Engine.Sound;

namespace ContentBuilder.Sound;

/// <summary>Encodes a finished mix as Opus.</summary>
internal static class Coder
{
    /// <summary>
    /// 48000 / 50 = 960 frames, or 20 ms, one of the few durations Opus accepts.
    /// </summary>
    private const int PacketFrames = Mix.Rate / 50;
    private const int BitsPerSecond = 64000;

    public static SoundTake Code(Mix mix, bool isLoop)
    {
        var encoder = OpusCodecFactory.CreateEncoder(Mix.Rate, 2, OpusApplication.OPUS_APPLICATION_AUDIO);
        (encoder.Bitrate, encoder.Complexity) = (BitsPerSecond, 5);
        var packets = new List<byte[]>();
        var input = new float[PacketFrames * 2];
        var output = new byte[4000];
        // The encoder outputs the last frames with a delay.
        for (var start = 0; start < mix.Length + encoder.Lookahead; start += PacketFrames)
        {
            for (var index = 0; index < PacketFrames; index++)
            {
                var place = start + index;
                // Past the end a loop feeds its beginning again, so its last packets lead into the
                // seam without a gap.
                var isSilent = place >= mix.Length && !isLoop;
                input[index * 2] = isSilent ? 0 : mix.Left[place % mix.Length];
                input[(index * 2) + 1] = isSilent ? 0 : mix.Right[place % mix.Length];
            }

            // The range copies the bytes written, so the buffer can be reused.
            packets.Add(output[..encoder.Encode(input, PacketFrames, output, output.Length)]);
        }

        return new SoundTake(mix.Length, packets);
    }
}
