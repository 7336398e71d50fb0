using Engine.Assets;
using Engine.Graphics;
using SkiaSharp;

namespace Engine.Canvas;

/// <summary>How a picture is fitted to a rectangle with a different aspect ratio.</summary>
public enum ImageFit
{
    /// <summary>The whole picture is visible, centred.</summary>
    Inside,

    /// <summary>The picture covers the rectangle; the excess is cropped.</summary>
    Cover,

    /// <summary>The picture is distorted to fill the rectangle.</summary>
    Stretch,

    /// <summary>It is scaled to the rectangle's height and repeated from left to right.</summary>
    Tile,
}

/// <summary>Fills its rectangle with a picture, or with its colour alone.</summary>
public sealed class Image : Graphic, ILayoutSource
{
    private readonly StillCopy _still = new();

    public Picture? Picture
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                MarkLayout();
                if (IsLive)
                {
                    Object.Loop.Screen.ChangedImages.Add(this);
                }
            }
        }
    }

    public Shade Shade { get; set; }

    /// <summary>The part that is shown, from 0 to 1, starting at the left. A bar with round ends keeps them.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>Ignored for pictures with stretch borders.</summary>
    public ImageFit Fit { get; set; }

    /// <summary>Where the picture stands when it is larger or smaller than the rectangle; tiles start from there.</summary>
    public Align PictureAlign { get; set; } = Align.Middle;

    /// <summary>Moves the tiles to the left, in tile widths.</summary>
    public float TileOffset { get; set; }

    /// <summary>Mirrored from left to right.</summary>
    public bool IsFlipped { get; set; }

    /// <summary>A stretchable picture or a plain colour fills the available space.</summary>
    internal bool HasOwnSize => Picture is { Borders.IsEmpty: true };

    /// <summary>A white image is still waiting for its picture, so nothing is drawn.</summary>
    internal bool IsBlank => Picture == null && Color.WithAlpha(255) == SKColors.White;

    /// <summary>Whether nothing shows through its rectangle.</summary>
    internal bool IsOpaque => Color.Alpha == 255 && FillAmount >= 1 && (Picture == null
        ? !IsBlank
        : Fit != ImageFit.Tile && Picture.IsOpaque && (Fit != ImageFit.Inside || Math.Abs((Rect.Width * Picture.Size.Height) - (Rect.Height * Picture.Size.Width)) < 1));

    /// <summary>Takes the picture's own size.</summary>
    public void SetNativeSize()
    {
        if (Picture != null)
        {
            Rect.Size = new(Picture.Size.Width, Picture.Size.Height);
        }
    }

    public Room Measure(int axis)
    {
        if (!HasOwnSize || (Fit == ImageFit.Tile && axis == 0))
        {
            return default;
        }

        return new Room(0, axis == 0 ? Picture!.Size.Width : Picture!.Size.Height);
    }

    protected internal override void OnEnabled() => Object.Loop.Screen.ChangedImages.Add(this);

    protected internal override void OnDisabled() => Object.Loop.Screen.ChangedImages.Remove(this);

    protected internal override void Draw(SKCanvas canvas, SKSize size)
    {
        if (Color.Alpha == 0 || FillAmount <= 0)
        {
            return;
        }

        var box = SKRect.Create(size);
        if (Picture == null)
        {
            DrawPlain(canvas, box);
            return;
        }

        var paint = Tint.For(Color, Shade);
        if (HasOwnSize && Fit == ImageFit.Tile)
        {
            DrawTiles(canvas, Picture, box, paint);
            return;
        }

        var isCut = HasOwnSize && Fit == ImageFit.Cover;
        if (FillAmount >= 1 && !IsFlipped && !isCut)
        {
            box = Place(Picture, box);
            if (Object.Loop.Screen.StillCopies is not { } copies || !_still.TryDraw(copies, canvas, Picture, box, (Color, Shade)))
            {
                Picture.Draw(canvas, box, paint);
            }

            return;
        }

        canvas.Save();
        if (isCut)
        {
            canvas.ClipRect(box);
        }

        box = Place(Picture, box);

        if (IsFlipped)
        {
            canvas.Translate(size.Width, 0);
            canvas.Scale(-1, 1);
        }

        if (FillAmount < 1 && !HasOwnSize)
        {
            box = Filled(box);
        }
        else if (FillAmount < 1)
        {
            canvas.ClipRect(Filled(box));
        }

        Picture.Draw(canvas, box, paint);
        canvas.Restore();
    }

    private void DrawTiles(SKCanvas canvas, Picture picture, SKRect box, SKPaint paint)
    {
        var width = picture.Size.Width * box.Height / picture.Size.Height;
        if (width < 1)
        {
            return;
        }

        var start = ((box.Width - width) * PictureAlign.Part(0)) - (TileOffset * width);
        canvas.Save();
        canvas.ClipRect(SKRect.Inflate(box, 0, Overhang));
        for (var left = start - (MathF.Ceiling(start / width) * width); left < box.Width; left += width)
        {
            picture.Draw(canvas, SKRect.Create(left, 0, width, box.Height), paint);
        }

        canvas.Restore();
    }

    private void DrawPlain(SKCanvas canvas, SKRect box)
    {
        if (!IsBlank)
        {
            using var paint = new SKPaint { Color = Color };
            canvas.DrawRect(Filled(box), paint);
        }
    }

    private SKRect Place(Picture picture, SKRect box)
    {
        if (!HasOwnSize || Fit == ImageFit.Stretch)
        {
            return box;
        }

        var (across, down) = (box.Width / picture.Size.Width, box.Height / picture.Size.Height);
        var scale = Fit == ImageFit.Cover ? Math.Max(across, down) : Math.Min(across, down);
        var (wide, tall) = (picture.Size.Width * scale, picture.Size.Height * scale);
        return SKRect.Create((box.Width - wide) * PictureAlign.Part(0), (box.Height - tall) * PictureAlign.Part(1), wide, tall);
    }

    private SKRect Filled(SKRect box)
    {
        // A nearly empty bar keeps its round ends.
        var leastWidth = Math.Min(Picture?.Least.Width ?? 0, box.Width);
        return box with { Right = box.Left + Math.Max(box.Width * Math.Clamp(FillAmount, 0, 1), leastWidth) };
    }

    private void MarkLayout()
    {
        if (Object != null)
        {
            UiCanvas.MarkLayout(Rect);
        }
    }
}

/// <summary>Shows an image that changes while it is shown: a video, a scene drawn elsewhere.</summary>
public sealed class RawImage : Graphic
{
    public SKImage? Texture { get; set; }

    protected internal override void Draw(SKCanvas canvas, SKSize size)
    {
        if (Texture != null)
        {
            canvas.DrawImage(Texture, SKRect.Create(size), new SKSamplingOptions(SKFilterMode.Linear), Tint.For(Color));
        }
    }
}
