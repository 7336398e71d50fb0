using System.Runtime.InteropServices;
using Engine.Sound;

namespace Harness;

/// <summary>Takes the place of the loudspeaker: reads the mixer after every frame of an off-screen game and keeps the samples.</summary>
public sealed class SoundRecording : IDisposable
{
    private const int Channels = 2;

    private readonly OffscreenGame _game;
    private readonly List<float> _samples = [];
    private readonly float[] _frame = new float[(int)Math.Round(SoundClip.Rate * OffscreenGame.FrameSeconds) * Channels];

    public SoundRecording(OffscreenGame game)
    {
        _game = game;
        game.FrameEnded += ReadFrame;
    }

    /// <summary>The length so far. During a frame, this is the time at which the sounds started in it will begin.</summary>
    public double Seconds => (double)_samples.Count / Channels / SoundClip.Rate;

    /// <summary>The largest sample; 1 is full scale.</summary>
    public float Peak => _samples.Max(MathF.Abs);

    /// <summary>Returns the RMS level of a stretch, in decibels relative to full scale.</summary>
    public double Level(double from, double seconds)
    {
        var stretch = CollectionsMarshal.AsSpan(_samples)[IndexOf(from)..IndexOf(from + seconds)];
        var energy = 0.0;
        foreach (var sample in stretch)
        {
            energy += sample * sample;
        }

        return 10 * Math.Log10(Math.Max(energy / Math.Max(stretch.Length, 1), 1e-12));
    }

    /// <summary>Writes a stereo WAV file with 32-bit float samples.</summary>
    public void Save(string path)
    {
        const short FloatFormat = 3, BitsPerSample = 32, BytesPerFrame = Channels * sizeof(float);
        var data = MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(_samples));
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = new BinaryWriter(File.Create(path));
        file.Write("RIFF"u8);
        file.Write(36 + data.Length);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write(FloatFormat);
        file.Write((short)Channels);
        file.Write(SoundClip.Rate);
        file.Write(SoundClip.Rate * BytesPerFrame);
        file.Write(BytesPerFrame);
        file.Write(BitsPerSample);
        file.Write("data"u8);
        file.Write(data.Length);
        file.Write(data);
    }

    public void Dispose() => _game.FrameEnded -= ReadFrame;

    private int IndexOf(double seconds) => Math.Clamp((int)(seconds * SoundClip.Rate) * Channels, 0, _samples.Count);

    private void ReadFrame()
    {
        _game.Loop.Sound.Read(_frame);
        _samples.AddRange(_frame);
    }
}
