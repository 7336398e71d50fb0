using Engine.Canvas;
using Engine.Text;

namespace Client.Framework.Widgets;

/// <summary>The font, width and alignment of a text bubble.</summary>
public sealed class TextParams
{
    /// <summary>Uses <see cref="FontAsset"/> and <see cref="Size"/> instead of the bubble's own.</summary>
    public bool IsEnable { get; init; }

    public Font? FontAsset { get; init; }

    public int Size { get; init; } = 24;

    /// <summary>A longer text wraps.</summary>
    public float TextWidth { get; set; } = 460;

    public Align TextOptions { get; init; } = Align.TopLeft;
}
