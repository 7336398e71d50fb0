using Engine.Assets;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>
/// Keeps turned and tinted pictures that stand still as finished pixels of the window. On a processor, copying those is over twenty times faster
/// than turning or tinting the picture again. Scaling is quick enough to save the memory.
/// </summary>
internal sealed class StillCopies(Screen screen)
{
    private const int MostBytes = 48_000_000;
    private const int FramesBetweenTidying = 30;

    private readonly List<StillCopy> _copies = [];
    private Task _painting = Task.CompletedTask;

    /// <summary>Counts the frames that are drawn.</summary>
    public long Frame { get; private set; }

    /// <summary>Of all copies.</summary>
    public long Bytes => _copies.Sum(static copy => copy.Bytes);

    public void BeginFrame()
    {
        Frame++;
        if (Frame % FramesBetweenTidying == 0)
        {
            _copies.FindAll(copy => copy.DrawnIn < Frame - FramesBetweenTidying).ForEach(Remove);
        }
    }

    /// <summary>Starts painting a copy on another thread, unless one is being painted or there are too many.</summary>
    /// <param name="bounds">What the picture covers, in pixels of the window.</param>
    /// <param name="draw">Draws the picture as it is drawn into the window.</param>
    public void Make(StillCopy copy, SKRect bounds, Action<SKCanvas> draw)
    {
        var place = SKRectI.Intersect(SKRectI.Ceiling(bounds, outwards: true), SKRectI.Create((int)screen.Size.X, (int)screen.Size.Y));
        if (!_painting.IsCompleted || place.IsEmpty || Bytes + place.Width * place.Height * 4 > MostBytes)
        {
            return;
        }

        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(place));
        var picture = recorder.EndRecording();
        var painting = Task.Run(() => Paint(picture, place));
        copy.Begin(place, painting);
        _painting = painting;
        _copies.Add(copy);
    }

    public void Remove(StillCopy copy)
    {
        if (_copies.Remove(copy))
        {
            copy.Forget();
        }
    }

    private static SKImage Paint(SKPicture picture, SKRectI place)
    {
        using var bitmap = PixelMemory.Allocate(new SKImageInfo(place.Width, place.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.DrawPicture(picture, -place.Left, -place.Top);
        }

        picture.Dispose();
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }
}

/// <summary>The finished pixels of one picture, as long as it is drawn in the same place and in the same way.</summary>
internal sealed class StillCopy
{
    // Something that moves slowly stands still for a frame or two.
    private const int RestingFrames = 4;
    private const int LeastPixels = 10_000;

    private (Picture? Picture, SKRect Box, SKMatrix Matrix, (SKColor Color, Shade Shade) Tint) _look;
    private long _since;
    private SKRectI _place;
    private Task<SKImage>? _pixels;

    /// <summary>The frame in which the picture was drawn last.</summary>
    public long DrawnIn { get; private set; }

    public long Bytes => (long)_place.Width * _place.Height * 4;

    /// <summary>Draws the copy if there is one. Otherwise the caller has to draw the picture.</summary>
    public bool TryDraw(StillCopies copies, SKCanvas canvas, Picture picture, SKRect box, (SKColor Color, Shade Shade) tint)
    {
        var look = (picture, box, canvas.TotalMatrix, tint);
        if (look != _look || DrawnIn < copies.Frame - 1)
        {
            copies.Remove(this);
            (_look, _since) = (look, copies.Frame);
        }

        DrawnIn = copies.Frame;
        if (_pixels is { IsCompletedSuccessfully: true } pixels)
        {
            // It is needed again as soon as something changes.
            picture.Keep();
            canvas.Save();
            canvas.ResetMatrix();
            canvas.DrawImage(pixels.Result, _place.Left, _place.Top, SKSamplingOptions.Default);
            canvas.Restore();
            return true;
        }

        if (_pixels == null && copies.Frame - _since >= RestingFrames && (look.TotalMatrix.SkewX != 0 || tint.Shade != Shade.None || tint.Color.WithAlpha(255) != SKColors.White))
        {
            MakeCopy(copies, look.TotalMatrix, picture, box, tint);
        }

        return false;
    }

    public void Begin(SKRectI place, Task<SKImage> pixels) => (_place, _pixels) = (place, pixels);

    public void Forget()
    {
        // Returning megabytes to the system takes milliseconds.
        _pixels?.ContinueWith(static pixels => pixels.Result.Dispose(), TaskScheduler.Default);
        _pixels = null;
    }

    private void MakeCopy(StillCopies copies, SKMatrix matrix, Picture picture, SKRect box, (SKColor Color, Shade Shade) tint)
    {
        var bounds = matrix.MapRect(picture.Reach(box));
        if (bounds.Width * bounds.Height >= LeastPixels)
        {
            copies.Make(this, bounds, canvas =>
            {
                canvas.SetMatrix(matrix);
                picture.Draw(canvas, box, Tint.For(tint.Color, tint.Shade));
            });
        }
    }
}
