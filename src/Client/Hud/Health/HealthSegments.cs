using RiziVuder.Logic.Static;

namespace Client.Hud;

/// <summary>The arithmetic of a health bar that is cut into equal segments.</summary>
public static class HealthSegments
{
    /// <summary>Takes the first step that the maximum reaches; at least 1, and never more than the maximum itself.</summary>
    public static int Count(IEnumerable<IHpSegment> steps, int maxHp) =>
        Math.Clamp(steps.FirstOrDefault(step => step.Hp <= maxHp)?.Segments ?? 1, 1, Math.Max(1, maxHp));

    /// <summary>
    /// Returns the fills of each segment. The front shows the smaller of the present and the previewed health and the back the larger, so
    /// what an ability would take or give shows behind the front.
    /// </summary>
    public static List<(float front, float back)> Fills(int count, int maxHp, int current, int preview)
    {
        var size = Math.Max(1, maxHp / count);
        var low = Math.Min(current, current + preview);
        var high = Math.Max(current, current + preview);
        return [.. Enumerable.Range(0, count).Select(index => (Fill(low, index), Fill(high, index)))];

        float Fill(int health, int index) => Math.Clamp((health - (index * size)) / (float)size, 0, 1);
    }
}
