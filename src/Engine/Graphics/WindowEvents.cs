using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Input;
using Engine.Loop;
using SDL;
using static SDL.SDL3;

namespace Engine.Graphics;

/// <summary>Converts the system's window events into game input events.</summary>
internal sealed unsafe class WindowEvents : IDisposable
{
    private readonly SDL_Window* _window;
    private readonly GameLoop _loop;
    private readonly Action _drawOn;
    private readonly Thread _thread = Thread.CurrentThread;
    private GCHandle _self;

    /// <summary><paramref name="drawOn"/> runs a frame while the system blocks the event loop.</summary>
    public WindowEvents(SDL_Window* window, GameLoop loop, Action drawOn)
    {
        _window = window;
        (_loop, _drawOn) = (loop, drawOn);
        _self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(_self));
    }

    public void Handle()
    {
        SDL_Event next;
        while (SDL_PollEvent(&next))
        {
            Handle(next);
        }
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(_self));
        _self.Free();
    }

    // Some systems block the event loop while the player drags an edge of its window.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint self, SDL_Event* next)
    {
        var events = (WindowEvents)GCHandle.FromIntPtr(self).Target!;
        var isHeldUp = next->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && next->window.data1 != 0;
        if (isHeldUp && Thread.CurrentThread == events._thread && !events._loop.IsAdvancing)
        {
            EngineLog.Guard(events._drawOn);
        }

        return true;
    }

    private void Handle(in SDL_Event next)
    {
        var density = SDL_GetWindowPixelDensity(_window);
        switch (next.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                _loop.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                Minimize(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                Minimize(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                ChangeFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                ChangeFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                Add(new PointerLeft());
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Add(new PointerMoved(next.motion.x * density, next.motion.y * density));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when ButtonOf(next.button) is { } button:
                Add(new PointerPressed(button, next.button.x * density, next.button.y * density, next.button.clicks));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when ButtonOf(next.button) is { } button:
                Add(new PointerReleased(button, next.button.x * density, next.button.y * density));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Add(new WheelTurned(next.wheel.x, next.wheel.y, next.wheel.mouse_x * density, next.wheel.mouse_y * density));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when next.key.scancode == SDL_Scancode.SDL_SCANCODE_RETURN && (next.key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0:
                SwitchFullScreen(next.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                Add(new KeyPressed(KeyMap.KeyOf(next.key.scancode), KeyMap.ModifiersOf(next.key.mod), next.key.repeat));
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Add(new KeyReleased(KeyMap.KeyOf(next.key.scancode), KeyMap.ModifiersOf(next.key.mod)));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Add(new TextTyped(next.text.GetText() ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Add(new TextComposed(next.edit.GetText() ?? "", next.edit.start));
                break;
        }
    }

    private void Add(InputEvent next) => _loop.Input.Queue.Add(next);

    private void Minimize(bool isMinimized)
    {
        if (_loop.IsPaused != isMinimized)
        {
            _loop.Pause(isMinimized);
        }
    }

    private void ChangeFocus(bool hasFocus)
    {
        Add(new FocusChanged(hasFocus));
        _loop.ChangeFocus(hasFocus);
    }

    private void SwitchFullScreen(bool isRepeated)
    {
        if (!isRepeated)
        {
            var isFull = SDL_GetWindowFlags(_window).HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);
            SDL_SetWindowFullscreen(_window, !isFull);
        }
    }

    private static PointerButton? ButtonOf(in SDL_MouseButtonEvent press) => press.Button switch
    {
        SDLButton.SDL_BUTTON_LEFT => PointerButton.Primary,
        SDLButton.SDL_BUTTON_RIGHT => PointerButton.Secondary,
        SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
        _ => null,
    };
}
