/*
 * Checks playback by measuring the samples that come out of the mixer. Source gives an object a
 * one-second sine tone, encoded by Tone, and Strength then tells how loud a given frequency is in
 * what was heard. Hear pulls samples from the mixer as an output would, while Advance moves only
 * the game loop, so a test can run the two clocks apart. One test uses a real Loudspeaker, with
 * SDL writing to a file instead of a device.
 */
using Concentus;
using Concentus.Enums;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using SDL;
using static SDL.SDL3;

namespace Engine.Tests.Sound;

/// <summary>
/// The SDL hints set here hold for the whole process, and xUnit does not run the tests of one
/// collection in parallel.
/// </summary>
[Collection("SDL")]
public sealed class SoundTests : IDisposable
{
    private const int Rate = SoundClip.Rate;

    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void APlayingSoundReachesTheOutput()
    {
        var path = Path.GetTempFileName();
        // Both hints must be set before the loudspeaker opens the audio device. The override
        // priority beats a driver chosen through the environment.
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, path);
        // Two different tones let a single recording show that one group is heard and the other is
        // muted.
        var (voice, music) = (Source("Sound", 440), Source("Music", 1000));
        _loop.Sound.SetFloat("MusicVolume", SoundMixer.Silent);
        voice.Play();
        music.Play();

        using (var speaker = new Loudspeaker())
        {
            speaker.Play(_loop.Sound);
            Assert.Equal("disk", SDL_GetCurrentAudioDriver());
            // The loop is not advanced here, so the sounds can end only through what the speaker
            // reads.
            Assert.True(SpinWait.SpinUntil(() => !voice.IsPlaying && !music.IsPlaying, TimeSpan.FromSeconds(30)), "The sounds do not end");
        }

