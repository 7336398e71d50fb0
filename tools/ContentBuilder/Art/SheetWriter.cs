using Engine.Assets;
using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>Packs finished pictures into the pages of one built file.</summary>
/// <param name="sharesPages">Whether its small pictures are mostly seen together.</param>
internal sealed class SheetWriter(bool sharesPages = true)
{
    // Texture filtering samples slightly beyond a picture's own pixels.
    private const int Gutter = 4;
    // A page is decoded as a whole when one of its pictures is first drawn; this size takes about 3 ms.
    private const int LargestPage = 1024;
    // A piece this large is decoded separately, when it is first seen.
    private const int LargePiece = 300 * 300;

    private readonly List<Pixels> _pieces = [];
    private readonly List<PictureInfo> _pictures = [];

    /// <summary>Adds a picture whose origin is that of its file.</summary>
    /// <param name="box">The picture's box in the units of its file.</param>
    public void Add(string name, SKRect box, params IReadOnlyList<Pixels> pieces) =>
        Add(new PictureInfo(name, box.Size, new SKPoint(-box.Left, -box.Top), default, []), box, pieces);

    /// <param name="info">All but the pieces.</param>
    public void Add(PictureInfo info, SKRect box, params IReadOnlyList<Pixels> pieces)
    {
        _pictures.Add(info with { Pieces = [.. pieces.Select((piece, index) => new PicturePiece(Place(piece, box), _pieces.Count + index, default))] });
        _pieces.AddRange(pieces);
    }

    /// <summary>Adds another name for pictures that lie over each other.</summary>
    public void Join(string name, IEnumerable<string> pictures)
    {
        var parts = pictures.Select(part => _pictures.Single(picture => picture.Name == part)).ToList();
        _pictures.Add(parts[0] with { Name = name, Pieces = [.. parts.SelectMany(part => part.Pieces)] });
    }

    /// <summary>Adds the names in <c>data-also</c>: the game requests one picture by several names.</summary>
    public void AddOtherNames(Drawing drawing, string name)
    {
        foreach (var other in Drawing.Text(drawing.Root, "data-also")?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [])
        {
            Join(other, [name]);
        }
    }

    /// <summary>Pictures keep the order in which they were added.</summary>
    public void Write(BinaryWriter file)
    {
        var places = new (int Page, SKRectI Cell)[_pieces.Count];
        var pages = new List<byte[]>();
        var open = new List<int>();
        foreach (var index in Enumerable.Range(0, _pieces.Count).OrderByDescending(index => _pieces[index].Bitmap.Height))
        {
            var bitmap = _pieces[index].Bitmap;
            if (!sharesPages || bitmap.Width * bitmap.Height > LargePiece)
            {
                places[index] = (pages.Count, bitmap.Info.Rect);
                pages.Add(Encode(bitmap));
            }
            else
            {
                open.Add(index);
            }
        }

        while (open.Count > 0)
        {
            var (cells, size) = FillPage(open);
            using var page = new SKBitmap(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
            foreach (var (index, cell) in cells)
            {
                Copy(_pieces[index].Bitmap, page, cell.Location);
                places[index] = (pages.Count, cell);
            }

            pages.Add(Encode(page));
            open.RemoveAll(cells.ContainsKey);
        }

        PictureSheet.Write(file, pages, [.. _pictures.Select(picture => picture with
        {
            Pieces = [.. picture.Pieces.Select(piece => piece with { Page = places[piece.Page].Page, Cell = Inside(places[piece.Page].Cell, _pieces[piece.Page].Margin) })],
        })]);
        _pieces.ForEach(piece => piece.Dispose());
    }

    private static SKRectI Inside(SKRectI cell, int margin) => SKRectI.Inflate(cell, -margin, -margin);

    private static SKRect Place(Pixels piece, SKRect box)
    {
        var place = piece.Place;
        place.Offset(-box.Left, -box.Top);
        return place;
    }

    /// <summary>Packs rows of decreasing height, as many as fit on one page.</summary>
    private (Dictionary<int, SKRectI> Cells, SKSizeI Size) FillPage(List<int> open)
    {
        var cells = new Dictionary<int, SKRectI>();
        var area = open.Sum(index => (double)(_pieces[index].Bitmap.Width + Gutter) * (_pieces[index].Bitmap.Height + Gutter));
        var width = Math.Max(open.Max(index => _pieces[index].Bitmap.Width), Math.Min(LargestPage, (int)Math.Sqrt(area * 1.1)));
        var (x, y, rowHeight, used) = (0, 0, 0, new SKSizeI(1, 1));
        foreach (var index in open)
        {
            var bitmap = _pieces[index].Bitmap;
            if (x + bitmap.Width > width)
            {
                (x, y, rowHeight) = (0, y + rowHeight + Gutter, 0);
            }

            if (cells.Count > 0 && y + bitmap.Height > LargestPage)
            {
                break;
            }

            cells[index] = SKRectI.Create(x, y, bitmap.Width, bitmap.Height);
            rowHeight = Math.Max(rowHeight, bitmap.Height);
            used = new SKSizeI(Math.Max(used.Width, x + bitmap.Width), Math.Max(used.Height, y + bitmap.Height));
            x += bitmap.Width + Gutter;
        }

        return (cells, used);
    }

    private static void Copy(SKBitmap from, SKBitmap page, SKPointI place)
    {
        var source = from.GetPixelSpan();
        var target = page.GetPixelSpan();
        for (var y = 0; y < from.Height; y++)
        {
            source.Slice(y * from.RowBytes, from.Width * 4).CopyTo(target[(((place.Y + y) * page.RowBytes) + (place.X * 4))..]);
        }
    }

    private static byte[] Encode(SKBitmap page)
    {
        using var pixels = page.PeekPixels();
        return PictureSheet.EncodePage(pixels);
    }
}
