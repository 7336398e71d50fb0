using System.Numerics;
using Engine.Loop;
using SkiaSharp;

namespace Client.Scenes;

/// <summary>Linear interpolation over game time in the running gameplay scene, and the arithmetic of a ballistic throw.</summary>
/// <remarks>A tween delivers its first value one frame after it starts and ends exactly on its target. A tween of 0 seconds delivers nothing.</remarks>
public static class TweenUtils
{
    private const float Gravity = 9.8f;

    private static GameLoop Loop => LogicController.I.Loop;

    /// <param name="callbackValue">Receives the position and the progress from 0 to 1.</param>
    public static IEnumerator<Wait?> Move(Vector3 from, Vector3 to, float time, Action<Vector3, float> callbackValue) =>
        Progress(time, progress => callbackValue(progress < 1 ? Vector3.Lerp(from, to, progress) : to, progress));

    public static IEnumerator<Wait?> ChangeColor(SKColor from, SKColor to, float time, Action<SKColor> callbackValue) =>
        Progress(time, progress => callbackValue(new SKColor(
            Lerp(from.Red, to.Red, progress), Lerp(from.Green, to.Green, progress), Lerp(from.Blue, to.Blue, progress), Lerp(from.Alpha, to.Alpha, progress))));

    public static IEnumerator<Wait?> Float(float from, float to, float time, Action<float> callbackValue) =>
        Progress(time, progress => callbackValue(float.Lerp(from, to, progress)));

    /// <summary>Swings between two values until <paramref name="steps"/> round trips are done. The first value is delivered immediately.</summary>
    /// <param name="time">Seconds for one way.</param>
    /// <param name="direction">1 counts a round trip on reaching <paramref name="from"/>, -1 on reaching <paramref name="to"/>.</param>
    public static IEnumerator<Wait?> FloatPingPong(float from, float to, float time, int direction, int steps, Action<float> callbackValue)
    {
        var clock = Loop.Time;
        var elapsed = 0f;
        var heading = direction;
        var swings = 0;
        while (true)
        {
            elapsed = Math.Clamp(elapsed + (clock.Delta * heading), 0, time);
            callbackValue(float.Lerp(from, to, elapsed / time));
            // Only the end that lies ahead counts, so a frame without game time does not reverse the swing.
            if (heading > 0 ? elapsed == time : elapsed == 0)
            {
                heading = -heading;
                swings += heading == direction ? 1 : 0;
            }

            if (swings >= steps)
            {
                yield break;
            }

            yield return null;
        }
    }

    public static Task MoveAsync(Vector3 from, Vector3 to, float time, Action<Vector3, float> callbackValue) =>
        RunAsync(Move(from, to, time, callbackValue));

    public static Task ChangeColorAsync(SKColor from, SKColor to, float time, Action<SKColor> callbackValue) =>
        RunAsync(ChangeColor(from, to, time, callbackValue));

    public static Task FloatAsync(float from, float to, float time, Action<float> callbackValue) => RunAsync(Float(from, to, time, callbackValue));

    /// <summary>Returns the launch speed that hits the target; it is not finite when the target lies above the launch line.</summary>
    /// <param name="angle">Radians above the horizontal.</param>
    /// <param name="height">Launch height at x = 0.</param>
    public static float GetBallisticThrowSpeed(Vector3 target, float angle, float height) =>
        MathF.Sqrt(Gravity * Square(target.X) / (2 * Square(MathF.Cos(angle)) * (height + (MathF.Tan(angle) * target.X) - target.Y)));

    /// <summary>Returns the point of the arc at <paramref name="x"/>.</summary>
    public static Vector3 GetBallisticThrowPosition(float x, float speed, float angle, float height) =>
        new(x, height + (MathF.Tan(angle) * x) - (Gravity * Square(x) / (2 * Square(speed) * Square(MathF.Cos(angle)))), 0);

    private static IEnumerator<Wait?> Progress(float time, Action<float> report)
    {
        var clock = Loop.Time;
        for (var elapsed = 0f; elapsed < time;)
        {
            yield return null;
            elapsed = Math.Min(elapsed + clock.Delta, time);
            report(elapsed / time);
        }
    }

    private static async Task RunAsync(IEnumerator<Wait?> steps)
    {
        var loop = Loop;
        while (steps.MoveNext())
        {
            await loop.After(Wait.NextFrame);
        }
    }

    private static byte Lerp(byte from, byte to, float progress) => (byte)MathF.Round(float.Lerp(from, to, progress));

    private static float Square(float value) => value * value;
}
