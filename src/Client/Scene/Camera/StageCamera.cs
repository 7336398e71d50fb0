using System.Numerics;
using Engine.Graphics;

namespace Client.Scenes;

/// <summary>The stage's camera without its effects: its rest size for the window's shape, and its position apart from a shake or a shift.</summary>
public sealed class StageCamera : IDisposable
{
    /// <summary>The layers of a room are drawn for views up to this width. A wider window is zoomed in.</summary>
    private const float WidestView = 2560;

    /// <summary>The share of the height lost by that zoom that is taken from below, where the feet are.</summary>
    private const float CroppedBelow = 0.3f;

    private readonly float _fullSize;
    private readonly float _fullY;
    private Vector3 _shakeOffset;

    public StageCamera(Camera camera)
    {
        Camera = camera;
        _fullSize = camera.OrthographicSize;
        _fullY = camera.Transform.Position.Y;
        camera.Object.Loop.Screen.Resized += FitWindow;
        FitWindow();
    }

    /// <summary>Raised after the camera has taken the rest size for a new window shape.</summary>
    public event Action? Resized;

    public Camera Camera { get; }

    /// <summary>The orthographic size while no effect zooms.</summary>
    public float RestSize => Math.Min(_fullSize, WidestView / 2 / Camera.Aspect);

    public float RestWidth => Camera.ViewSize.X * RestSize / Camera.OrthographicSize;

    public float RestY => _fullY - ((_fullSize - RestSize) * (1 - (2 * CroppedBelow)));

    /// <summary>The position without the shake and the shift.</summary>
    public Vector3 Position
    {
        get => Camera.Transform.Position - Offset;
        set => Camera.Transform.Position = value + Offset;
    }

    /// <summary>An offset along x that stays while the camera is placed or follows the team.</summary>
    public float Shift
    {
        get;
        set
        {
            var position = Position;
            field = value;
            Position = position;
        }
    }

    /// <summary>The centre of the view without the shake.</summary>
    public float ShiftedX => Position.X + Shift;

    private Vector3 Offset => _shakeOffset + new Vector3(Shift, 0, 0);

    /// <summary>The nearest x at which the view stays at least <paramref name="margin"/> short of both ends of the room.</summary>
    public float ClampX(float x, RoomData.Board room, float margin = 0)
    {
        var reach = (RestWidth / 2) + margin;
        var lowest = room.Left.Position.X + reach;
        var highest = room.Right.Position.X - reach;
        return lowest < highest ? Math.Clamp(x, lowest, highest) : (lowest + highest) / 2;
    }

    /// <summary>Returns the x nearest to a thing of the given width at which all of it is in view.</summary>
    public float KeepInView(float x, float width)
    {
        var reach = Math.Max(0, (Camera.ViewSize.X - width) / 2);
        return Math.Clamp(x, ShiftedX - reach, ShiftedX + reach);
    }

    /// <summary>Displaces and tilts the camera until the next call; zeros end the shake.</summary>
    public void SetShake(Vector3 offset, Vector3 degrees)
    {
        var steady = Position;
        _shakeOffset = offset;
        Position = steady;
        Camera.Transform.LocalEulerAngles = degrees;
    }

    public void Dispose() => Camera.Object.Loop.Screen.Resized -= FitWindow;

    private void FitWindow()
    {
        Camera.OrthographicSize = RestSize;
        Position = Position with { Y = RestY };
        Resized?.Invoke();
    }
}
