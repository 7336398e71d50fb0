using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Assets;

/// <summary>Allocates bitmaps whose memory goes back to the system as soon as they are freed.</summary>
internal static partial class PixelMemory
{
    private const int ReadAndWrite = 0x3;
    private const int PrivateAnonymousPopulated = 0x2 | 0x20 | 0x8000;
    private const nint Failed = -1;

    /// <summary>
    /// On Linux the pixels are mapped directly: the C library would keep freed blocks of this size in the arena of the thread that
    /// allocated them, which adds up to hundreds of megabytes. The allocators of the other systems return them.
    /// </summary>
    public static SKBitmap Allocate(SKImageInfo info)
    {
        var length = (nuint)info.BytesSize;
        var pixels = OperatingSystem.IsLinux() ? Map(0, length, ReadAndWrite, PrivateAnonymousPopulated, -1, 0) : Failed;
        if (pixels == Failed)
        {
            return new SKBitmap(info);
        }

        var bitmap = new SKBitmap();
        bitmap.InstallPixels(info, pixels, info.RowBytes, (address, _) => Unmap(address, length));
        return bitmap;
    }

    [LibraryImport("libc", EntryPoint = "mmap")]
    private static partial nint Map(nint address, nuint length, int protection, int flags, int file, nint offset);

    [LibraryImport("libc", EntryPoint = "munmap")]
    private static partial void Unmap(nint address, nuint length);
}
