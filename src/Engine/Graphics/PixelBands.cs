using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Pixels that all processor cores paint together: each takes one horizontal band after the other.</summary>
internal sealed class PixelBands : IDisposable
{
    private const int Count = 20;

    private readonly SKSurface[] _bands = new SKSurface[Count];
    private readonly Action<int> _drawBand;
    private readonly SKPixmap _pixels;
    private SKPicture? _picture;

    public PixelBands(SKPixmap pixels)
    {
        _pixels = pixels;
        _drawBand = DrawBand;
        for (var index = 0; index < Count; index++)
        {
            var top = Top(index);
            _bands[index] = SKSurface.Create(pixels.Info.WithSize(pixels.Width, Top(index + 1) - top), pixels.GetPixels(0, top), pixels.RowBytes);
        }
    }

    public void Draw(SKPicture picture)
    {
        _picture = picture;
        Parallel.For(0, Count, _drawBand);
    }

    /// <summary>Copies all pixels into a bitmap of the same size. One core alone would need several milliseconds.</summary>
    public void CopyTo(SKBitmap copy) => Parallel.For(0, Count, index =>
    {
        var rows = Top(index)..Top(index + 1);
        RowsOf(_pixels.GetPixelSpan(), rows, _pixels.RowBytes).CopyTo(RowsOf(copy.GetPixelSpan(), rows, copy.RowBytes));
    });

    public void Dispose() => Array.ForEach(_bands, static band => band.Dispose());

    private static Span<byte> RowsOf(Span<byte> pixels, Range rows, int rowBytes) => pixels[(rows.Start.Value * rowBytes)..(rows.End.Value * rowBytes)];

    private int Top(int index) => _pixels.Height * index / Count;

    private void DrawBand(int index) => _bands[index].Canvas.DrawPicture(_picture, 0, -Top(index));
}
