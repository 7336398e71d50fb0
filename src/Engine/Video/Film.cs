using Engine.Sound;
using SkiaSharp;

namespace Engine.Video;

/// <summary>Decodes a film's frames slightly ahead of playback.</summary>
internal sealed class Film : IDisposable
{
    private const int Ahead = 4;

    private readonly VideoFile _file;
    private readonly Queue<(int Index, SKImage Picture)> _ready = new();
    private readonly Thread _worker;
    private int _due;
    private bool _isStopped;

    public Film(VideoFile file)
    {
        _file = file;
        _worker = new Thread(Decode) { IsBackground = true, Name = "Film" };
        _worker.Start();
    }

    public SoundTake? Sound => _file.Sound;

    public double Seconds => _file.Seconds;

    /// <summary>The error that stopped decoding.</summary>
    public Exception? Fault { get; private set; }

    /// <summary>Returns the frame for that time if it is new and ready. The caller owns the image.</summary>
    public SKImage? PictureAt(double seconds)
    {
        lock (_ready)
        {
            _due = Math.Min((int)(seconds / _file.SecondsPerPicture), _file.Pictures - 1);
            SKImage? newest = null;
            while (_ready.TryPeek(out var next) && next.Index <= _due)
            {
                newest?.Dispose();
                newest = _ready.Dequeue().Picture;
            }

            Monitor.Pulse(_ready);
            return newest;
        }
    }

    private void Decode()
    {
        try
        {
            for (var index = 0; index < _file.Pictures; index++)
            {
                lock (_ready)
                {
                    while (_ready.Count >= Ahead && !_isStopped)
                    {
                        Monitor.Wait(_ready);
                    }

                    if (_isStopped)
                    {
                        return;
                    }

                    // A slow machine drops frames rather than fall behind the sound.
                    index = Math.Max(index, _due);
                }

                using var data = SKData.CreateCopy(_file.ReadPicture(index));
                var picture = Decode(data) ?? throw new IOException($"frame {index} is corrupt");
                lock (_ready)
                {
                    _ready.Enqueue((index, picture));
                }
            }
        }
        catch (Exception fault) when (fault is IOException or ObjectDisposedException)
        {
            Fault = fault;
        }
    }

    public void Dispose()
    {
        lock (_ready)
        {
            _isStopped = true;
            Monitor.Pulse(_ready);
        }

        _worker.Join();
        while (_ready.TryDequeue(out var rest))
        {
            rest.Picture.Dispose();
        }

        _file.Dispose();
    }

    private static SKImage? Decode(SKData data)
    {
        using var codec = SKCodec.Create(data);
        if (codec == null)
        {
            return null;
        }

        // Use the screen's pixel format, so nothing is converted while drawing.
        using var pixels = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKImageInfo.PlatformColorType, codec.Info.AlphaType == SKAlphaType.Opaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        if (codec.GetPixels(pixels.Info, pixels.GetPixels()) != SKCodecResult.Success)
        {
            return null;
        }

        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }
}
