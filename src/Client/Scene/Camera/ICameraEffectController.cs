using System.Numerics;

namespace Client.Scenes;

/// <summary>
/// Short camera effects, played one after another. Directions are 1 (right) or -1 (left), times are seconds. An effect that is
/// interrupted by a shake or a reset never calls back.
/// </summary>
public interface ICameraEffectController
{
    void Initialize();

    /// <summary>The zoom at the start of a room change.</summary>
    void ZoomInWithShift(int direction, Action? callback = null);

    void ZoomIn(float time, int direction, float delay, Action? callback = null);

    /// <summary>Moves sideways like <see cref="ZoomIn"/>, without zooming.</summary>
    void Focus(float time, int direction, float delay, Action? callback = null);

    /// <summary>Returns to where the camera was before the first zoom or focus.</summary>
    void ZoomOut(float time, Action? callback = null);

    /// <summary>Interrupts the running effect. The camera only shakes while both intensities are above zero.</summary>
    void Shake(Vector3 intensityPosition, Vector3 intensityRotation, float attenuationTime, Action? callback = null);

    /// <summary>Moves the camera along x by a number of world units.</summary>
    void Shift(float pixels, float time, Action? callback = null);

    /// <summary>Cancels all effects and restores the zoom.</summary>
    void Reset();
}
