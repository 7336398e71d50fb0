using SkiaSharp;

namespace Engine.Assets;

/// <summary>A picture of the game, cut from a sheet that holds many. Its pixels are read when it is first drawn.</summary>
public sealed class Picture
{
    public required string Name { get; init; }

    /// <summary>In units, without the margin that its shadow needs.</summary>
    public required SKSize Size { get; init; }

    /// <summary>Where the drawing's own origin lies, from the upper left corner: the feet of a thing, the middle of an icon.</summary>
    public required SKPoint Origin { get; init; }

    /// <summary>What keeps its size when the picture is stretched. Empty: all is stretched.</summary>
    public SKRect Borders { get; init; }

    /// <summary>Fills the box, whose y grows downwards; the shadow may reach beyond it.</summary>
    public void Draw(SKCanvas canvas, SKRect box, SKPaint? paint = null)
    {
        canvas.DrawRect(box, paint);
    }
}
