namespace Client.Scenes;

/// <summary>Easing of a progress from 0 to 1.</summary>
internal static class Easing
{
    /// <summary>Starts and ends with zero slope. The progress is clamped.</summary>
    public static float Smooth(float progress)
    {
        var clamped = Math.Clamp(progress, 0, 1);
        return clamped * clamped * (3 - (2 * clamped));
    }
}
