using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Graphics;

public enum DrawWith
{
    /// <summary>OpenGL if a graphics card supports it, otherwise software rendering.</summary>
    Best,
    OpenGl,
    Processor,
}

/// <summary>A window and its rendering backend; the system requires choosing both together.</summary>
internal abstract unsafe class FrameSurface : IDisposable
{
    private static readonly string[] LinuxCardDevices = ["/dev/dri", "/dev/nvidiactl", "/dev/dxg", "/dev/mali0"];

    protected FrameSurface(string title, SKSizeI size, SDL_WindowFlags flags)
    {
        flags |= SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        Window = SDL_CreateWindow(title, size.Width, size.Height, flags);
        SdlException.ThrowIf(Window == null, "No window");
    }

    public SDL_Window* Window { get; }

    public SKSizeI Size { get; private set; }

    public abstract string Name { get; }

    /// <summary>The frame rate that <see cref="Show"/> waits for; 0 if it doesn't wait.</summary>
    public virtual float Vsync => 0;

    public static FrameSurface Open(string title, SKSizeI size, DrawWith drawWith)
    {
        if (drawWith == DrawWith.OpenGl || (drawWith == DrawWith.Best && MayHaveCard()))
        {
            try
            {
                return new OpenGlSurface(title, size, needsCard: drawWith == DrawWith.Best);
            }
            catch (SdlException) when (drawWith == DrawWith.Best)
            {
                // Fall back to software rendering, which is slower.
            }
        }

        return new BandedSurface(title, size);
    }

    /// <summary>Resizes the surface to the window; returns false if nothing changed.</summary>
    public bool TakeSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(Window, &width, &height);
        var size = new SKSizeI(width, height);
        if (size == Size || size.IsEmpty)
        {
            return false;
        }

        Size = size;
        Resize(size);
        return true;
    }

    public abstract void Draw(Action<SKCanvas> draw);

    /// <summary>Valid between <see cref="Draw"/> and <see cref="Show"/>.</summary>
    public abstract SKImage Snapshot();

    /// <summary>Copies the frame that was shown last; null where painting it again is quicker.</summary>
    public virtual Func<SKImage>? CopyFrame => null;

    public abstract void Show();

    public virtual void Dispose() => SDL_DestroyWindow(Window);

    protected abstract void Resize(SKSizeI size);

    // Without a device file OpenGL can only be a software driver, and loading that just to reject it blocks all threads for 0.1 s.
    private static bool MayHaveCard() => !OperatingSystem.IsLinux() || Array.Exists(LinuxCardDevices, Path.Exists);
}
