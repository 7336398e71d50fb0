using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;

namespace Client.Hud;

/// <summary>The parts of one card in the reserve panel.</summary>
public sealed class ReserveUnitUIData : Component
{
    /// <summary>Its first child is the image that is filled.</summary>
    public Template HealthSegmentPrefab { get; init; } = null!;

    public RectTransform? RarityRoot { get; init; }

    public Image UnitPortrait { get; init; } = null!;

    public Image FamiliarPortrait { get; init; } = null!;

    public SceneObject DeathStatus { get; init; } = null!;
}
