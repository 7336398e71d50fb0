using Engine.Assets;
using Engine.Graphics;
using SkiaSharp;

namespace Engine.Canvas;

public enum FillWay
{
    Right,
    Left,
    Up,
    Down,

    /// <summary>Like a clock's hand, from the top.</summary>
    Clockwise,
}

/// <summary>Fills its rectangle with a picture, or with its colour alone.</summary>
public sealed class Image : Graphic, ILayoutSource
{
    public Picture? Picture
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                MarkLayout();
            }
        }
    }

    public Shade Shade { get; set; }

    /// <summary>The part that is shown, from 0 to 1. A bar with round ends keeps them.</summary>
    public float FillAmount { get; set; } = 1;

    public FillWay FillWay { get; set; }

    /// <summary>The picture is never stretched out of its proportions but stands in the middle.</summary>
    public bool KeepsProportions { get; set; } = true;

    /// <summary>Mirrored from left to right.</summary>
    public bool IsFlipped { get; set; }

    /// <summary>A picture that can be stretched, or a mere colour, takes the room that it is given.</summary>
    internal bool HasOwnSize => Picture is { Borders.IsEmpty: true };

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
        if (!HasOwnSize)
        {
            return default;
        }

        return new Room(0, axis == 0 ? Picture!.Size.Width : Picture!.Size.Height);
    }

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
        var isStretched = Picture.Borders != SKRect.Empty;
        if (!isStretched && KeepsProportions)
        {
            box = Fit(Picture.Size, box);
        }

        if (FillAmount >= 1 && !IsFlipped)
        {
            Picture.Draw(canvas, box, paint);
            return;
        }

        canvas.Save();
        if (IsFlipped)
        {
            canvas.Translate(size.Width, 0);
            canvas.Scale(-1, 1);
        }

        if (FillAmount < 1 && isStretched && FillWay != FillWay.Clockwise)
        {
            box = Filled(box);
        }
        else if (FillAmount < 1)
        {
            Clip(canvas, box);
        }

        Picture.Draw(canvas, box, paint);
        canvas.Restore();
    }

    // White is the colour of an image that still waits for its picture: there is nothing to show yet.
    private void DrawPlain(SKCanvas canvas, SKRect box)
    {
        if (Color.WithAlpha(255) != SKColors.White)
        {
            using var paint = new SKPaint { Color = Color };
            canvas.DrawRect(Filled(box), paint);
        }
    }

    private static SKRect Fit(SKSize picture, SKRect box)
    {
        var scale = Math.Min(box.Width / picture.Width, box.Height / picture.Height);
        var (wide, tall) = (picture.Width * scale, picture.Height * scale);
        return SKRect.Create(box.MidX - (wide / 2), box.MidY - (tall / 2), wide, tall);
    }

    private SKRect Filled(SKRect box)
    {
        var part = Math.Clamp(FillAmount, 0, 1);
        return FillWay switch
        {
            FillWay.Right => box with { Right = box.Left + (box.Width * part) },
            FillWay.Left => box with { Left = box.Right - (box.Width * part) },
            FillWay.Up => box with { Top = box.Bottom - (box.Height * part) },
            FillWay.Down => box with { Bottom = box.Top + (box.Height * part) },
            _ => box,
        };
    }

    private void Clip(SKCanvas canvas, SKRect box)
    {
        if (FillWay != FillWay.Clockwise)
        {
            canvas.ClipRect(Filled(box));
            return;
        }

        var radius = box.Width + box.Height;
        using var builder = new SKPathBuilder();
        builder.MoveTo(box.MidX, box.MidY);
        builder.ArcTo(SKRect.Create(box.MidX - radius, box.MidY - radius, radius * 2, radius * 2), -90, 360 * FillAmount, false);
        builder.Close();
        using var path = builder.Detach();
        canvas.ClipPath(path, antialias: true);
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
