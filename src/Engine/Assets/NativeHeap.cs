using System.Runtime.InteropServices;

namespace Engine.Assets;

/// <summary>The C library's heap, which holds all decoded pixels.</summary>
internal static unsafe class NativeHeap
{
    private static readonly nint MallocTrim =
        NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, "malloc_trim", out var address) ? address : 0;

    /// <summary>
    /// Returns freed memory to the system, on another thread. Only glibc needs this: it keeps freed blocks of a page's size in the
    /// arena of the thread that decoded them, which adds up to over 100 MB.
    /// </summary>
    public static void Trim()
    {
        if (MallocTrim != 0)
        {
            _ = Task.Run(() => ((delegate* unmanaged<nuint, int>)MallocTrim)(0));
        }
    }
}
