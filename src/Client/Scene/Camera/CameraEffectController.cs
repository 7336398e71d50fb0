/*
 * Moves, zooms and shakes the stage camera through coroutines that share one task manager.
 * Initialize must run first, since it fetches the camera and derives the zoom factors. Zooms and
 * focuses go through Approach, which records the rest position that Return later travels back to,
 * while shifts are kept apart in _totalShift. Shake interrupts, brings the camera back from a zoom
 * by itself and ends at the rest size. Reset drops all tasks and restores shift, shake and size at
 * once.
 */
using System.Numerics;
using Client.Explorer;
using Engine.Canvas;
using Engine.Loop;
using static Client.Scenes.CoroutineTaskManager;

namespace Client.Scenes;

/// <inheritdoc cref="ICameraEffectController"/>
public sealed class CameraEffectController : ICameraEffectController
{
    private const float ShakeZoomSeconds = 0.1f;

    private readonly CoroutineTaskManager _tasks = new();
    private StageCamera _camera = null!;
    private float _zoomValue;
    private float _zoomXShift;

    /// <summary>Where the camera was before the first zoom or focus of a chain.</summary>
    private Vector3? _restPosition;

    /// <summary>The sum of all requested shifts. Shifts come in pairs, so one that is interrupted jumps to its end.</summary>
    private float _totalShift;

    private float Size
    {
        // Half the visible height, so a smaller value means a closer view.
        get => _camera.Camera.OrthographicSize;
        set => _camera.Camera.OrthographicSize = value;
    }

    public void Initialize()
    {
        _camera = IIC.Get<IRuntimeDataStorage>().Get<StageCamera>();
        var zoom = IIC.Get<IExplorerData>().Zoom / 100;
        _zoomValue = 1 - zoom;
        // With zoom at 0.2 the size factor is 0.8, and a design 1200 wide gives a sideways shift
        // of 0.2 * 1200 / 2.4 = 100.
        _zoomXShift = zoom * UiCanvas.DesignSize.X / ((zoom + 1) * 2);
    }

    public void ZoomInWithShift(int direction, Action? callback = null)
    {
        var settings = IIC.Get<IExplorerData>().Game;
        _tasks.AddTask(Approach(settings.ZoomShiftTransition * direction, _zoomValue, 2 * settings.ZoomTime, delay: null), callback);
    }

    public void ZoomIn(float time, int direction, float delay, Action? callback = null) =>
        _tasks.AddTask(Approach(_zoomXShift * direction, _zoomValue, time, delay), callback);

    /// <summary>
    /// A factor of 1 keeps the current size, so this only moves the camera. Without a positive
    /// delay the waiting step is left out.
    /// </summary>
    public void Focus(float time, int direction, float delay, Action? callback = null) =>
        _tasks.AddTask(Approach(_zoomXShift * direction, zoom: 1, time, delay > 0 ? delay : null), callback);

    public void ZoomOut(float time, Action? callback = null) => _tasks.AddTask(Return(time), callback);

    public void Shake(Vector3 intensityPosition, Vector3 intensityRotation, float attenuationTime, Action? callback = null)
    {
        // The shake may cut off a running Slide, so the shift is put at its end first.
        _camera.Shift = _totalShift;
        _tasks.AddTask(Jitter(intensityPosition, intensityRotation, attenuationTime), callback, Priority.Interrupt);
    }

    public void Shift(float pixels, float time, Action? callback = null)
    {
        // Summed at the request, so that each Slide gets an absolute target: +100 and then -100
        // slide to 100 and back to 0, wherever the first one stopped.
        _totalShift += pixels;
        _tasks.AddTask(Slide(_totalShift, time), callback);
    }

    public void Reset()
    {
        // Cancelled first, so that no running tween overwrites the values set below. The camera's
        // position is left as it is.
        _tasks.Cancel();
        _restPosition = null;
        _camera.Shift = _totalShift;
        _camera.SetShake(default, default);
        Size = _camera.RestSize;
    }

    private static Vector3 RandomWithin(Vector3 reach) => reach * new Vector3(RandomSign(), RandomSign(), RandomSign());

    /// <summary>
    /// Gives any value from -1 up to 1, not just a sign: a draw of 0.25 becomes -0.5.
    /// </summary>
    private static float RandomSign() => (2 * Random.Shared.NextSingle()) - 1;

    private IEnumerator<Wait?> Approach(float shift, float zoom, float seconds, float? delay)
    {
        if (delay is { } wait)
        {
            yield return Wait.Seconds(wait);
        }

        // Only the first step of a chain sets this, so after a zoom and a focus, ZoomOut returns
        // to where the zoom began.
        _restPosition ??= _camera.Position;
        // Position and size are read after the delay and changed relative to their current values,
        // so two zooms by 0.8 leave 0.64 of the size.
        yield return Wait.For(Travel(_camera.Position + new Vector3(shift, 0, 0), Size * zoom, seconds));
    }

    private IEnumerator<Wait?> Return(float seconds)
    {
        if (_restPosition is { } rest)
        {
            yield return Wait.For(Travel(rest, _camera.RestSize, seconds));
            // Cleared only on arrival. If the return is cut short by a shake, Jitter still knows
            // where to go.
            _restPosition = null;
        }
    }

    private IEnumerator<Wait?> Slide(float shift, float seconds)
    {
        yield return Wait.For(TweenUtils.Float(_camera.Shift, shift, seconds, current => _camera.Shift = current));
        _camera.Shift = shift;
    }

    private IEnumerator<Wait?> Travel(Vector3 position, float size, float seconds)
    {
        // This is no iterator, so the start values are taken at the call, when the waiting
        // coroutine reaches it.
        var startSize = Size;
        return TweenUtils.Move(_camera.Position, position, seconds, (current, progress) =>
        {
            _camera.Position = current;
            Size = float.Lerp(startSize, size, progress);
        });
    }

    // The jitter is an offset, so a camera that follows the walking team goes on following it.
    private IEnumerator<Wait?> Jitter(Vector3 reach, Vector3 degrees, float seconds)
    {
        // The vertical reach doubles as the depth of a short zoom: a rest size of 5 and a reach of
        // 0.2 give 4.8.
        var zoomed = _camera.RestSize - reach.Y;
        yield return Wait.For(_restPosition is { } rest ? Travel(rest, zoomed, ShakeZoomSeconds) : Resize(zoomed));
        _restPosition = null;
        // Random shaking needs both a position and a rotation reach; if either is zero, only the
        // zoom in and out remains.
        if (reach != default && degrees != default)
        {
            // The remaining share falls from 1 to 0 and scales both reaches, so the shaking dies
            // away.
            yield return Wait.For(TweenUtils.Float(1, 0, seconds, left => _camera.SetShake(RandomWithin(reach * left), RandomWithin(degrees * left))));
        }

        // Removes the last random offset, which would otherwise stay on the camera.
        _camera.SetShake(default, default);
        yield return Wait.For(Resize(_camera.RestSize));
    }

    private IEnumerator<Wait?> Resize(float size) => TweenUtils.Float(Size, size, ShakeZoomSeconds, current => Size = current);
}