        var heard = ReadSamples(path);
        File.Delete(path);
        Assert.InRange(Strength(heard, 440), 0.2, 0.3);
        Assert.InRange(Strength(heard, 1000), 0, 0.001);
    }

    [Fact]
    public void LoopsHaveNoSeamAndPitchMovesTheTone()
    {
        var source = Source("Sound", 400);
        source.Loop = true;
        source.Play();

        var heard = Hear(2.5f);

        Assert.InRange(Strength(heard, 400), 0.24, 0.26);
        // A sine changes by at most amplitude * 2 * pi * frequency / Rate from one sample to the
        // next. A click at the seam, crossed twice in 2.5 s, would exceed that by more than the
        // margin of one half.
        var steepest = Enumerable.Range(1, heard.Length - 1).Max(index => MathF.Abs(heard[index] - heard[index - 1]));
        Assert.InRange(steepest, 0, 0.25f * 2 * MathF.PI * 400 / Rate * 1.5f);

        source.Pitch = 2;
        // Discarded, so that the change of pitch itself stays out of the measurement.
        Hear(0.1f);
        Assert.InRange(Strength(Hear(1), 800), 0.23, 0.26);
    }

    [Fact]
    public void ASourceReportsItsPosition()
    {
        var source = Source("Sound", 400);
        source.Play(delaySeconds: 0.5f);
        Hear(0.4f);
        Assert.Equal(0, source.Position);

        Advance(0.1);
        Hear(0.4f);
        // 0.8 s were heard and 0.5 s of them were the delay. The 0.1 s of loop time in between
        // does not count on top.
        Assert.Equal(0.3f, source.Position, 0.001f);
        Assert.True(source.IsPlaying);

        source.Position = 0.9f;
        Hear(0.2f);
        Assert.False(source.IsPlaying);
        Assert.Equal(1, source.Position, 0.001f);

        source.Play();
        Assert.Equal(0, source.Position);

        // An interrupted sound resumes where it stopped; a position beyond the end is ignored.
        source.Stop();
        source.Position = 0.6f;
        source.Play();
        Advance(0.02);
        Hear(0.1f);
        Assert.Equal(0.7f, source.Position, 0.001f);
        source.Stop();
        // The clip lasts one second, so this is its end; had it been accepted, the sound would be
        // over within the next 0.1 s.
        source.Position = 1;
        source.Play();
        Hear(0.1f);
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void ASoundEndsOnTimeWithoutAnOutput()
    {
        var source = Source("Sound", 400);
        source.Play();
        Advance(0.5);
        Assert.True(source.IsPlaying);

        // Nothing reads the mixer, so loop time alone must carry the sound past its one second,
        // here to 1.1 s.
        Advance(0.6);
        Assert.False(source.IsPlaying);
    }

    /// <summary>
    /// A stop fades out within 0.25 s, and so does a loop whose object is destroyed, as it would
    /// never end by itself. A sound that does not loop plays its remaining 0.9 s.
    /// </summary>
    [Theory]
    [InlineData(false, false, 0.25f)]
    [InlineData(true, true, 0.25f)]
    [InlineData(false, true, 0.9f)]
    public void AStoppedSoundFadesAndOneWithoutItsObjectRingsOut(bool isLoop, bool isDestroyed, float seconds)
    {
        var source = Source("Sound", 400);
        source.Loop = isLoop;
        source.Play();
        Hear(0.1f);
        if (isDestroyed)
        {
            source.Object.Destroy();
        }
        else
        {
            source.Stop();
        }

        var rest = Hear(1);

        var end = Array.FindLastIndex(rest, sample => MathF.Abs(sample) > 0.001f) / (float)Rate;
        Assert.Equal(seconds, end, 0.01f);
        // An eighth of a second is half of the fade, where a linear one has halved the level of
        // 0.25. One full period of 400 Hz is searched, so it contains the peak.
        Assert.Equal(isLoop || !isDestroyed ? 0.125f : 0.25f, rest.Skip(Rate / 8).Take(Rate / 400).Max(), 0.01f);
    }

    private void Advance(double seconds)
    {
        // A started frame counts in full: 0.03 s gives two frames of 0.02 s.
        for (var frame = 0; frame < seconds * 50; frame++)
        {
            _loop.Advance(0.02);
        }
    }

    private AudioSource Source(string group, int hertz)
    {
        var source = new SceneObject(group).Add<AudioSource>();
        (source.Group, source.Clip) = (group, new SoundClip("tone", true, [Tone(hertz)]));
        return source;
    }

    /// <summary>One second of a sine wave at a quarter of full amplitude.</summary>
    private static SoundTake Tone(int hertz)
    {
        var encoder = OpusCodecFactory.CreateEncoder(Rate, 2, OpusApplication.OPUS_APPLICATION_AUDIO);
        encoder.Bitrate = 128000;
        var packets = new List<byte[]>();
        for (var packet = 0; packet < 51; packet++)
        {
            var samples = new float[1920];
            for (var index = 0; index < samples.Length; index++)
            {
                // The integer division gives both channels of a frame the same value, and packet *
                // 960 carries the phase on across packets: index 3 of packet 1 is frame 961.
                samples[index] = 0.25f * MathF.Sin(2 * MathF.PI * hertz * ((packet * 960) + (index / 2)) / Rate);
            }

            var code = new byte[2000];
            packets.Add(code[..encoder.Encode(samples, 960, code, code.Length)]);
        }

        return new SoundTake(Rate, packets);
    }

    private float[] Hear(float seconds)
    {
        var left = new List<float>();
        var buffer = new float[960];
        // Each read yields 480 stereo frames, so the time is rounded up to whole blocks. Only the
        // even indexes, the left channel, are kept.
        for (var frames = 0; frames < seconds * Rate; frames += 480)
        {
            _loop.Sound.Read(buffer);
            left.AddRange(buffer.Where((_, index) => index % 2 == 0));
        }

        return [.. left];
    }

    private static float[] ReadSamples(string path)
    {
        var bytes = File.ReadAllBytes(path);
        // A frame is two 32-bit floats, 8 bytes, of which the first is taken.
        return [.. Enumerable.Range(0, bytes.Length / 8).Select(frame => BitConverter.ToSingle(bytes, frame * 8))];
    }

    /// <summary>Returns the amplitude of one frequency in the loudest second.</summary>
    private static double Strength(float[] samples, double hertz)
    {
        var start = Math.Max(0, Array.FindIndex(samples, sample => MathF.Abs(sample) > 0.01f));
        // Half a second is measured, starting 2400 samples after the first audible one to leave
        // out the onset. In silence FindIndex gives -1, which Max turns into 0.
        var part = samples.Skip(start + 2400).Take(Rate / 2).ToArray();
        double sin = 0, cos = 0;
        for (var index = 0; index < part.Length; index++)
        {
            // Correlating with both sine and cosine makes the result independent of the phase.
            // Other frequencies largely cancel out, and the factor 2 / length turns the sum back
            // into an amplitude.
            sin += part[index] * Math.Sin(2 * Math.PI * hertz * index / Rate);
            cos += part[index] * Math.Cos(2 * Math.PI * hertz * index / Rate);
        }

        return 2 * Math.Sqrt((sin * sin) + (cos * cos)) / Math.Max(part.Length, 1);
    }
}
