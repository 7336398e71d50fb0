using Engine.Animation;
using Engine.Assets;
using Engine.Sound;
using SkiaSharp;

namespace Engine.Tests.Assets;

public sealed class AssetStoreTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;
    private readonly List<string> _reports = [];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void PixelsAreLoadedOnFirstDrawAndReleasedWhenUnused()
    {
        WriteSheet("a.sheet", Encode(SKColors.Teal));
        using var store = new AssetStore(_folder, _reports.Add);
        var picture = store.Get<Picture>("leaf");
        Assert.Equal(0, store.PixelBytes);

        Assert.Equal(SKColors.Teal, Draw(picture));
        Assert.Equal(20 * 20 * 4, store.PixelBytes);

        store.ReleaseUnused();
        Assert.Equal(20 * 20 * 4, store.PixelBytes);
        store.ReleaseUnused();
        Assert.Equal(0, store.PixelBytes);
        Assert.Equal(SKColors.Teal, Draw(picture));
        Assert.Empty(_reports);
    }

    [Fact]
    public void OverTheBudgetOnlyTheLongestUnusedPixelsAreFreed()
    {
        const int pageBytes = 20 * 20 * 4;
        string[] names = ["oldest", "older", "newest"];
        Array.ForEach(names, name => WriteSheet(name + ".sheet", Encode(SKColors.Teal), name));
        using var store = new AssetStore(_folder, _reports.Add);
        foreach (var name in names)
        {
            Draw(store.Get<Picture>(name));
            store.ReleaseUnused(allowedBytes: 3 * pageBytes);
        }

        store.ReleaseUnused(allowedBytes: 2 * pageBytes);

        Draw(store.Get<Picture>("older"));
        Draw(store.Get<Picture>("newest"));
        Assert.Equal(2 * pageBytes, store.PixelBytes);
        Draw(store.Get<Picture>("oldest"));
        Assert.Equal(3 * pageBytes, store.PixelBytes);
    }

    [Fact]
    public void AMissingAssetGivesAPlaceholderAndIsReportedOnce()
    {
        WriteSheet("broken.sheet", [1, 2, 3]);
        Directory.CreateDirectory(Path.Combine(_folder, "puppets"));
        File.WriteAllText(Path.Combine(_folder, "puppets", "torn.puppet"), "torn");
        using var store = new AssetStore(_folder, _reports.Add);

        foreach (var name in new[] { "nobody", "nobody", "leaf", "leaf" })
        {
            Assert.NotEqual(SKColors.Black, Draw(store.Get<Picture>(name)));
        }

        new Figure(store.Get<Puppet>("torn")).Draw(new SKCanvas(new SKBitmap(4, 4)), new SKPaint());
        Assert.Equal(0, store.Get<SoundClip>("silence").Seconds);
        Assert.Collection(
            _reports,
            report => Assert.Contains("nobody", report),
            report => Assert.Contains("broken.sheet", report),
            report => Assert.Contains("torn.puppet", report),
            report => Assert.Contains("silence", report));
    }

    /// <summary>The offsets of the numbers of pictures, of a picture's pieces and of pages.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(45)]
    [InlineData(85)]
    public void ACountThatTheFileCannotHoldIsRefusedBeforeAnythingIsAllocated(int offset)
    {
        WriteSheet("a.sheet", Encode(SKColors.Teal));
        var bytes = File.ReadAllBytes(Path.Combine(_folder, "pictures", "a.sheet"));
        BitConverter.TryWriteBytes(bytes.AsSpan(offset), 20_000_000);

        var fault = Assert.Throws<IOException>(() => PictureSheet.Read(new BinaryReader(new MemoryStream(bytes)), "a.sheet", _reports.Add));

        Assert.Contains("20000000", fault.Message);
    }

    [Fact]
    public void APageWithAnyDamagedByteIsReportedOrUnchanged()
    {
        const int OpaqueFlag = 8;
        var page = Encode(SKColors.Teal);
        foreach (var index in Enumerable.Range(0, page.Length).Where(index => index != OpaqueFlag))
        {
            _reports.Clear();
            WriteSheet("a.sheet", [.. page[..index], (byte)~page[index], .. page[(index + 1)..]]);
            using var store = new AssetStore(_folder, _reports.Add);

            Assert.True(Draw(store.Get<Picture>("leaf")) == SKColors.Teal || _reports.Count == 1, $"Byte {index}");
        }
    }

    private void WriteSheet(string name, byte[] page, string picture = "leaf")
    {
        Directory.CreateDirectory(Path.Combine(_folder, "pictures"));
        using var file = new BinaryWriter(File.Create(Path.Combine(_folder, "pictures", name)));
        PictureSheet.Write(file, [page], [new PictureInfo(picture, new SKSize(20, 20), default, default, [new PicturePiece(new SKRect(0, 0, 20, 20), 0, new SKRectI(0, 0, 20, 20))])]);
    }

    private static byte[] Encode(SKColor color)
    {
        using var bitmap = new SKBitmap(20, 20);
        bitmap.Erase(color);
        return PictureSheet.EncodePage(bitmap.PeekPixels());
    }

    private static SKColor Draw(Picture picture)
    {
        using var bitmap = new SKBitmap(20, 20);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Black);
        picture.Draw(canvas, new SKRect(0, 0, 20, 20));
        return bitmap.GetPixel(9, 5);
    }
}
