using Engine.Animation;

namespace ContentBuilder.Design;

/// <summary>A row of <c>art/abilities.csv</c>. Effects and the sound are empty when the ability has none.</summary>
/// <param name="Shot">The effect that flies to each target.</param>
/// <param name="Lands">The effect shown on each target.</param>
/// <param name="Around">The effect shown once, on the owner or on the field.</param>
/// <param name="Sound">Plays when the ability takes effect, besides the sounds of the clip.</param>
internal readonly record struct AbilityLook(string Clip, string Shot, string Lands, string Around, string Sound)
{
    /// <summary>For clips that only say when a shot leaves.</summary>
    public const float FlightSeconds = 0.3f;

    public static AbilityLook Of(string[] row) => new(Cell(row, 1), Cell(row, 2), Cell(row, 3), Cell(row, 4), Cell(row, 5));

    public static float? TimeOf(Clip clip, string moment) => clip.Events.Where(one => one.Name == moment).Select(one => (float?)one.Time).FirstOrDefault();

    /// <summary>The time in the clip at which the ability takes effect.</summary>
    public static float ImpactTime(Clip clip) => TimeOf(clip, "Hit") ?? TimeOf(clip, "Cast") ?? (TimeOf(clip, "Shoot") + FlightSeconds) ?? 0;

    private static string Cell(string[] row, int column) => row.ElementAtOrDefault(column) ?? "";
}
