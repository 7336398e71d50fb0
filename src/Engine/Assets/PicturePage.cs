using SkiaSharp;

namespace Engine.Assets;

/// <summary>The pixels of one or many pictures: a part of a file, read when they are first drawn.</summary>
public sealed class PicturePage : IDisposable
{
    // Leaves the other cores to the frame that is being painted meanwhile.
    private static readonly TaskScheduler Quietly =
        new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount / 2)).ConcurrentScheduler;

    private readonly Func<SKImage> _read;
    private readonly Action<string> _report;
    private SKImage? _image;
    private Lazy<SKImage>? _coming;

    /// <param name="read">Returns the pixels, or throws an <see cref="IOException"/>.</param>
    /// <param name="report">Called once with the reason if the pixels cannot be loaded.</param>
    public PicturePage(Func<SKImage> read, Action<string> report) => (_read, _report) = (read, report);

    /// <summary>A page that was drawn by the program itself and stays in memory.</summary>
    public PicturePage(SKImage image) : this(() => image, _ => { }) => _image = image;

    /// <summary>Includes pixels that were read ahead and have not been drawn yet.</summary>
    public long Bytes => (_coming is { IsValueCreated: true } coming ? coming.Value : _image) is { } image && image != Placeholder.Image
        ? (long)image.Width * image.Height * 4
        : 0;

    /// <summary>The number of <see cref="AssetStore.ReleaseUnused"/> calls since the page was last needed.</summary>
    internal int Age { get; set; }

    internal bool IsOpaque => _image?.AlphaType == SKAlphaType.Opaque;

    internal bool IsBroken => _image == Placeholder.Image;

    internal SKImage Image
    {
        get
        {
            Age = 0;
            if (_image == null)
            {
                _image = _coming?.Value ?? Load();
                _coming = null;
            }

            return _image;
        }
    }

    /// <summary>Starts decoding the pixels on another thread. What needs them before their turn decodes them itself.</summary>
    /// <param name="isUrgent">Whether the next frame shows them, and not only one that may follow.</param>
    internal void Prepare(bool isUrgent)
    {
        if (_image != null)
        {
            return;
        }

        Age = 0;
        if (_coming == null)
        {
            var coming = _coming = new Lazy<SKImage>(Load);
            Task.Factory.StartNew(() => coming.Value, CancellationToken.None, TaskCreationOptions.None, isUrgent ? TaskScheduler.Default : Quietly);
        }
    }

    private SKImage Load()
    {
        try
        {
            return _read();
        }
        catch (IOException fault)
        {
            _report(fault.Message);
            return Placeholder.Image;
        }
    }

    /// <summary>Frees the pixels. They are read again when they are needed.</summary>
    public void Dispose()
    {
        if (_coming is { IsValueCreated: true } coming)
        {
            _image = coming.Value;
            _coming = null;
        }

        if (!IsBroken)
        {
            // Returning megabytes to the system takes milliseconds.
            if (_image is { } image)
            {
                _ = Task.Run(image.Dispose);
            }

            _image = null;
        }
    }
}
