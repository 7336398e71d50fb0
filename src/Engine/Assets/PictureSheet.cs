/*
 * Writes and reads a sheet in one fixed order: mark, picture descriptions, page count, page
 * lengths, then the encoded pages end to end. Write expects pages made by EncodePage. Read takes
 * in descriptions and lengths, works out where the pages start, and gives each PicturePage a
 * function that opens the file again and runs DecodePage when the pixels are needed. A change to
 * the order in Write needs the same change in Read and ReadPieces, as do EncodePage and DecodePage
 * with each other.
 */
using System.IO.Compression;
using SkiaSharp;

namespace Engine.Assets;

/// <summary>The file format of built pictures: their descriptions, then the pages that hold their pixels.</summary>
public static class PictureSheet
{
    private const int Mark = 0x3253464C; // "LFS2"; counts up when the layout changes
    private const int LongestSide = 8192;

    public static void Write(BinaryWriter file, IReadOnlyList<byte[]> pages, IReadOnlyList<PictureInfo> pictures)
    {
        file.Write(Mark);
        file.Write(pictures.Count);
        foreach (var (name, size, origin, borders, pieces) in pictures)
        {
            file.Write(name);
            file.Write(size.Width, size.Height, origin.X, origin.Y);
            file.Write(borders.Left, borders.Top, borders.Right, borders.Bottom);
            file.Write(pieces.Count);
            foreach (var (drawn, page, cell) in pieces)
            {
                file.Write(drawn.Left, drawn.Top, drawn.Right, drawn.Bottom);
                file.Write(page, cell.Left, cell.Top, cell.Right, cell.Bottom);
            }
        }

        file.Write(pages.Count);
        // The lengths stand before the pages so that Read can find where a page starts without
        // touching pixel data.
        foreach (var page in pages)
        {
            file.Write(page.Length);
        }

        foreach (var page in pages)
        {
            file.Write(page);
        }
    }

    /// <summary>Reads no pixels yet. What follows in the file can be read afterwards.</summary>
    /// <exception cref="IOException">The file is broken.</exception>
    public static IReadOnlyList<Picture> Read(BinaryReader file, string path, Action<string> report)
    {
        if (file.ReadInt32() != Mark)
        {
            throw new IOException("not a picture sheet, or an unsupported version");
        }

        // A picture takes at least 37 bytes: 1 for the length of an empty name, 8 for the size, 8
        // for the origin, 16 for the borders and 4 for the number of pieces.
        var infos = new PictureInfo[file.ReadCount(bytesEach: 37)];
        for (var index = 0; index < infos.Length; index++)
        {
            // Arguments are evaluated from left to right, so their order here must be the order in
            // the file.
            infos[index] = new PictureInfo(
                file.ReadString(),
                new SKSize(file.ReadSingle(), file.ReadSingle()),
                file.ReadPoint(),
                file.ReadRect(),
                ReadPieces(file));
        }

        var lengths = new int[file.ReadCount(bytesEach: 4)];
        for (var index = 0; index < lengths.Length; index++)
        {
            lengths[index] = file.ReadCount(bytesEach: 1);
        }

        var pages = new PicturePage[lengths.Length];
        var start = file.BaseStream.Position;
        for (var index = 0; index < pages.Length; index++)
        {
            // The function runs later, when start has moved on, so it captures a copy. With pages
            // of 100 and 50 bytes from position 1000, the copies are 1000 and 1100, and start ends
            // at 1150.
            var from = start;
            pages[index] = new PicturePage(() => DecodePage(path, from), fault => report($"{path}: {fault}"));
            start += lengths[index];
        }

        // The cast turns a negative page number into a huge one, so one comparison rejects it
        // along with those that are too high.
        if (start > file.BaseStream.Length || infos.Any(info => info.Pieces.Count == 0 || info.Pieces.Any(piece => (uint)piece.Page >= pages.Length)))
        {
            throw new IOException("its pictures and pages don't match");
        }

        file.BaseStream.Position = start;
        // A picture gets one page per piece, in the order of its pieces. Pieces on the same page
        // share one PicturePage, and so its pixels.
        return [.. infos.Select(info => new Picture(info, [.. info.Pieces.Select(piece => pages[piece.Page])]))];
    }

    /// <summary>
    /// Encodes a page as its size and its compressed pixels, already in the format that is drawn. Such a page is smaller than a PNG and
    /// decodes about ten times as fast.
    /// </summary>
    public static byte[] EncodePage(SKPixmap pixels)
    {
        using var page = new SKBitmap(PageInfo(pixels.Width, pixels.Height, isOpaque: false));
        pixels.ReadPixels(page.Info, page.GetPixels(), page.RowBytes);

        var encoded = new MemoryStream();
        // The compressed stream is disposed before the writer, which completes its data and
        // checksum. ToArray still works on the closed MemoryStream.
        using (var header = new BinaryWriter(encoded))
        {
            header.Write(page.Width, page.Height);
            // An image marked as opaque is drawn much faster.
            header.Write(pixels.ComputeIsOpaque());
            using var compressed = new ZLibStream(encoded, CompressionLevel.Optimal);
            compressed.Write(page.GetPixelSpan());
        }

        return encoded.ToArray();
    }

    private static SKImage DecodePage(string path, long start)
    {
        using var file = new FilePart(path, start, 0).Open();
        var (width, height) = (file.ReadInt32(), file.ReadInt32());
        try
        {
            // Comes before the allocation, so a corrupt size cannot ask for more than 8192 x 8192
            // x 4 bytes, which is 256 MB.
            if (width is < 1 or > LongestSide || height is < 1 or > LongestSide)
            {
                throw new InvalidDataException($"its size is {width} x {height}");
            }

            using var page = PixelMemory.Allocate(PageInfo(width, height, file.ReadBoolean()));
            using var compressed = new ZLibStream(file.BaseStream, CompressionMode.Decompress);
            compressed.ReadExactly(page.GetPixelSpan());
            // Reading to the end verifies the checksum.
            if (compressed.ReadByte() >= 0)
            {
                throw new InvalidDataException("it has too many pixels");
            }

            // FromBitmap can share the memory of an immutable bitmap instead of copying it; the
            // image then keeps that memory alive after the bitmap is disposed.
            page.SetImmutable();
            return SKImage.FromBitmap(page);
        }
        catch (Exception fault) when (fault is InvalidDataException or EndOfStreamException)
        {
            // PicturePage turns only an IOException into the placeholder, and InvalidDataException
            // is not one.
            throw new IOException("its pixel data is corrupt", fault);
        }
    }

    /// <summary>
    /// The flag changes what the alpha byte means, not the layout, so pixels encoded as
    /// premultiplied can be decoded as opaque.
    /// </summary>
    private static SKImageInfo PageInfo(int width, int height, bool isOpaque) =>
        new(width, height, SKColorType.Bgra8888, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);

    private static PicturePiece[] ReadPieces(BinaryReader file)
    {
        var pieces = new PicturePiece[file.ReadCount(bytesEach: 36)];
        for (var index = 0; index < pieces.Length; index++)
        {
            pieces[index] = new PicturePiece(file.ReadRect(), file.ReadInt32(), new SKRectI(file.ReadInt32(), file.ReadInt32(), file.ReadInt32(), file.ReadInt32()));
        }

        return pieces;
    }
}
