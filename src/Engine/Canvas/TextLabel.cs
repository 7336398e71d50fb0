using System.Numerics;
using Engine.Text;
using SkiaSharp;

namespace Engine.Canvas;

/// <summary>A text on a canvas, with the tags of <see cref="Markup"/>. It wraps in its width and asks for the height that it needs.</summary>
public sealed class TextLabel : Graphic, ILayoutSource, IDisposable
{
    private const string DefaultFont = "Inter-Medium";

    // The minimum scale to which non-wrapping text shrinks before it is clipped.
    private const float Smallest = 0.55f;

    private readonly TextLayout _layout = new();
    private readonly TextLayout _measured = new();
    private float _layoutWidth = float.NaN;
    private float _measuredWidth = float.NaN;

    public string Text { get; set => Set(ref field, value ?? ""); } = "";

    /// <summary>The label of the text that the template gave it, for components that format that text later.</summary>
    public string? TextId { get; internal set; }

    public Font? Font { get; set => Set(ref field, value); }

    public float FontSize { get; set => Set(ref field, value); } = 24;

    /// <summary>From one line to the next, as a multiple of the font's size.</summary>
    public float LineHeight { get; set => Set(ref field, value); } = 1.3f;

    public bool Wraps { get; set => Set(ref field, value); } = true;

    /// <summary>If false, tags are shown literally; use this for text that players type.</summary>
    public bool HasTags { get; set => Set(ref field, value); } = true;

    /// <summary>Uses equal-width digits, so a clock or counter does not jitter.</summary>
    public bool HasEvenDigits { get; set => Set(ref field, value); }

    public Align Align { get; set; } = Align.Middle;

    /// <summary>Between the rectangle and the text.</summary>
    public Edges Padding { get; set => Set(ref field, value); }

    public SKColor Outline { get; set; }

    public float OutlineWidth { get; set; }

    /// <summary>The colour of the drop shadow below the text.</summary>
    public SKColor Shadow { get; set; }

    public float ShadowDepth { get; set; }

    /// <summary>For the typewriter effect: the remaining characters are hidden but keep their space.</summary>
    public int ShownCharacters { get; set; } = int.MaxValue;

    /// <summary>Without tags.</summary>
    public int CharacterCount => Laid().Text.Length;

    /// <summary>Of the whole text in one line.</summary>
    public float PreferredWidth => Natural().Size.Width + Padding.Left + Padding.Right;

    /// <summary>In the rectangle's width.</summary>
    public float PreferredHeight => Laid().Size.Height + Padding.Top + Padding.Bottom;

    /// <inheritdoc cref="TextLayout.HasBrokenWord"/>
    public bool HasBrokenWord => Laid().HasBrokenWord;

    /// <summary>The area that the lines take as drawn, in the coordinates of <see cref="RectTransform.Box"/>.</summary>
    public Box TextBox
    {
        get
        {
            var layout = Laid();
            var size = new Vector2(layout.Size.Width, layout.Size.Height) * ScaleOf(layout);
            var left = Rect.Box.Min.X + Padding.Left + ((Inside - size.X) * Align.Part(0));
            var middle = Rect.Box.Max.Y - Corner(layout).Y - (layout.Size.Height / 2);
            return new Box(new Vector2(left, middle - (size.Y / 2)), size);
        }
    }

    internal TextLook Look => new(Color, Align.Part(0), Outline, OutlineWidth, Shadow, ShadowDepth);

    private float Inside => Rect.Width - Padding.Left - Padding.Right;

    public Room Measure(int axis)
    {
        // Empty text takes up no line.
        if (Text.Length == 0)
        {
            return default;
        }

        if (axis == 1)
        {
            return new Room(PreferredHeight, PreferredHeight);
        }

        return new Room(Wraps ? 0 : PreferredWidth * Smallest, PreferredWidth);
    }

    /// <summary>The id of the link at a pixel of the screen.</summary>
    public string? LinkAt(Vector2 pixel)
    {
        var point = FromCorner(pixel);
        return Laid().LinkAt(point, Inside, Look);
    }

    public void Dispose()
    {
        _layout.Dispose();
        _measured.Dispose();
    }

    protected internal override void OnDestroyed() => Dispose();

    protected internal override void Draw(SKCanvas canvas, SKSize size)
    {
        if (Text.Length == 0 || Color.Alpha == 0)
        {
            return;
        }

        var layout = Laid();
        var corner = Corner(layout);
        var inside = Inside;
        var scale = ScaleOf(layout);
        if (scale == 1)
        {
            layout.Draw(canvas, corner, inside, Look, ShownCharacters);
            return;
        }

        canvas.Save();
        canvas.Translate(Padding.Left + (inside * Align.Part(0)), corner.Y + (layout.Size.Height / 2));
        canvas.Scale(scale);
        layout.Draw(canvas, new SKPoint(-layout.Size.Width * Align.Part(0), -layout.Size.Height / 2), layout.Size.Width, Look, ShownCharacters);
        canvas.Restore();
    }

    /// <summary>Where the caret stands before a character: its upper end, from the rectangle's upper left corner.</summary>
    public SKPoint CaretAt(int character)
    {
        var layout = Laid();
        var (corner, caret) = (Corner(layout), layout.Caret(character, Inside, Look));
        return new SKPoint(corner.X + caret.X, corner.Y + caret.Y);
    }

    public int CharacterAt(Vector2 pixel) => Laid().CharacterAt(FromCorner(pixel), Inside, Look);

    private SKPoint FromCorner(Vector2 pixel)
    {
        var (point, box, corner) = (UiCanvas.ToLocal(Rect, pixel), Rect.Box, Corner(Laid()));
        return new SKPoint(point.X - box.Min.X - corner.X, box.Max.Y - point.Y - corner.Y);
    }

    private float ScaleOf(TextLayout layout) => Wraps || layout.Size.Width <= Inside ? 1 : Math.Max(Smallest, Inside / layout.Size.Width);

    private SKPoint Corner(TextLayout layout)
    {
        var room = Rect.Height - Padding.Top - Padding.Bottom - layout.Size.Height;
        return new SKPoint(Padding.Left, Padding.Top + (room * Align.Part(1)));
    }

    private TextLayout Laid()
    {
        var width = Wraps ? Math.Max(0, Inside) : float.PositiveInfinity;
        return Lay(_layout, ref _layoutWidth, width);
    }

    private TextLayout Natural() => Wraps ? Lay(_measured, ref _measuredWidth, float.PositiveInfinity) : Laid();

    private TextLayout Lay(TextLayout layout, ref float known, float width)
    {
        if (known != width)
        {
            var assets = Object.Loop.Assets;
            layout.Set(Text, new TextStyle(Font ?? assets.Get<Font>(DefaultFont), FontSize, LineHeight, HasTags, HasEvenDigits), assets, width);
            known = width;
        }

        return layout;
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
        {
            return;
        }

        field = value;
        _layoutWidth = _measuredWidth = float.NaN;
        if (Object != null)
        {
            UiCanvas.MarkLayout(Rect);
        }
    }
}
